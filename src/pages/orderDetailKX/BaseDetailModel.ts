import { startDesign } from '@phone/comm/designWeb';
import { askOrders, type OrderCall } from '@phone/comm/orders/askOrders';
import { BatchOrder } from '@phone/comm/orders/BatchOrder';
import { KIND_NAMES, type RecordKind } from '@phone/comm/orders/cardInfo';
import type { Entry, EntryView } from '@phone/comm/orders/detailInfo';
import { changeOrder, confirmOrder, deleteOrder } from '@phone/comm/orders/orderChanges';
import { mayGoOn } from '@phone/comm/orders/orderHelper';
import { isOffered, mayChange } from '@phone/comm/orders/orderRights';
import { getStepLabel } from '@phone/comm/orders/orderStates';
import { canOrder, mayOrderNow } from '@phone/comm/orders/planQuestions';
import type { OrderGoodsLine } from '@phone/comm/orders/records';
import { countWaiting } from '@phone/comm/orders/sendPhoto';
import { changePlan, type PlanRecord } from '@phone/comm/plans';
import { askRefresh, listBelow } from '@phone/comm/refreshList';
import type { Fields } from '@phone/comm/requests/plusHttp';
import { type FormPress, type Outcome, sendNew } from '@phone/comm/requests/press';
import { toast } from '@phone/comm/tooler';
import type { Confirm } from '@phone/components/frames/confirm';
import { type OpenPage, phone } from '@phone/platform/Phone';
import { useStore } from '@phone/store';
import { DetailRecord } from './DetailRecord';
import { OrderPhotos } from './OrderPhotos';

/** What can be done with a plan and its group, or with an order, on an upright screen. */
export class BaseDetailModel extends DetailRecord {
  readonly photos: OrderPhotos;
  /** Ids of the plans to order together. */
  selected: readonly string[] = [];
  /** Ids of the lines to copy. */
  copied: readonly string[] = [];
  readonly batch = new BatchOrder();
  /** The editor may have changed what is shown. */
  private isStale: boolean;
  /** The list that the page was opened from. */
  private readonly list: OpenPage | undefined;

  constructor(private readonly page: OpenPage) {
    const { id = '', type = '' } = page.options;
    super(id, type as RecordKind);
    this.photos = new OrderPhotos(id);
    this.list = listBelow(page);
    this.isStale = phone.pages.top !== page; // a page above was open before a reload
  }

  get title(): string {
    return `${KIND_NAMES[this.type] ?? ''}详情`;
  }

  async onLoad(): Promise<void> {
    if (!this.id || !(this.type in KIND_NAMES)) return phone.pages.back();
    void this.batch.onLoad();
    void useStore().needMember();
    await this.load(this.type === 'order_center');
    await this.sendLeft();
  }

  onShow(): void {
    if (this.isStale || this.isFailed) void this.reload();
    if (this.isStale) phone.events.emit('update', { msg: '修改了设计', id: this.id });
    this.isStale = false;
  }

  reload(): Promise<boolean> {
    return this.load(this.isOrder);
  }

  protected override async load(withDeleted: boolean): Promise<boolean> {
    if (!(await super.load(withDeleted))) return false;
    this.photos.update(this.order);
    // Deleted entries can't be ordered or copied any more.
    const ids = new Set(this.liveEntries.map((entry) => this.idOf(entry)));
    this.selected = this.selected.filter((id) => ids.has(id));
    this.copied = this.copied.filter((id) => ids.has(id));
    return true;
  }

  /** Says why nothing can be changed, or which step in the list allows it again. */
  get lockNote(): string {
    if (!this.isOrder || isOffered('detail', 'edit', this.order.order_state)) return '';
    if (this.order.order_state === '6') return '订单已驳回，子订单在手机上不能修改';
    return mayChange('list', 'back', this.order)
      ? `如需修改，请先在门店订单列表中${getStepLabel(this.order, 'back')}`
      : '';
  }

  /** Cancelled orders can still be deleted. */
  get mayRemove(): boolean {
    return this.isOrder && mayChange('detail', 'delete', this.order);
  }

  /** Closes the page, and lets the list below load its records again. */
  backAndRefresh(): void {
    askRefresh(this.list);
    phone.pages.close(this.page);
  }

  /** A new plan, or a new line of the order. */
  design(): void {
    if (this.disabled) return;
    this.isStale = true;
    startDesign(this.type === 'plan' ? { group_id: this.id } : { orderid: this.id });
  }

