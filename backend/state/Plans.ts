import { randomBytes } from 'node:crypto';
import type { DemoStore } from '../demo/DemoStore';
import type { Fields } from '../http/Fields';
import { type Page, paged } from '../http/paging';
import { Refusal } from '../http/Refusal';
import type { Clock } from './Clock';
import type { Db, Value } from './Db';
import type { Member } from './Members';
import { type PlanRecord, madeByClerk, mergeSave } from './planFields';
import { readPicture } from './picture';
import type { Stores } from './Stores';

export const PLAN_FILES = 'data/upload/plan/';

interface Row {
  readonly id: number;
  readonly store_id: string;
  readonly clerk_id: string;
  readonly public: number;
  readonly folder: number | null;
  readonly folder_name: string | null;
  readonly created: number;
  readonly record: string;
}

const COLUMNS = 'id, store_id, clerk_id, public, folder, folder_name, created, record';

/** Files of a save: the key that answers their address, and the field that brings them. */
const PICTURES = { plan_img: 'thumbBytes', topview_img: 'topviewBytes', covering_img: 'coveringBytes' };
const SHEETS = { order_file: 'orderJSON', pricejson_file: 'priceJSON', pricejson_store_file: 'priceForStoreJSON' };

const NO_FILES = Object.fromEntries([...Object.keys(PICTURES), ...Object.keys(SHEETS)].map((key) => [key, '']));

/** Beyond it, readers that follow the nesting run out of stack. */
const DEEPEST = 200;

const contains = (key: string): string => `instr(lower(json_extract(record, '$.${key}')), lower(?)) > 0`;

/** Conditions of a list by the field that asks for them; the same search has other names on other screens. */
const FILTERS: Readonly<Record<string, string>> = {
  id: 'CAST(id AS TEXT) = ?',
  clerk_id: 'clerk_id = ?',
  planname: contains('planname'),
  customername: contains('customername'),
  buyer_name: contains('customername'),
  customertel: contains('customertel'),
  project_address: contains('project_address'),
  address: contains('project_address'),
  user_name: contains('user_name'),
  add_username: contains('user_name'),
  brand_name: contains('brand_name'),
  sys_name: contains('sys_name'),
  order_sn: contains('order_sn'),
};

const WHERE = [
  ...['store_id = ?', 'created >= ?', 'created < ?'],
  ...Object.values(FILTERS).map((condition) => `(? = '' OR ${condition})`),
].join(' AND ');

/** The stores' plans with their drawings, price sheets and pictures. */
export class Plans {
  constructor(
    private readonly db: Db,
    private readonly clock: Clock,
    /** Stands in front of the files' paths. */
    private readonly base: string,
    /** The labels of a province, a city and a district. */
    private readonly areaText: (...ids: unknown[]) => string,
    private readonly stores: Stores,
    private readonly demo: Pick<DemoStore, 'plans' | 'store'>,
  ) {}

  /** Gives the store the demo's plans. What it has had before doesn't come again: its users have changed or deleted it. */
  stock(): void {
    const { plans, store } = this.demo;
    this.db.transaction(() => {
      const last = this.db.get<{ seq: number }>("SELECT seq FROM sqlite_sequence WHERE name = 'plan'")?.seq ?? 0;
      for (const { clerk_id, created, id, picture, record, scheme } of plans.filter((plan) => Number(plan.id) > last)) {
        this.db.run(
          'INSERT INTO plan (id, store_id, clerk_id, created, record, scheme) VALUES (?, ?, ?, ?, ?, ?)',
          ...[Number(id), String(store.store_id), clerk_id, created, JSON.stringify(record), scheme],
        );
        // The picture itself is one of the demo's files, which are drawn when somebody asks for them.
        const none = Buffer.alloc(0);
        this.db.run('INSERT INTO file VALUES (?, ?, ?, ?, ?)', picture, Number(id), 'plan_img', 'image/png', none);
      }
    });
  }

  /** Adds a plan, or replaces the one with the given id. Nothing of it is stored unless all is. */
  save(member: Member, fields: Fields, id: string, planname: string): string {
    const scheme = fields.decoded('schemeJSON') ?? '';
    const plan = readScheme(scheme);
    const files = readFiles(fields);
    const now = this.clock.now();

    return this.db.transaction(() => {
      const old = id ? this.changeable(member, id) : undefined;
      const folder = this.folderOf(member, fields, old);
      const known: PlanRecord = old
        ? (JSON.parse(old.record) as PlanRecord)
        : { user_name: member.truename, is_clerk: madeByClerk(member) };
      const merged = mergeSave(known, fields);
      const record: Record<string, unknown> = {
        ...merged,
        planname,
        service_store: this.stores.name(String(merged.service_id || member.store_id)),
        plan_num: Number(plan.count) || 1,
        plan_acreage: Number(plan.acreage) || 0,
        edit_name: member.truename,
        edit_time: now,
      };

      const text = JSON.stringify(record);
      let saved = old?.id ?? 0;
      if (old) this.db.run('UPDATE plan SET record = ?, scheme = ? WHERE id = ?', text, scheme, saved);
      else {
        saved = this.db.run(
          'INSERT INTO plan (store_id, clerk_id, created, record, scheme) VALUES (?, ?, ?, ?, ?)',
          ...[member.store_id, member.clerk_id, now, text, scheme],
        );
      }
      if (folder) {
        const name = folder.name ?? planname;
        this.db.run('UPDATE plan SET folder = ?, folder_name = ? WHERE id = ?', folder.id ?? saved, name, saved);
      }
      this.storeFiles(saved, files);
      return String(saved);
    });
  }

