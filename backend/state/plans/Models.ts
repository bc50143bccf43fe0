import { randomBytes } from 'node:crypto';
import type { Fields } from '../../calls/Fields';
import { Refusal } from '../../calls/Refusal';
import type { Catalog } from '../../Catalog';
import type { DemoRecord } from '../../demo/DemoStore';
import { addFile } from '../addFile';
import type { Clock } from '../Clock';
import { type Db, recordOf, rowID } from '../Db';
import type { Member } from '../members/Members';
import { id, number, readAll, type Rows, same, type StoredRecord, text } from '../readers';
import { MODELS, ModelFiles, splitPath, UNPUBLISHED } from './ModelFiles';
import type { ModelFile } from './modelPackage';
import { forCustomers } from './planFiles';
import type { Plans } from './Plans';

interface Row {
  readonly id: number;
  readonly store_id: string;
  readonly plan_id: number;
  readonly folder: string;
  readonly version: number;
  readonly record: string;
}

const LAST_DEMO_ID = 100_000;

const RECORD: Rows = {
  ...same(text, ['model_name', 'brand_name', 'sys_name', 'pro_name', 'hasCorner', 'm_unit']),
  ...same(id, ['brand_id', 'sys_id', 'pro_id', 'type_id', 'gc_id', 'sourcetype']),
  ...same(number, ['m_price', 'm_length', 'm_width', 'm_height']),
};

/** To a question before a window is ordered. */
interface Answer {
  readonly editType?: unknown;
}
const TYPED = '2';

/** Shared links name models of this type. */
const TYPE = '3';

export interface PublishedModel {
  readonly id: string;
  readonly planid: string;
  readonly model_name: string;
  /** Names it in links: company, channel, store, type and model. */
  readonly u: string;
  /** Full addresses. */
  readonly model: string;
  readonly animation: string;
}

/** Windows that customers look at in 3D. */
export class Models {
  readonly files: ModelFiles;

  constructor(
    private readonly db: Db,
    private readonly clock: Clock,
    private readonly catalog: Catalog,
    private readonly plans: Plans,
  ) {
    this.files = new ModelFiles(db, catalog, this, plans);
  }

  /** Keeps the ids below for the models that come with the demo. */
  stock(): void {
    this.db.startIDs('model', LAST_DEMO_ID);
  }

  /** Publishes a plan's 3D model. Its address stays the same when it is published again. */
  publish(member: Member, fields: Fields, files: readonly ModelFile[]): { id: string; address: string } {
    return this.db.transaction(() => {
      const plan = this.plans.rows.own(member, fields.id('planid'));
      // A request without the model's id may have begun before a colleague published one.
      const { yun3d_id = '' } = recordOf(plan);
      const wanted = fields.record('yun3d_id') || String(yun3d_id);
      const known = wanted ? this.known(member, wanted) : undefined;
      // A copied plan still names the original's model, which others look at: the copy gets a new one.
      const old = known && this.isOf(known, plan.id) ? known : undefined;
      const folder = old?.folder ?? `${MODELS}${randomBytes(16).toString('hex')}/`;
      const sent = Object.entries(readAll(RECORD, fields)).filter(([, value]) => value !== undefined);
      const { source, ...former } = JSON.parse(old?.record ?? '{}') as StoredRecord;
      const record = JSON.stringify({
        ...former,
        ...Object.fromEntries(sent),
      });
      const model = this.db.run(
        `INSERT INTO model (id, store_id, plan_id, folder, created, record) VALUES (?1, ?2, ?3, ?4, ?5, ?6)
         ON CONFLICT (id) DO UPDATE SET plan_id = ?3, record = ?6, version = version + 1`,
        old?.id ?? null,
        member.store_id,
        plan.id,
        folder,
        this.clock.now(),
        record,
      );
      const saved = old?.id ?? model;
      this.db.run('DELETE FROM upload WHERE model = ?', saved);
      const drawing: ModelFile = { name: 'plan.json', type: 'application/json', body: this.designOf(plan.id) };
      for (const { body, name, type } of [...files, drawing])
        addFile(this.db, 'upload', { path: folder + name, model: saved, type, body });
      this.plans.setModel(plan.id, String(saved));
      return { id: String(saved), address: `${this.catalog.base}${folder}model.glb` };
    });
  }

  /** The design for others to begin a window with: the drawing and the chosen answers, such as its casing. */
  private designOf(plan: number): Buffer {
    const answers = (this.plans.files.sheet(plan, 'order_file') ?? []) as readonly Answer[];
    // Typed answers are about one customer's window.
    const orderOptions = answers.map((each) => (String(each.editType) === TYPED ? { ...each, value: '' } : each));
    const drawing = JSON.parse(this.plans.rows.drawing(plan)) as object;
    return Buffer.from(forCustomers({ ...drawing, orderOptions })); // everybody can read it who knows the model's address
  }

