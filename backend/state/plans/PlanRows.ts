import { Refusal } from '../../calls/Refusal';
import { type Db, recordOf, rowID, type Value } from '../Db';
import { editTimeOf } from '../edits';
import { isEntitled, type Member } from '../members/Members';
import { isChangeable } from '../orders/orderStates';
import type { StoredRecord } from '../readers';
import { usesOf } from './planOrders';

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

export const COLUMNS = 'id, store_id, clerk_id, public, folder, folder_name, created, record';

/** When more was changed than what lists and orders change. Older plans only have the time of any change. */
export const drawnTimeOf = (row: PlanRow): unknown => recordOf(row).drawn_time ?? editTimeOf(row);

/** The rows of the plans: what a member can open, change and give away. */
export class PlanRows {
  constructor(private readonly db: Db) {}

  where(where: string, ...values: Value[]): PlanRow[] {
    return this.db.all<PlanRow>(`SELECT ${COLUMNS} FROM plan WHERE ${where} ORDER BY id`, ...values);
  }

  /** As it came from the editor. */
  drawing(id: number): string {
    return this.db.get<{ scheme: string }>('SELECT scheme FROM plan WHERE id = ?', id)!.scheme;
  }

  write(id: number, record: StoredRecord): void {
    this.db.run('UPDATE plan SET record = ? WHERE id = ?', JSON.stringify(record), id);
  }

  /** A plan of the member's store, or one that a brand shows to all. */
  find(member: Member, id: string): PlanRow {
    const [row] = this.where('id = ? AND (store_id = ? OR public = 1)', rowID(id), member.store_id);
    if (!row) throw new Refusal('方案不存在');
    return row;
  }

  /** A plan that the member may change or give away. In an order, that depends on who looks after the order. */
  own(member: Member, id: string): PlanRow {
    const row = this.find(member, id);
    if (row.store_id !== member.store_id || row.public) throw new Refusal('公共方案不能修改');
    const uses = usesOf(this.db, row.id);
    const foreign = uses.find((order) => !isEntitled(member, order));
    if (foreign) throw new Refusal(`方案属于订单 ${foreign.order_sn}，没有权限修改`);
    if (uses.length === 0 && !isEntitled(member, row)) throw new Refusal('没有权限修改他人的方案');
    return row;
  }

  /** A plan that may be changed, since it isn't in an order that is being made. */
  changeable(member: Member, id: string): PlanRow {
    const row = this.own(member, id);
    const placed = usesOf(this.db, row.id).find(({ editor, state }) => !isChangeable(state, () => editor === 2));
    if (placed) throw new Refusal(`方案已下单（订单 ${placed.order_sn}），不能修改`);
    return row;
  }

  /** Whether a new order needs a copy, since the plan is public, a colleague's or in another order. */
  isTaken(member: Member, row: PlanRow): boolean {
    return row.public === 1 || !isEntitled(member, row) || usesOf(this.db, row.id).length > 0;
  }
}