  /** To be called when an entry has opened the editor by itself. */
  onDesign(): void {
    this.isStale = true;
  }

  preview(): void {
    phone.pages.open('pages/webKX/webKX', { url: this.info?.vr_url ?? '', title: '预览' });
  }

  // The order

  private async change(call: OrderCall, fields: Fields, done?: string): Promise<boolean> {
    const isDone = await changeOrder(call, fields, { order: this.id, done });
    this.tellLists();
    return isDone;
  }

  /** Lets the lists load the order again: the server only moves it on from a list that shows it as it is. */
  private tellLists(): void {
    phone.events.emit('update', { msg: '修改了订单', id: this.id });
  }

  remove(confirm: Confirm): void {
    if (!this.mayRemove) return;
    confirm.show(`确认删除 ${this.info!.planname} ?`, async () => {
      if (await deleteOrder(this.order)) return this.backAndRefresh();
      askRefresh(this.list); // the order may be gone although the answer was lost
      await this.reload();
    });
  }

  /** The lines that can be copied. */
  get liveLines(): readonly OrderGoodsLine[] {
    return this.type === 'plan' ? [] : (this.liveEntries as readonly OrderGoodsLine[]);
  }

  /** True when the lines are copied. */
  async copy({ isRepeat, request_id }: FormPress = {}): Promise<Outcome> {
    if (!this.copied.length) {
      toast('请选择要复制的子订单');
      return false;
    }
    const lines = this.liveLines.filter(({ rec_id }) => this.copied.includes(rec_id));
    if (!isRepeat && !(await mayGoOn({ extend_order_goods: lines }))) return false;
    const outcome = await sendNew(askOrders('allcopy', { order_id: this.id, rec_id: this.copied.join(), request_id }));
    this.tellLists();
    if (outcome) void this.reload(); // also without an answer, since they may have been copied
    return outcome;
  }

  /** True when the factory has the store's word. */
  async confirmOrder(storeConfirm_comment: string): Promise<boolean> {
    const isDone = await confirmOrder(this.order, storeConfirm_comment);
    void this.reload(); // also after a refusal, which others may have caused
    if (isDone) phone.events.emit('update', { msg: '确认了订单', id: this.id });
    return isDone;
  }

  get waitingPhotos(): number {
    return this.isOrder ? countWaiting(this.id) : 0;
  }

  /** Sends photos that were taken without a network. */
  async sendLeft(): Promise<void> {
    if (this.isOrder) await this.photos.sendLeft(this);
  }

  // Its lines, or the plans of the group

  async onDel(entry: Entry): Promise<void> {
    if (this.type === 'plan') {
      const { edit_time: base_time, id } = entry as PlanRecord;
      if ((await changePlan('delete', { id, base_time })) && id === this.id) return this.backAndRefresh();
      askRefresh(this.list);
    } else {
      const { edit_time: base_time, rec_id: id } = entry as OrderGoodsLine;
      await this.change('delete_goods', { id, base_time });
    }
    await this.reload(); // also after a lost answer, since it may be gone
  }

  onRestore({ goods_sn, id }: EntryView, confirm: Confirm): void {
    if (!this.isOrder) return;
    confirm.show(`是否恢复子订单 ${goods_sn ?? ''}?`, async () => {
      if (await this.change('restoreGoods', { rec_id: id }, '')) await this.reload();
    });
  }

  /** True when the names are accepted. */
  async onEdit(fields: Fields): Promise<boolean> {
    const isDone = await this.change('goodsremark', fields);
    if (isDone) void this.reload();
    return isDone;
  }

  // One order for several plans

  get chosen(): readonly PlanRecord[] {
    return ((this.info?.entries ?? []) as PlanRecord[]).filter(({ id }) => this.selected.includes(id));
  }

  startBatch(): boolean {
    if (!canOrder(this.chosen)) return false;
    this.batch.fields.order_remark = this.info?.order_remark ?? '';
    this.batch.open(this.chosen);
    return true;
  }

  async orderPlans(press: FormPress = {}): Promise<Outcome> {
    const seen = this.chosen;
    if (!press.isRepeat && !((await this.reload()) && (await mayOrderNow(seen, this.chosen, this.batch.fields))))
      return false;
    const outcome = await this.batch.submit(this.info!.planname, this.selected, press);
    if (outcome === true) this.backAndRefresh();
    return outcome;
  }
}
