import type { Fields } from '../../calls/Fields';
import { Refusal } from '../../calls/Refusal';
import type { Clock } from '../Clock';
import { type Db, recordOf } from '../Db';
import { editOf } from '../edits';
import type { Member } from '../members/Members';
import type { StoredRecord } from '../readers';
import { madeByClerk } from './planFields';
import { changeBuyer, recordWithBuyer } from './planOrders';
import { drawnTimeOf, type PlanRow, type PlanRows } from './PlanRows';

/** What the plans of a folder have in common about their customer, unless somebody has changed it in one of them. */
export const WHOM = ['customername', 'customertel', 'project_address'];

/** Folders of plans. A folder has the id of the plan that has founded it. */
export class PlanFolders {
  constructor(
    private readonly db: Db,
    private readonly clock: Clock,
    private readonly rows: PlanRows,
  ) {}

  /** The folder that a save puts its plan into, without id and name if the plan founds it; undefined if it stays. */
  ofSave(member: Member, fields: Fields, old?: PlanRow): { id?: number; name?: string } | undefined {
    if (fields.id('plan_type') !== '1') return undefined;
    const parentID = fields.record('parent_id');
    if (!parentID) return old ? undefined : {};

    let parent: PlanRow;
    try {
      parent = this.rows.find(member, parentID);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      // The plan that the save names may be deleted. If this one is in a folder, it stays there.
      if (old?.folder != null) return undefined;
      throw new Refusal('所选的保存位置已被删除，请重新选择');
    }
    if (parent.store_id !== member.store_id) throw new Refusal('方案不存在');
    if (parent.folder !== null) return { id: parent.folder, name: parent.folder_name! };
    if (parent.id === old?.id) return {};
    const { planname } = JSON.parse(parent.record) as { planname: string };
    this.put(parent.id, { name: planname });
    return { id: parent.id, name: planname };
  }

  /** A folder without an id is founded by the plan. */
  put(plan: number, { id = plan, name }: { id?: number; name: string }): void {
    this.db.run('UPDATE plan SET folder = ?, folder_name = ? WHERE id = ?', id, name, plan);
  }

  rename(folder: number, name: string): void {
    this.db.run('UPDATE plan SET folder_name = ? WHERE folder = ?', name, folder);
  }

  /** Gives a plan to another clerk, with all plans of its folder that the former one has. */
  handOver({ clerk_id, folder, id, store_id }: PlanRow, next: Member): void {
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

  /**
   * Changes the customer of the folder's other plans, as far as they had the same as this one.
   * @returns names of plans that can't be changed
   */
  changeCustomer(member: Member, row: PlanRow, changes: StoredRecord): readonly string[] {
    const known = recordWithBuyer(this.db, row);
    const now = this.clock.now();
    const left: string[] = [];
    // Read before any changes, since several may be in the same order.
    const others = this.rows
      .where('folder = ? AND store_id = ? AND id <> ?', row.folder, member.store_id, row.id)
      .map((other) => ({ other, record: recordWithBuyer(this.db, other) }));
    for (const { other, record } of others) {
      const textOf = (key: string): unknown => record[key] ?? '';
      const isSame = (key: string): boolean => (known[key] ?? '') === textOf(key);
      if (!isSame('customername') && !isSame('customertel')) continue; // another customer
      const news = WHOM.filter((key) => isSame(key) && ![undefined, textOf(key)].includes(changes[key]));
      if (!news.length) continue;
      try {
        this.rows.changeable(member, String(other.id));
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        left.push(String(record.planname));
        continue;
      }
      const buyer = Object.fromEntries(news.map((key) => [key, changes[key]]));
      changeBuyer(this.db, other.id, buyer, (order) => editOf(order, member, now, '订单'));
      const edit = { drawn_time: drawnTimeOf(other), ...editOf(other, member, now, '方案') };
      this.rows.write(other.id, { ...recordOf(other), ...buyer, ...edit });
    }
    return left;
  }
}
