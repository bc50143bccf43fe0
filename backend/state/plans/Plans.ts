import { isDeepStrictEqual } from 'node:util';
import { isDrawable, type PlanFile } from '../../demo/painter/planPicture';
import type { DemoStore } from '../../demo/DemoStore';
import type { Fields } from '../../http/Fields';
import { type Page, paged } from '../../http/paging';
import { Refusal } from '../../http/Refusal';
import type { Clock } from '../Clock';
import { type Db, recordOf, rowID, type Value } from '../Db';
import { editOf, editTimeOf, requireSeen } from '../edits';
import { isEntitled, type Member, type Members } from '../members/Members';
import { isChangeable } from '../orders/orderStates';
import { CHANGES, madeByClerk, makingOf, mergeSave } from './planFields';
import type { PlanFileStore } from './PlanFileStore';
import { contentOf, drawingOf, readFiles, readScheme, SHEETS } from './planFiles';
import { changeBuyer, type Copies, copiesOf, isFor, orderOf, recordWithBuyer, usesOf } from './planOrders';
import { type PlanPicture, PlanPictures } from './PlanPictures';
import { PlanReplies } from './PlanReplies';
import { readSent, type StoredRecord } from '../readers';
import { contains, type Filters, holds, madeBy, Search } from '../Search';
import type { Stores } from '../members/Stores';

export interface PlanRow {
  readonly id: number;
  readonly store_id: string;
  readonly clerk_id: string;
  readonly public: number;
  readonly folder: number | null;
  readonly folder_name: string | null;
  readonly created: number;
  readonly record: string;
}

/** What all plans of a folder say of their customer, unless somebody has changed it in one of them. */
const WHOM = ['customername', 'customertel', 'project_address'];

const COLUMNS = 'id, store_id, clerk_id, public, folder, folder_name, created, record';

/** The same search has other names on other screens. */
const FILTERS: Filters = {
  id: 'CAST(id AS TEXT) = ?',
  planname: holds('planname'),
  customername: isFor('buyer_name'),
  buyer_name: isFor('buyer_name'),
  customertel: isFor('buyer_phone'),
  project_address: isFor('address'),
  address: isFor('address'),
  user_name: madeBy('user_name', 'plan'),
  add_username: madeBy('user_name', 'plan'),
  brand_name: holds('brand_name'),
  sys_name: holds('sys_name'),
  order_sn: `EXISTS (SELECT 1 FROM goods JOIN orders USING (order_id)
    WHERE plan_id = plan.id AND is_del = '0' AND NOT deleted AND ${contains('order_sn')})`,
};

interface SavedPlan extends Copies {
  readonly id: string;
  readonly edit_time: number;
  readonly order_id?: number;
  readonly rec_id?: number;
}

/** How a copy differs from its plan. */
export interface PlanCopy {
  readonly clerk_id: string;
  readonly created: number;
  readonly inOrder: boolean;
  /** The user has ordered the plan, and the copy is what the order works by. */
  readonly isOrdered?: boolean;
  readonly record?: StoredRecord;
  /** Ids of the parts that it shows, joined by ","; without them all. */
  readonly hosts?: string;
  readonly folder?: { readonly id?: number; readonly name: string };
}

/** In pixels. */
const LIST_PICTURE = 152;
const LARGE_PICTURE = 560;
/** The picture of a plan for which no editor has sent one: it is drawn when somebody asks for it. */
const UNDRAWN = { key: 'plan_img', type: 'image/png', ending: 'png', body: Buffer.alloc(0) };

/** The stores' plans with their drawings, price sheets and pictures. */
export class Plans {
  private readonly replies: PlanReplies;
  private readonly listPictures = new PlanPictures(LIST_PICTURE);
  /** Of plans for which no editor has sent one. */
  private readonly largePictures = new PlanPictures(LARGE_PICTURE);

  constructor(
    private readonly db: Db,
    private readonly clock: Clock,
    readonly files: PlanFileStore,
    /** The labels of a province, a city and a district. */
    areaText: (...ids: unknown[]) => string,
    private readonly stores: Stores,
    private readonly members: Members,
    private readonly demo: Pick<DemoStore, 'plans' | 'store'>,
  ) {
    this.replies = new PlanReplies(db, files, areaText);
  }

