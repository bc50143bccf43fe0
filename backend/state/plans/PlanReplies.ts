import { type Db, recordOf } from '../Db';
import { editTimeOf } from '../edits';
import type { PlanFileStore } from './PlanFileStore';
import type { PlanRow } from './Plans';
import { copiesOf, orderOf, withBuyer } from './planOrders';
import { blank } from '../readers';

/** What no save sends: clients read a missing text as "undefined". */
const UNWRITTEN = blank(['user_color', 'order_remark', 'rec_remark', 'yun3d_id', 'bomjson_file', 'package_file']);

/** Plans as clients read them. */
export class PlanReplies {
  constructor(
    private readonly db: Db,
    private readonly files: PlanFileStore,
    /** The labels of a province, a city and a district. */
    private readonly areaText: (...ids: unknown[]) => string,
  ) {}

  /** @param group the plans of its folder, itself included */
  answer(row: PlanRow, group: readonly PlanRow[] = []): Record<string, unknown> {
    const order = orderOf(this.db, row.id);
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
      // Any plan of a folder names it.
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
      ...(order?.install != null && { install: order.install }),
      ...(order && {
        order_id: String(order.order_id),
        rec_id: String(order.rec_id),
        order_sn: order.order_sn,
        order_state: order.state,
        order_time: editTimeOf(order), // it says whom the plan is for
      }),
      ...copiesOf(this.db, row),
      ...(group.length > 0 && { same_level_projects: group.map((plan) => this.answer(plan)) }),
    };
  }

  /** Its oldest plan stands for the folder, with the sums of all. */
  answerFolder(plans: readonly PlanRow[]): object {
    const record = this.answer(plans[0]!, plans);
    const all = record.same_level_projects as Record<string, number | undefined>[];
    const sum = (key: string): number => Number(all.reduce((total, plan) => total + (plan[key] ?? 0), 0).toFixed(4));
    // Some lists show the one name, some the other.
    return {
      ...record,
      planname: record.file_name,
      plan_num: sum('plan_num'),
      plan_acreage: sum('plan_acreage'),
      price: sum('price'),
    };
  }
}