  /** The whole record as JSON text: the drawing in it goes out exactly as it came in. */
  open(member: Member, id: string): string {
    const row = this.find(member, id);
    const group =
      row.folder === null ? [] : this.rows('folder = ? AND (store_id = ? OR public = 1)', row.folder, member.store_id);
    const record = this.answer(row, group);
    const scheme = this.db.get<{ scheme: string }>('SELECT scheme FROM plan WHERE id = ?', row.id)!.scheme;
    return `${JSON.stringify(record).slice(0, -1)},"jsondata":${scheme}}`;
  }

  /** Newest first; grouped, a folder is one row that holds its plans. */
  list(member: Member, fields: Fields, page: Page): object {
    const values = search(member, fields);
    const group = fields.text('type') === 'simple' ? 'coalesce(folder, id)' : 'id';
    const total = this.db.get<{ n: number }>(
      `SELECT count(DISTINCT ${group}) AS n FROM plan WHERE ${WHERE}`,
      ...values,
    )!;
    const keys = this.db.all<{ key: number }>(
      `SELECT ${group} AS key, max(id) AS newest FROM plan WHERE ${WHERE} GROUP BY key ORDER BY newest DESC LIMIT ? OFFSET ?`,
      ...[...values, page.size, (page.current - 1) * page.size],
    );

    const groups = new Map<number, Row[]>(keys.map(({ key }) => [key, []]));
    const wanted = JSON.stringify([...groups.keys()]);
    const rows = this.db.all<Row & { key: number }>(
      `SELECT ${COLUMNS}, ${group} AS key FROM plan
       WHERE store_id = ? AND ${group} IN (SELECT value FROM json_each(?)) ORDER BY id`,
      ...[member.store_id, wanted],
    );
    for (const row of rows) groups.get(row.key)!.push(row);

    const list = [...groups.values()].map((plans) => {
      const isFolder = group !== 'id' && plans[0]!.folder !== null;
      return isFolder ? this.answerFolder(plans) : this.answer(plans[0]!);
    });
    return paged(list, total.n, page);
  }

  delete(member: Member, id: string): void {
    this.db.transaction(() => this.db.run('DELETE FROM plan WHERE id = ?', this.changeable(member, id).id));
  }

  file(path: string): { type: string; body: Buffer } | undefined {
    return this.db.get('SELECT type, body FROM file WHERE path = ?', path);
  }

  private rows(where: string, ...values: Value[]): Row[] {
    return this.db.all<Row>(`SELECT ${COLUMNS} FROM plan WHERE ${where} ORDER BY id`, ...values);
  }

  /** Of the member's store, or one that a brand shows to all. */
  private find(member: Member, id: string): Row {
    const [row] = /^\d{1,15}$/.test(id)
      ? this.rows('id = ? AND (store_id = ? OR public = 1)', Number(id), member.store_id)
      : [];
    if (!row) throw new Refusal('方案不存在');
    return row;
  }

  private changeable(member: Member, id: string): Row {
    const row = this.find(member, id);
    if (row.store_id !== member.store_id || row.public) throw new Refusal('公共方案不能修改');
    if (member.is_clerk !== '1' && row.clerk_id !== member.clerk_id) throw new Refusal('没有权限修改他人的方案');
    return row;
  }

  /** The folder a save puts its plan into, without id or name where the plan founds it; nothing leaves it where it is. */
  private folderOf(member: Member, fields: Fields, old?: Row): { id?: number; name?: string } | undefined {
    if (fields.id('plan_type') !== '1') return undefined;
    const parentID = fields.id('parent_id');
    if (!parentID) return old ? undefined : {};

    let parent: Row;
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
    this.db.run('UPDATE plan SET folder = id, folder_name = ? WHERE id = ?', planname, parent.id);
    return { id: parent.id, name: planname };
  }