  /** Gives the store the demo's plans. What it has had before doesn't come again: its users have changed or deleted it. */
  stock(): void {
    const { plans, store } = this.demo;
    this.db.transaction(() => {
      const last = this.db.lastID('plan');
      for (const plan of plans.filter(({ id }) => Number(id) > last)) {
        const { clerk_id, created, folder, id, picture, price, record, scheme } = plan;
        this.db.insert('plan', {
          id: Number(id),
          store_id: String(store.store_id),
          clerk_id,
          created,
          folder: folder ? Number(folder.id) : null,
          folder_name: folder?.name ?? null,
          record: JSON.stringify(record),
          scheme,
        });
        this.files.add(Number(id), UNDRAWN, picture);
        if (price) {
          const sheet = { key: 'pricejson_file', type: 'application/json', ending: 'json', body: Buffer.from(price) };
          this.files.add(Number(id), sheet);
        }
      }
    });
  }

  /**
   * Adds a plan, or replaces the one with the given id. Nothing of it is stored unless all is.
   * @returns also the order that works by it: somebody may have placed it since an editor has opened the plan
   */
  save(member: Member, fields: Fields, id: string, planname: string): SavedPlan {
    const scheme = fields.decoded('schemeJSON') ?? '';
    const plan = readScheme(scheme);
    const files = readFiles(fields);
    const now = this.clock.now();

    return this.db.transaction(() => {
      const old = id ? this.changeable(member, id) : undefined;
      const folder = this.folderOf(member, fields, old);
      const known: StoredRecord = old ? recordOf(old) : { user_name: member.truename, is_clerk: madeByClerk(member) };
      const edit = editOf(old, member, now, '方案', fields.number('base_time'));
      const sent = mergeSave(known, fields);
      const merged: StoredRecord = { ...sent, holeList: this.files.pathsOf(sent.holeList) };
      const record: StoredRecord = {
        ...merged,
        planname,
        service_store: this.stores.name(String(merged.service_id || member.store_id)),
        plan_num: Number(plan.count) || 1,
        plan_acreage: Number(plan.acreage) || 0,
        ...edit,
        drawn_time: old && this.isAsBefore(old, merged, plan, files) ? drawnTimeOf(old) : edit.edit_time,
        vr_outdated: Number(known.vr_outdated === 1 || (old !== undefined && this.isRedrawn(old, known, plan))),
      };

      const text = JSON.stringify(record);
      const { clerk_id, store_id } = member;
      const saved = old?.id ?? this.db.insert('plan', { store_id, clerk_id, created: now, record: text, scheme });
      // Whose line was taken out meanwhile is a plan like others from now on.
      if (old)
        this.db.run(
          `UPDATE plan SET record = ?, scheme = ?,
             in_order = in_order AND EXISTS (SELECT 1 FROM goods WHERE plan_id = plan.id AND is_del = '0') WHERE id = ?`,
          text,
          scheme,
          saved,
        );
      if (folder) this.putInto(saved, { name: planname, ...folder });
      this.files.replace(saved, files);
      const { order_id, rec_id } = orderOf(this.db, saved) ?? {};
      const more = { ...copiesOf(this.db, { id: saved, record: text }), ...(order_id && { order_id, rec_id }) };
      return { id: String(saved), edit_time: edit.edit_time, ...more };
    });
  }

  /**
   * Changes what a list shows of a plan; the drawing stays. A plan in a folder is known by the folder's name, and by the
   * customer of all plans in it.
   * @returns what stays as it was
   */
  change(member: Member, fields: Fields): readonly string[] {
    return this.db.transaction(() => {
      const row = this.changeable(member, fields.id('id'));
      const now = this.clock.now();
      const edit = editOf(row, member, now, '方案', fields.number('base_time'));
      const { planname, ...changes } = readSent(CHANGES, fields);
      const left = row.folder === null ? [] : this.changeFolder(member, row, changes);
      const known = recordWithBuyer(this.db, row);
      // Who hasn't read the answer sends it again, and nothing of it is new.
      const typed = fields.list('typed');
      const isNews = (key: string): boolean => typed.includes(key) || changes[key] !== (known[key] ?? '');
      const isCorrected = WHOM.some((key) => changes[key] !== undefined && isNews(key));
      // Who uses a draft again for the next customer doesn't mean the order of the last one.
      const { copies_sn } = isCorrected ? copiesOf(this.db, row) : { copies_sn: [] };
      changeBuyer(this.db, row.id, changes, (order) => editOf(order, member, now, '订单', fields.number('order_time')));
      const old = recordOf(row);
      const assigned = this.members.assign(member, fields, row.clerk_id);
      const record = {
        ...old,
        drawn_time: drawnTimeOf(row),
        ...changes,
        ...(planname && row.folder === null ? { planname } : {}),
        ...edit,
      };
      this.db.run('UPDATE plan SET record = ? WHERE id = ?', JSON.stringify(record), row.id);
      if (assigned) this.handOver(row, assigned);
      if (planname && row.folder !== null)
        this.db.run('UPDATE plan SET folder_name = ? WHERE folder = ?', String(planname), row.folder);
      return [
        ...(left.length ? [`方案“${left.join('”、“')}”的订单不能再修改`] : []),
        ...(copies_sn.length ? [`订单 ${copies_sn.join('、')} 的顾客信息未修改，需要时请在订单中修改`] : []),
      ];
    });
  }

