import { Refusal } from '../../calls/Refusal';
import { recordOf } from '../Db';
import { editOf, requireSeen } from '../edits';
import type { Member } from '../members/Members';
import type { StoredRecord } from '../readers';
import { FRESH } from './OrderLines';
import type { OrderParts, OrderRow, Orders } from './Orders';
import * as states from './orderStates';
import { requireMakeable } from './requireMakeable';

/** Clears the reason why an order was given back, when it goes on again. */
const SETTLED = { reject_message: '', reject_time: 0 };

/** How an order goes from state to state, at the store and at the factory. */
export class OrderSteps {
  constructor(
    private readonly parts: OrderParts,
    private readonly orders: Orders,
  ) {}

  /** Sends a new order to its next state. */
  submit(member: Member, id: string): void {
    const row = this.orders.own(member, id);
    const next = { [states.NEW]: '2', [states.FACTORY_NEW]: '12' }[row.state];
    if (!next) throw new Refusal('订单状态已变化，请刷新后重试');
    requireMakeable(this.parts, row);
    this.orders.write(row, SETTLED);
    this.setState(row.order_id, next);
  }

  /**
   * Moves an order to another state. If it is there already, as after a second press, it is refused.
   * @param reason why it goes back; null when it goes on
   * @param base see `requireSeen`
   */
  move(member: Member, id: string, wanted: string, reason: string | null, base?: number): void {
    this.parts.db.transaction(() => {
      const row = this.orders.own(member, id);
      const isBack = reason !== null;
      const target = wanted === '000' ? states.CANCELLED : wanted;
      const possible = (isBack ? states.BACK : states.FORWARD)[row.state] ?? [];
      if (!possible.includes(target)) throw new Refusal('订单状态已变化，请刷新后重试');
      requireSeen(row, '订单', base, this.orders.lines.of(row));
      if (target === states.PLACED) requireMakeable(this.parts, row);
      const now = this.parts.clock.now();
      const refusal = isBack ? { reject_message: reason, reject_time: now } : target !== states.CANCELLED && SETTLED;
      this.orders.write(row, { ...refusal, ...editOf(row, member, now, '订单') });
      this.setState(row.order_id, target);
      if (target === states.PLACED) this.place(row);
      if (row.state === states.PLACED) this.withdraw(row);
    });
  }

  /** Hands the order on to the factory, which keeps one of its own. */
  private place(row: OrderRow): void {
    const { clerk_id, record, store_id } = this.parts.db.get<Pick<OrderRow, 'store_id' | 'clerk_id' | 'record'>>(
      'SELECT store_id, clerk_id, record FROM orders WHERE order_id = ?',
      row.order_id,
    )!;
    const made = this.orders.insert({
      factory: 1,
      store_id,
      clerk_id,
      record,
      source: row.order_id,
      state: states.FACTORY_NEW,
      intention: 0,
      created: this.parts.clock.now(),
    });
    this.orders.lines.take(made, row);
  }

  private withdraw(row: OrderRow): void {
    const { db } = this.parts;
    const made = db.all<OrderRow>(
      'SELECT * FROM orders WHERE source = ? AND state != ?',
      row.order_id,
      states.FACTORY_CANCELLED,
    );
    for (const order of made) {
      const isWaiting = recordOf(order).storeConfirm_order === '1';
      this.orders.write(order, { delete_state: '1', ...(isWaiting && { storeConfirm_order: '' }) });
      this.setState(order.order_id, states.FACTORY_CANCELLED);
    }
  }

  /** What the factory does to an order, or to all its lines. */
  steer(id: number, { order_state: state, ...wish }: StoredRecord): void {
    const row = this.parts.db.get<OrderRow>('SELECT * FROM orders WHERE order_id = ?', id);
    if (!row) throw new Refusal('订单不存在');
    if (state !== undefined) this.setState(id, String(state));
    const ofLines = Object.entries(wish).filter(([key]) => key in FRESH);
    this.orders.write(row, Object.fromEntries(Object.entries(wish).filter(([key]) => !(key in FRESH))));
    this.orders.lines.steer(row, Object.fromEntries(ofLines));
  }

  /** Confirms for the store what the factory asks, once. @param base see `requireSeen` */
  confirm(member: Member, id: string, comment: string, base?: number): void {
    const row = this.orders.find(member, id);
    const { storeConfirm_order: wish } = recordOf(row);
    if (wish !== '1') throw new Refusal('该订单无需确认或已确认');
    requireSeen(row, '订单', base, this.orders.lines.of(row));
    requireMakeable(this.parts, row);
    this.orders.write(row, { storeConfirm_order: '2', storeConfirm_comment: comment });
  }

  private setState(id: number, state: string): void {
    this.parts.db.run('UPDATE orders SET state = ? WHERE order_id = ?', state, id);
  }
}
