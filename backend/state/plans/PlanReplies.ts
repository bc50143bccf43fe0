import type { Fields } from '../../calls/Fields';
import { type Page, paged } from '../../calls/paging';
import { type Db, recordOf } from '../Db';
import { editTimeOf } from '../edits';
import type { Member } from '../members/Members';
import { blank, type StoredRecord } from '../readers';
import { contains, type Filters, holds, madeBy, Search } from '../Search';
import type { PlanFileStore } from './PlanFileStore';
import { copiesOf, isFor, orderOf, withBuyer } from './planOrders';
import { COLUMNS, type PlanRow, type PlanRows } from './PlanRows';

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

/** What no save sends: clients read a missing text as "undefined". */
const UNWRITTEN = blank(['user_color', 'order_remark', 'rec_remark', 'yun3d_id', 'bomjson_file', 'package_file']);

/** Plans as clients read them. */
export class PlanReplies {
  constructor(
    private readonly db: Db,
    private readonly rows: PlanRows,
    private readonly files: PlanFileStore,
    /** The labels of a province, a city and a district. */
    private readonly areaText: (...ids: unknown[]) => string,
  ) {}

  /** Newest first; grouped, a folder is one row that holds its plans. */
  list(member: Member, fields: Fields, page: Page): object {
    const search = new Search()
      .and('store_id = ?', member.store_id)
      .days(fields)
      .clerk(fields.id('clerk_id'))
      .by(fields, FILTERS);
    // Leaves out copies that orders work by, as long as they are in one.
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
      return isFolder ? this.answerFolder(plans) : this.answer(plans[0]!);
    });
    return paged(list, total.n, page);
  }

  /** The whole record as JSON text: the drawing in it goes out exactly as it came in. */
  open(member: Member, id: string): string {
    const row = this.rows.find(member, id);
    const group =
      row.folder === null
        ? []
        : this.rows.where('folder = ? AND (store_id = ? OR public = 1)', row.folder, member.store_id);
    const record = this.answer(row, group);
    const { install = '' } = record;
    const scheme = this.rows.drawing(row.id);
    // Where the window goes may have been changed on the phone, in the plan's order line.
    const isMoved = install !== (recordOf(row).install ?? '');
    return `${JSON.stringify(record).slice(0, -1)},"jsondata":${isMoved ? rewrite(scheme, { install }) : scheme}}`;
  }

  /** @param group the plans of its folder, itself included */
  private answer(row: PlanRow, group: readonly PlanRow[] = []): Record<string, unknown> {
    const order = orderOf(this.db, row.id);
    const install = order && recordOf({ record: order.line }).install; // the phone changes it there
    const stored = recordOf(row);
    const { reciver_street_s: street, ...record } = order ? withBuyer(stored, recordOf(order)) : stored;
    const areaOf = (prefix: string, suffix: string): string =>
      this.areaText(...['province_id', 'city_id', 'area_id'].map((key) => record[prefix + key + suffix]));
    const dealerArea = areaOf('reciver_', '_s');
    const area = areaOf('', '') || (record.area_info ?? '');
    return {
      ...UNWRITTEN,
      ...record,
      ...this.files.addressesOf(row.id),
      holeList: this.files.photosAt(record.holeList),
      id: String(row.id),
      // Any plan of a folder can name it.
      ...(row.folder === null ? { plan_type: 2 } : { plan_type: 1, parent_id: String(row.id) }),
      file_name: row.folder_name ?? record.planname,
      clerk_id: row.clerk_id,
      create_time: row.created,
      sourcetype: row.public ? '2' : '3',
      is_del: '0',
      area_info: area,
      area,
      street: record.community_name ?? '',
      address: record.project_address ?? '',
      ...((dealerArea || street !== undefined) && { reciver_info_s: { area: dealerArea, street: street ?? '' } }),
      ...(install != null && { install }),
      ...(order && {
        order_id: String(order.order_id),
        rec_id: String(order.rec_id),
        order_sn: order.order_sn,
        order_state: order.state,
        order_time: editTimeOf(order), // the order has the plan's customer
      }),
      ...copiesOf(this.db, row.id, record),
      ...(group.length > 0 && { same_level_projects: group.map((plan) => this.answer(plan)) }),
    };
  }

  /** A folder as a row of its own: its oldest plan, with the sums of all. */
  private answerFolder(plans: readonly PlanRow[]): object {
    const record = this.answer(plans[0]!, plans);
    const all = record.same_level_projects as Record<string, number | undefined>[];
    const sum = (key: string): number => Number(all.reduce((total, plan) => total + (plan[key] ?? 0), 0).toFixed(4));
    // Lists show either of these two names.
    return {
      ...record,
      planname: record.file_name,
      plan_num: sum('plan_num'),
      plan_acreage: sum('plan_acreage'),
      price: sum('price'),
    };
  }
}

/** Changes values of a drawing without touching the rest of its text: the last of two equal keys counts. */
export const rewrite = (scheme: string, values: StoredRecord): string =>
  `${scheme.trimEnd().slice(0, -1)},${JSON.stringify(values).slice(1)}`;