  /** Somebody else looks after a plan from now on, and after all of its folder that the same person did. */
  private handOver({ clerk_id, folder, id, store_id }: PlanRow, next: Member): void {
    const maker = JSON.stringify({ user_name: next.truename, is_clerk: madeByClerk(next) });
    this.db.run(
      `UPDATE plan SET record = json_patch(record, ?), clerk_id = ?
       WHERE id = ? OR (folder = ? AND store_id = ? AND clerk_id = ?)`,
      maker,
      next.clerk_id,
      id,
      folder,
      store_id,
      clerk_id,
    );
  }

  /** What the other plans say of the customer as this one does follows. @returns names of those that can't be changed */
  private changeFolder(member: Member, row: PlanRow, changes: StoredRecord): readonly string[] {
    const known = recordWithBuyer(this.db, row);
    const now = this.clock.now();
    const left: string[] = [];
    for (const other of this.rows('folder = ? AND store_id = ? AND id <> ?', row.folder, member.store_id, row.id)) {
      const record = recordWithBuyer(this.db, other);
      const isSame = (key: string): boolean => (record[key] ?? '') === (known[key] ?? '');
      if (!isSame('customername') && !isSame('customertel')) continue; // somebody else
      const news = WHOM.filter((key) => isSame(key) && ![undefined, known[key]].includes(changes[key]));
      if (!news.length) continue;
      try {
        this.changeable(member, String(other.id));
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        left.push(String(record.planname));
        continue;
      }
      const buyer = Object.fromEntries(news.map((key) => [key, changes[key]]));
      changeBuyer(this.db, other.id, buyer, (order) => editOf(order, member, now, '订单'));
      const edit = { drawn_time: drawnTimeOf(other), ...editOf(other, member, now, '方案') };
      const text = JSON.stringify({ ...recordOf(other), ...buyer, ...edit });
      this.db.run('UPDATE plan SET record = ? WHERE id = ?', text, other.id);
    }
    return left;
  }

  /** The whole record as JSON text: the drawing in it goes out exactly as it came in. */
  open(member: Member, id: string): string {
    const row = this.find(member, id);
    const group =
      row.folder === null ? [] : this.rows('folder = ? AND (store_id = ? OR public = 1)', row.folder, member.store_id);
    const record = this.replies.answer(row, group);
    const { install = '' } = record;
    const scheme = this.schemeOf(row.id);
    // The phone may have written on the plan's line of an order where the window goes.
    const isMoved = install !== (recordOf(row).install ?? '');
    return `${JSON.stringify(record).slice(0, -1)},"jsondata":${isMoved ? rewrite(scheme, { install }) : scheme}}`;
  }

  /** Newest first; grouped, a folder is one row that holds its plans. */
  list(member: Member, fields: Fields, page: Page): object {
    const search = new Search()
      .and('store_id = ?', member.store_id)
      .days(fields)
      .clerk(fields.id('clerk_id'))
      .by(fields, FILTERS);
    // An order's own copy stands in the order; it joins the other plans when the order goes.
    if (!fields.id('order_sn'))
      search.and(`(NOT in_order OR NOT EXISTS (SELECT 1 FROM goods JOIN orders USING (order_id)
      WHERE plan_id = plan.id AND NOT deleted))`);

    const group = fields.text('type') === 'simple' ? 'coalesce(folder, id)' : 'id';
    const from = `FROM plan WHERE ${search.sql}`;
    const total = this.db.get<{ n: number }>(`SELECT count(DISTINCT ${group}) AS n ${from}`, ...search.values)!;
    const keys = this.db.all<{ key: number }>(
      `SELECT ${group} AS key, max(id) AS newest ${from} GROUP BY key ORDER BY newest DESC LIMIT ? OFFSET ?`,
      ...search.values,
      page.size,
      (page.current - 1) * page.size,
    );

    const groups = new Map<number, PlanRow[]>(keys.map(({ key }) => [key, []]));
    const wanted = JSON.stringify([...groups.keys()]);
    const rows = this.db.all<PlanRow & { key: number }>(
      `SELECT ${COLUMNS}, ${group} AS key FROM plan
       WHERE store_id = ? AND ${group} IN (SELECT value FROM json_each(?)) ORDER BY id`,
      member.store_id,
      wanted,
    );
    for (const row of rows) groups.get(row.key)!.push(row);

    const list = [...groups.values()].map((plans) => {
      const isFolder = group !== 'id' && plans[0]!.folder !== null;
      return isFolder ? this.replies.answerFolder(plans) : this.replies.answer(plans[0]!);
    });
    return paged(list, total.n, page);
  }