  /**
   * Gives a copied plan a model of its own, with the files of the original, so that its link shows the copy whatever
   * becomes of the original.
   * @returns the model's id; none for a plan without
   */
  copy(wanted: string, plan: number, store_id: string): string | undefined {
    const own = this.row(wanted);
    const demo = own ? undefined : this.demoModel(wanted);
    if (!own && !demo) return undefined;
    const folder = `${MODELS}${randomBytes(16).toString('hex')}/`;
    const record = own ? own.record : JSON.stringify({ model_name: demo!.name, source: demo!.path });
    const id = this.db.insert('model', {
      store_id,
      plan_id: plan,
      folder,
      created: this.clock.now(),
      version: UNPUBLISHED,
      record,
    });
    if (own)
      this.db.run(
        `INSERT INTO upload (path, model, type, content)
         SELECT ? || substr(path, ?), ?, type, content FROM upload WHERE model = ?`,
        folder,
        own.folder.length + 1,
        id,
        own.id,
      );
    return String(id);
  }

  /** A model of the demo that wasn't published again. @returns also the path of its file */
  private demoModel(
    wanted: string,
  ): { readonly path: string; readonly name: string; readonly plan: number } | undefined {
    const demo = this.catalog.tables.publishedModels.find((model) => model.id === wanted);
    if (!demo) return undefined;
    const path = String(demo.model).slice(this.catalog.base.length);
    return { path, name: String(demo.model_name), plan: Number(demo.planid) };
  }

  private known(member: Member, wanted: string): Row {
    const own = this.row(wanted);
    if (own) {
      if (own.store_id === member.store_id) return own;
    } else {
      // Those of the demo keep their address, too.
      const demo = this.demoModel(wanted);
      if (demo && member.store_id === this.catalog.tables.store.store_id) {
        const [folder] = splitPath(demo.path);
        return { id: Number(wanted), store_id: member.store_id, plan_id: demo.plan, folder, version: 0, record: '{}' };
      }
    }
    throw new Refusal('模型不存在');
  }

  private isOf({ plan_id: id }: Row, plan: number): boolean {
    return id === plan || !this.db.get('SELECT 1 FROM plan WHERE id = ?', id);
  }

  private row(wanted: string): Row | undefined {
    return this.db.get<Row>('SELECT * FROM model WHERE id = ?', rowID(wanted));
  }

  /** Finds a model of any store, since everybody with the link may see it. */
  find(wanted: string): PublishedModel | undefined {
    const row = this.row(wanted);
    if (!row) {
      const { publishedModels } = this.catalog.tables;
      return publishedModels.find((model) => model.id === wanted) as PublishedModel | undefined;
    }
    const { model_name: name, source = 'model.glb' } = JSON.parse(row.record) as {
      model_name?: string;
      source?: string;
    };
    const { distribution_id: channel, parent_id: company } = this.catalog.tables.store;
    const folder = this.catalog.base + row.folder;
    return {
      id: wanted,
      planid: String(row.plan_id),
      model_name: name ?? '',
      u: [company, channel, row.store_id, TYPE, wanted].join('-'),
      model: folder + splitPath(source)[1],
      animation: `${folder}model.animation`,
    };
  }

  /** The plan that a model was published for. */
  planOf({ id: model, planid }: PublishedModel): { readonly id: number; readonly record: string } | undefined {
    return this.db.get(
      "SELECT id, record FROM plan WHERE json_extract(record, '$.yun3d_id') = ? ORDER BY id = ? DESC, id LIMIT 1",
      model,
      Number(planid),
    );
  }

  /** Models that the store has published, which the window library lists beside the demo's. */
  inLibrary(member: Member): DemoRecord[] {
    const rows = this.db.all<Row>(
      'SELECT * FROM model WHERE store_id = ? AND version != ? ORDER BY id DESC',
      member.store_id,
      UNPUBLISHED,
    );
    return rows.map((row) => {
      const { m_height, m_length, m_width, model_name, ...record } = recordOf(row);
      const folder = this.catalog.base + row.folder;
      return {
        ...record,
        id: String(row.id),
        planname: model_name,
        plan_img: `${folder}list${row.version}.png`,
        jsondata: `${folder}plan.json`,
        glb: `${folder}model.glb`,
        animation: `${folder}model.animation`,
        plan_l: m_length,
        plan_h: m_height,
        plan_w: m_width,
        type_id: '',
        leaf_split: 0,
        views: 0,
        sn: row.id,
      };
    });
  }
}