  /** A new name for every file: no cache may answer with an old price. */
  private storeFiles(plan: number, files: readonly PlanFile[]): void {
    // A save without a price keeps the last sheet, one without a picture has none.
    const kept = Object.keys(SHEETS).filter((key) => !files.some((file) => file.key === key));
    this.db.run(
      'DELETE FROM file WHERE plan = ? AND key NOT IN (SELECT value FROM json_each(?))',
      ...[plan, JSON.stringify(kept)],
    );
    for (const { key, type, ending, body } of files) {
      const path = `${PLAN_FILES}${randomBytes(16).toString('hex')}.${ending}`;
      this.db.run('INSERT INTO file VALUES (?, ?, ?, ?, ?)', path, plan, key, type, body);
    }
  }

  /** @param group the plans of its folder, itself included */
  private answer(row: Row, group: readonly Row[] = []): Record<string, unknown> {
    const { reciver_street_s: street, ...record } = JSON.parse(row.record) as Record<string, unknown>;
    const files = this.db.all<{ key: string; path: string }>('SELECT key, path FROM file WHERE plan = ?', row.id);
    const area = this.areaText(record.reciver_province_id_s, record.reciver_city_id_s, record.reciver_area_id_s);
    return {
      ...record,
      ...NO_FILES,
      ...Object.fromEntries(files.map(({ key, path }) => [key, this.base + path])),
      id: String(row.id),
      // Any plan of a folder names it.
      ...(row.folder === null ? { plan_type: 2 } : { plan_type: 1, parent_id: String(row.id) }),
      file_name: row.folder_name ?? record.planname,
      clerk_id: row.clerk_id,
      create_time: row.created,
      sourcetype: row.public ? '2' : '3',
      is_del: '0',
      area: record.area_info ?? '',
      street: record.community_name ?? '',
      address: record.project_address ?? '',
      ...((area || street !== undefined) && { reciver_info_s: { area, street: street ?? '' } }),
      ...(group.length > 0 && { same_level_projects: group.map((plan) => this.answer(plan)) }),
    };
  }

  /** Its oldest plan stands for the folder, with the sums of all. */
  private answerFolder(plans: readonly Row[]): object {
    const record = this.answer(plans[0]!, plans);
    const all = record.same_level_projects as Record<string, number | undefined>[];
    const sum = (key: string): number => Number(all.reduce((total, plan) => total + (plan[key] ?? 0), 0).toFixed(4));
    return { ...record, plan_num: sum('plan_num'), plan_acreage: sum('plan_acreage'), price: sum('price') };
  }
}

interface PlanFile {
  readonly key: string;
  readonly type: string;
  readonly ending: string;
  readonly body: Buffer;
}

function readFiles(fields: Fields): PlanFile[] {
  const files: PlanFile[] = [];
  for (const [key, field] of Object.entries(PICTURES)) {
    const body = fields.bytes(field);
    if (body?.length) files.push({ key, ...readPicture(body) });
  }
  for (const [key, field] of Object.entries(SHEETS)) {
    const text = fields.decoded(field);
    if (!text) continue;
    readJson(text);
    files.push({ key, type: 'application/json', ending: 'json', body: Buffer.from(text) });
  }
  return files;
}

function readScheme(text: string): Record<string, unknown> {
  const scheme = readJson(text);
  if (scheme === null || typeof scheme !== 'object' || Array.isArray(scheme)) throw new Refusal('方案数据无效');
  return scheme as Record<string, unknown>;
}

function readJson(text: string): unknown {
  let value: unknown;
  try {
    value = JSON.parse(text);
  } catch {
    throw new Refusal('方案数据无效');
  }
  if (isDeeper(value, DEEPEST)) throw new Refusal('方案数据层级过深');
  return value;
}

function isDeeper(value: unknown, levels: number): boolean {
  if (value === null || typeof value !== 'object') return false;
  if (levels === 0) return true;
  for (const item of Object.values(value)) if (isDeeper(item, levels - 1)) return true;
  return false;
}

/** What `WHERE` is asked with. */
function search(member: Member, fields: Fields): Value[] {
  const [first, last] = fields.list('settimearr');
  const start = startOfDay(fields.id('start_date') || first) ?? 0;
  const end = startOfDay(fields.id('end_date') || last, 1) ?? Number.MAX_SAFE_INTEGER;
  const texts = Object.keys(FILTERS).map((field) => {
    const text = fields.id(field);
    return field === 'clerk_id' && text === 'all' ? '' : text;
  });
  return [member.store_id, start, end, ...texts.flatMap((text) => [text, text])];
}

/** Seconds at which a day like "2027-01-05" begins, or the day `later` days after it. */
function startOfDay(text: string | undefined, later = 0): number | undefined {
  if (!text) return undefined;
  const [, year, month, day] = /^(\d{4})-(\d{1,2})-(\d{1,2})/.exec(text) ?? [];
  if (!year) throw new Refusal('日期格式错误');
  return new Date(Number(year), Number(month) - 1, Number(day) + later).getTime() / 1000;
}
