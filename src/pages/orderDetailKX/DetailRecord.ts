import { askFactory, askOrders } from '@phone/comm/orders/askOrders';
import { isLive, type RecordKind } from '@phone/comm/orders/cardInfo';
import { type DetailInfo, type Entry, infoOfOrder, infoOfPlan } from '@phone/comm/orders/detailInfo';
import { mayChange, mayChangePlan } from '@phone/comm/orders/orderRights';
import type { FactoryOrder, OrderGoodsLine, OrderRecord } from '@phone/comm/orders/records';
import { askPlans, type PlanRecord } from '@phone/comm/plans';
import { errorOf, type Fields, isSuccess, type ReplyEnvelope, type Result } from '@phone/comm/requests/plusHttp';
import { toast } from '@phone/comm/tooler';
import { phone } from '@phone/platform/Phone';

/** Code of a refusal. Other codes mean a fault of the server. */
const REFUSED = 400;

/** A plan with its group, or an order with its lines, as the server has it. */
export class DetailRecord {
  data_info: PlanRecord | FactoryOrder | null = null;
  /** Lines that were taken out of the order. */
  private deleted: readonly OrderGoodsLine[] = [];
  /** The record couldn't be loaded. */
  isFailed = false;
  private asked = 0;

  constructor(
    readonly id: string,
    readonly type: RecordKind,
  ) {}

  /** Whether it is an order that the store still works on. Those of the factory can't be changed. */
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

  /** Id of an entry. A plan in an order also has that line's id, which isn't meant. */
  idOf(entry: Entry): string {
    return this.type === 'plan' ? (entry as PlanRecord).id : (entry as OrderGoodsLine).rec_id;
  }

  protected get liveEntries(): readonly Entry[] {
    return this.info?.entries.filter(isLive) ?? [];
  }

  /** Loads the record. The present one is shown until the new one has come. @returns whether it has come */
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

  /** Null when the server doesn't give the record, or when a later request replaces this one. */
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

  /** To be called when somebody else has deleted the record. */
  private drop(): void {
    this.data_info = null;
    phone.events.emit('update', { msg: '记录已不存在', id: this.id });
  }
}