  /** @param base see `requireSeen` */
  delete(member: Member, id: string, base?: number): void {
    this.db.transaction(() => {
      const row = this.own(member, id);
      requireSeen(row, '方案', base);
      const [order] = usesOf(this.db, row.id);
      if (order) throw new Refusal(`订单 ${order.order_sn} 正在使用该方案，不能删除`);
      this.db.run('DELETE FROM plan WHERE id = ?', row.id);
    });
  }

  /** Of the member's store, or one that a brand shows to all. */
  find(member: Member, id: string): PlanRow {
    const [row] = this.rows('id = ? AND (store_id = ? OR public = 1)', rowID(id), member.store_id);
    if (!row) throw new Refusal('方案不存在');
    return row;
  }

  /** The plan was made from another one to be ordered, whose customer keeps that. */
  markOrdered({ store_id }: Member, { id }: PlanRow, origin: string): void {
    const find = 'SELECT id FROM plan WHERE id = ? AND store_id = ?';
    this.db.run(`UPDATE plan SET ordered_from = (${find}) WHERE id = ?`, rowID(origin), store_id, id);
  }

  /** Its drawing stays as it is, to the letter. @returns the copy's id */
  copy(plan: PlanRow, copy: PlanCopy): number {
    const { id, store_id } = plan;
    const scheme = this.schemeOf(id);
    const { hosts } = copy;
    const copied = this.db.insert('plan', {
      store_id,
      clerk_id: copy.clerk_id,
      created: copy.created,
      in_order: Number(copy.inOrder),
      ordered_from: copy.isOrdered ? id : null,
      record: JSON.stringify({ ...recordOf(plan), edit_time: copy.created, ...copy.record }),
      scheme: hosts === undefined ? scheme : rewrite(scheme, { hosts }),
    });
    this.files.copy(id, copied);
    if (copy.hosts !== undefined) {
      const drawing = JSON.parse(scheme) as PlanFile & { readonly planformUploaded?: boolean };
      if (isDrawable({ ...drawing, hosts: copy.hosts })) this.files.replaceOne(copied, UNDRAWN);
      // These show the whole plan. The editor makes new ones when the copy is saved.
      this.files.remove(copied, 'covering_img', ...(drawing.planformUploaded ? [] : ['topview_img']));
      const price = this.files.splitPrices(copied, copy.hosts.split(','));
      if (price !== null)
        this.db.run("UPDATE plan SET record = json_set(record, '$.price', ?) WHERE id = ?", price, copied);
    }
    if (copy.folder) this.putInto(copied, copy.folder);
    return copied;
  }

  /**
   * A picture or sheet of a plan.
   * @param isLarge the picture as the editor has sent it, with dimensions; else the one for lists
   */
  file(path: string, isLarge = false): PlanPicture | undefined {
    const file = this.files.read(path);
    if (file?.key !== UNDRAWN.key || (isLarge && file.body.length)) return file;
    const pictures = isLarge ? this.largePictures : this.listPictures;
    return pictures.find(path, () => this.schemeOf(file.plan)) ?? file;
  }

  /** Address of the picture that the editor has sent, with dimensions. */
  sketchOf(plan: number): string | undefined {
    return this.files.has(plan, UNDRAWN.key) ? `${this.files.addressesOf(plan)[UNDRAWN.key]}?large` : undefined;
  }

  /** Whether a save has only changed what the plan's order says: whom it is for, and how many are wanted. */
  private isAsBefore(
    old: PlanRow,
    merged: StoredRecord,
    plan: Record<string, unknown>,
    files: ReturnType<typeof readFiles>,
  ): boolean {
    const { id } = old;
    const isOrdered = orderOf(this.db, id) !== undefined;
    const drawing = ({ count, operation, ...file }: Record<string, unknown>): unknown => [file, isOrdered || count];
    const isSheetSame = ({ body, key }: (typeof files)[number]): boolean =>
      contentOf(this.files.sheet(id, key)) === contentOf(JSON.parse(body.toString()));
    return (
      isDeepStrictEqual(makingOf(merged), makingOf(recordOf(old))) &&
      files.filter(({ key }) => key in SHEETS).every(isSheetSame) &&
      isDeepStrictEqual(drawing(plan), drawing(readScheme(this.schemeOf(id))))
    );
  }

