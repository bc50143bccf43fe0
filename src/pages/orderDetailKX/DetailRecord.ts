import { askFactory, askOrders } from '@phone/comm/orders/askOrders';
import { isLive, type RecordKind } from '@phone/comm/orders/cardInfo';
import { type DetailInfo, type Entry, infoOfOrder, infoOfPlan } from '@phone/comm/orders/detailInfo';
import { mayChange, mayChangePlan } from '@phone/comm/orders/orderRights';
import type { FactoryOrder, OrderGoodsLine, OrderRecord } from '@phone/comm/orders/records';
import { askPlans, type PlanRecord } from '@phone/comm/plans';
import { errorOf, type Fields, isSuccess, type ReplyEnvelope, type Result } from '@phone/comm/requests/plusHttp';
import { toast } from '@phone/comm/tooler';
import { phone } from '@phone/platform/Phone';

/** The code of an answer that says no; others say that something is wrong with the server. */
const REFUSED = 400;

/** A plan with its group, or an order with its lines, as the server has it. */
export class DetailRecord {
  data_info: PlanRecord | FactoryOrder | null = null;
  /** Lines that were taken out of the order. */
  private deleted: readonly OrderGoodsLine[] = [];
  /** The last question had no answer that says anything. */
  isFailed = false;
  private asked = 0;

  constructor(
    readonly id: string,
    readonly type: RecordKind,
  ) {}

  /** One that the store still works on; the factory's are only looked at. */
  get isOrder(): boolean {
    return this.type === 'want' || this.type === 'order_center';
  }

  protected get order(): FactoryOrder {
    return this.data_info as FactoryOrder;
  }

  get info(): DetailInfo | null {
    if (!this.data_info) return null;
    if (this.type === 'plan') return infoOfPlan(this.data_info as PlanRecord);
    const info = infoOfOrder(this.order, this.type);
    return { ...info, entries: [...info.entries, ...this.deleted] };
  }

  /** Nothing can be changed. */
  get disabled(): boolean {
    if (!this.data_info) return true;
    if (this.type === 'plan') return !mayChangePlan(this.data_info as PlanRecord);
    return !this.isOrder || !mayChange('detail', 'edit', this.order);
  }

  /** A plan that an order uses tells that line's id, too. */
  idOf(entry: Entry): string {
    return this.type === 'plan' ? (entry as PlanRecord).id : (entry as OrderGoodsLine).rec_id;
  }

  protected get liveEntries(): readonly Entry[] {
    return this.info?.entries.filter(isLive) ?? [];
  }

  /** What stands on the screen stays until the new record is there. True when it is. */
  protected async load(withDeleted: boolean): Promise<boolean> {
    const question = ++this.asked;
    this.isFailed = false;
    const record = await this.read<FactoryOrder>(question);
    if (question !== this.asked) return false;
    this.isFailed = !record;
    if (!record) return false;
    const gone = withDeleted ? await this.read<OrderRecord>(question, { goods_state: 'is_del' }) : null;
    if (question !== this.asked) return false;
    this.data_info = record;
    this.deleted = gone?.extend_order_goods ?? [];
    return true;
  }

  /** Null where there is no answer that says anything, or where a later question makes up for this one. */
  private async read<T>(question: number, fields?: Fields): Promise<T | null> {
    const reply = await this.ask(fields);
    if (!reply || question !== this.asked) return null;
    if (isSuccess(reply.data)) return reply.data.datas as T;
    toast(errorOf(reply.data));
    if (!fields && Number(reply.data.code) === REFUSED) this.drop();
    return null;
  }

  private ask(fields?: Fields): Result<ReplyEnvelope> {
    if (this.type === 'plan') return askPlans('getone', { id: this.id });
    if (this.type === 'order_factory') return askFactory('getone', { id: this.id });
    return askOrders('getone', { id: this.id, ...fields });
  }

  /** Somebody else has deleted the record: nothing can be done with it any more. */
  private drop(): void {
    this.data_info = null;
    phone.events.emit('update', { msg: '记录已不存在', id: this.id });
  }
}