  /** Whether a 3D model that was published of the plan shows something else than what is going to be stored. */
  private isRedrawn({ id }: PlanRow, { yun3d_id }: StoredRecord, plan: Record<string, unknown>): boolean {
    return Boolean(yun3d_id) && drawingOf(plan) !== drawingOf(readScheme(this.schemeOf(id)));
  }

  private schemeOf(id: number): string {
    return this.db.get<{ scheme: string }>('SELECT scheme FROM plan WHERE id = ?', id)!.scheme;
  }

  /** As it came from the editor. */
  drawing(id: number): Buffer {
    return Buffer.from(this.schemeOf(id));
  }

  /** @param model the plan's 3D model that customers may look at. @param isOutdated it shows something else by now */
  setModel(id: number, model: string, isOutdated = false): void {
    const changes = JSON.stringify({ yun3d_id: model, vr_outdated: Number(isOutdated) });
    this.db.run('UPDATE plan SET record = json_patch(record, ?) WHERE id = ?', changes, id);
  }

  private rows(where: string, ...values: Value[]): PlanRow[] {
    return this.db.all<PlanRow>(`SELECT ${COLUMNS} FROM plan WHERE ${where} ORDER BY id`, ...values);
  }

  /** One that the member may do something with: in an order, that is up to whoever looks after the order. */
  own(member: Member, id: string): PlanRow {
    const row = this.find(member, id);
    if (row.store_id !== member.store_id || row.public) throw new Refusal('公共方案不能修改');
    const uses = usesOf(this.db, row.id);
    const foreign = uses.find((order) => !isEntitled(member, order));
    if (foreign) throw new Refusal(`方案属于订单 ${foreign.order_sn}，没有权限修改`);
    if (uses.length === 0 && !isEntitled(member, row)) throw new Refusal('没有权限修改他人的方案');
    return row;
  }

  /** In no order whose makers already work by it: what is being made is what was ordered. */
  private changeable(member: Member, id: string): PlanRow {
    const row = this.own(member, id);
    const placed = usesOf(this.db, row.id).find(({ editor, state }) => !isChangeable(state, () => editor === 2));
    if (placed) throw new Refusal(`方案已下单（订单 ${placed.order_sn}），不能修改`);
    return row;
  }

  /** Whether a new order can't have the plan itself: it belongs to everybody, to a colleague or to another order. */
  isTaken(member: Member, row: PlanRow): boolean {
    return row.public === 1 || !isEntitled(member, row) || usesOf(this.db, row.id).length > 0;
  }

  /** The folder a save puts its plan into, without id and name where the plan founds it; nothing leaves it where it is. */
  private folderOf(member: Member, fields: Fields, old?: PlanRow): { id?: number; name?: string } | undefined {
    if (fields.id('plan_type') !== '1') return undefined;
    const parentID = fields.record('parent_id');
    if (!parentID) return old ? undefined : {};

    let parent: PlanRow;
    try {
      parent = this.find(member, parentID);
    } catch (error) {
      // The plan named when this one was opened may be gone by now; their folder isn't.
      if (old?.folder != null && error instanceof Refusal) return undefined;
      throw error;
    }
    if (parent.store_id !== member.store_id) throw new Refusal('方案不存在');
    if (parent.folder !== null) return { id: parent.folder, name: parent.folder_name! };
    if (parent.id === old?.id) return {};
    const { planname } = JSON.parse(parent.record) as { planname: string };
    this.putInto(parent.id, { name: planname });
    return { id: parent.id, name: planname };
  }

  /** A folder without an id is named by the plan that founds it. */
  private putInto(plan: number, { id = plan, name }: { id?: number; name: string }): void {
    this.db.run('UPDATE plan SET folder = ?, folder_name = ? WHERE id = ?', id, name, plan);
  }
}

/** When it became as it is, but for what lists and orders change of a plan. Before that was noted, any change counted. */
const drawnTimeOf = (row: PlanRow): unknown => recordOf(row).drawn_time ?? editTimeOf(row);

/** The rest of a drawing stays as it is, to the letter: the last of two equal keys counts. */
const rewrite = (scheme: string, values: StoredRecord): string =>
  `${scheme.trimEnd().slice(0, -1)},${JSON.stringify(values).slice(1)}`;
