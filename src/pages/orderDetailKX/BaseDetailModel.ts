import { startDesign } from '@phone/comm/designWeb';
import { compressImage } from '@phone/comm/files/compressImage';
import { mayOrder } from '@phone/comm/keptPlans';
import { askFactory, askOrders, type OrderCall, photoAddress } from '@phone/comm/orders/askOrders';
import { BatchOrder } from '@phone/comm/orders/BatchOrder';
import { isLive, KIND_NAMES, type RecordKind } from '@phone/comm/orders/cardInfo';
import { type DetailInfo, type Entry, type EntryView, infoOfOrder, infoOfPlan } from '@phone/comm/orders/detailInfo';
import { LineCopies } from '@phone/comm/orders/LineCopies';
import { changeOrder, confirmOrder, deleteOrder } from '@phone/comm/orders/orderChanges';
import { mayChange, mayChangePlan } from '@phone/comm/orders/orderRights';
import { canOrder, mayOrderChanged, mayRepeat } from '@phone/comm/orders/planQuestions';
import type { FactoryOrder, OrderGoodsLine, OrderRecord } from '@phone/comm/orders/records';
import { countWaiting, sendPhoto, sendPhotos } from '@phone/comm/orders/sendPhoto';
import { askPlans, changePlan, type PlanRecord } from '@phone/comm/plans';
import { askRefresh, listBelow } from '@phone/comm/refreshList';
import { errorOf, type Fields, isSuccess, type ReplyEnvelope, type Result } from '@phone/comm/requests/plusHttp';
import { toast } from '@phone/comm/tooler';
import type { Confirm } from '@phone/components/frames/confirm';
import { type OpenPage, phone } from '@phone/platform/Phone';
import { useStore } from '@phone/store';

/** The code of an answer that says no; others say that something is wrong with the server. */
const REFUSED = 400;

/** A plan with its group, or an order with its lines and photos, on an upright screen. */
export class BaseDetailModel {
  readonly id: string;
  readonly type: RecordKind;
  data_info: PlanRecord | FactoryOrder | null = null;
  /** Lines that were taken out of the order. */
  private deleted: readonly OrderGoodsLine[] = [];
  /** File names. */
  photos: readonly string[] = [];
  /** Ids of the plans to order together. */
  selected: readonly string[] = [];
  /** Ids of the lines to copy. */
  copied: readonly string[] = [];
  readonly batch = new BatchOrder();
  /** The last question had no answer that says anything. */
  isFailed = false;
  private asked = 0;
  private readonly copies: LineCopies;
  /** The editor may have changed what is shown. */
  private isStale: boolean;

  /** What the page was opened from. */
  private readonly list: OpenPage | undefined;

  constructor(private readonly page: OpenPage) {
    const { id = '', type = '' } = page.options;
    this.id = id;
    this.type = type as RecordKind;
    this.copies = new LineCopies(id);
    this.list = listBelow(page);
    this.isStale = phone.pages.top !== page; // after a reload of what lies above
  }

  get title(): string {
    return `${KIND_NAMES[this.type] ?? ''}详情`;
  }

  get isOrder(): boolean {
    return this.type === 'want' || this.type === 'order_center';
  }

  private get order(): FactoryOrder {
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

  get photoUrls(): string[] {
    return this.photos.map((name) => photoAddress(this.order.store_id, name));
  }

  get waitingPhotos(): number {
    return this.isOrder ? countWaiting(this.id) : 0;
  }

  /** A plan that an order uses tells that line's id, too. */
  idOf(entry: Entry): string {
    return this.type === 'plan' ? (entry as PlanRecord).id : (entry as OrderGoodsLine).rec_id;
  }

  /** The lines that can be copied. */
  get liveLines(): OrderGoodsLine[] {
    return this.type === 'plan' ? [] : ((this.info?.entries ?? []) as OrderGoodsLine[]).filter(isLive);
  }

  async onLoad(): Promise<void> {
    if (!this.id || !(this.type in KIND_NAMES)) return phone.pages.back();
    void this.batch.onLoad();
    void useStore().needMember();
    if (await this.load(this.type === 'order_center')) this.copies.see(this);
    await this.sendLeft();
  }

  /** Photos that were taken without a network. */
  async sendLeft(): Promise<void> {
    if (this.isOrder) this.showPhotos(await sendPhotos(this.id));
  }

  onShow(): void {
    if (this.isStale || this.isFailed) void this.reload();
    if (this.isStale) phone.events.emit('update', { msg: '修改了设计' });
    this.isStale = false;
  }

  /** What stands on the screen stays until the new record is there. True when it is. */
  reload(): Promise<boolean> {
    return this.load(this.isOrder);
  }

  private async load(withDeleted: boolean): Promise<boolean> {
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
    this.photos = record.extend_order_common?.house_imgarr ?? [];
    this.untick();
    return true;
  }

  /** Null where there is no answer that says anything, or where a later question makes up for this one. */
  private async read<T>(question: number, fields?: Fields): Promise<T | null> {
    const reply = await this.ask(fields);
    if (!reply || question !== this.asked) return null;
    if (isSuccess(reply.data)) return reply.data.datas as T;
    toast(errorOf(reply.data));
    if (!fields && this.data_info && Number(reply.data.code) === REFUSED) this.drop();
    return null;
  }

  private ask(fields?: Fields): Result<ReplyEnvelope> {
    if (this.type === 'plan') return askPlans('getone', { id: this.id });
    if (this.type === 'order_factory') return askFactory('getone', { id: this.id });
    return askOrders('getone', { id: this.id, ...fields });
  }

  /** What is gone can't be ordered or copied any more. */
  private untick(): void {
    const ids = new Set((this.info?.entries ?? []).filter(isLive).map((entry) => this.idOf(entry)));
    this.selected = this.selected.filter((id) => ids.has(id));
    const lines = new Set(this.liveLines.map(({ rec_id }) => rec_id));
    this.copied = this.copied.filter((id) => lines.has(id));
  }

  /** Somebody else has deleted the record: nothing can be done with it any more. */
  private drop(): void {
    this.data_info = null;
    phone.events.emit('update', { msg: '记录已不存在' });
  }

  /** The page below shows its list anew. */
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

  /** An entry leads into the editor by itself. */
  onDesign(): void {
    this.isStale = true;
  }

  preview(): void {
    phone.pages.open('pages/webKX/webKX', { url: this.info?.vr_url ?? '', title: '预览' });
  }

  // The order

  private change(call: OrderCall, fields: Fields, done?: string): Promise<boolean> {
    return changeOrder(call, fields, { order: this.id, done });
  }

  remove(confirm: Confirm): void {
    if (!mayChange('detail', 'delete', this.order)) return;
    confirm.show(`确认删除 ${this.info!.planname} ?`, async () => {
      if (await deleteOrder(this.order)) return this.backAndRefresh();
      askRefresh(this.list); // the answer may be lost, and the order gone
      await this.reload();
    });
  }

  /** True when the lines are copied. */
  async copy(): Promise<boolean> {
    if (!this.copied.length) {
      toast('请选择要复制的子订单');
      return false;
    }
    const isDone = await this.copies.make(this.copied, this);
    if (isDone) void this.reload();
    return isDone;
  }

  /** True when the factory has the store's word. */
  async confirmOrder(storeConfirm_comment: string): Promise<boolean> {
    const isDone = await confirmOrder(this.order, storeConfirm_comment);
    void this.reload(); // who is refused looks at what has changed
    if (isDone) phone.events.emit('update', { msg: '确认了订单' });
    return isDone;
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
    await this.reload(); // also after a lost answer: it may be gone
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

  // Photos

  async addPhoto(): Promise<void> {
    const [picked] = await phone.chooseImages(1);
    if (!picked) return;
    const { suc, msg } = await compressImage(picked);
    if (!suc) return toast(msg);
    this.showPhotos(await sendPhoto(this.id, msg));
  }

  private showPhotos(reply: Awaited<Result<ReplyEnvelope>>): void {
    if (!reply) return;
    if (!Array.isArray(reply.data.datas)) return void this.reload();
    this.photos = reply.data.datas as string[];
    toast('上传成功');
  }

  removePhoto(url: string, confirm: Confirm): void {
    const filename = url.split('/').at(-1)!;
    confirm.show('确定删除当前洞口照片吗?', async () => {
      const reply = await askOrders('imgdelete', { orderid: this.id, filename });
      if (!reply) return;
      if (!isSuccess(reply.data)) return toast(errorOf(reply.data));
      this.photos = this.photos.filter((name) => name !== filename);
    });
  }

  // One order for several plans

  private get chosen(): readonly PlanRecord[] {
    return ((this.info?.entries ?? []) as PlanRecord[]).filter(({ id }) => this.selected.includes(id));
  }

  async startBatch(): Promise<boolean> {
    if (!canOrder(this.chosen) || !(await mayRepeat(this.chosen))) return false;
    this.batch.fields.order_remark = this.info?.order_remark ?? '';
    this.batch.open(this.chosen);
    return true;
  }

  /** A colleague may have ordered, saved or deleted one of them since the page was opened. */
  private async confirmChanges(): Promise<boolean> {
    const seen = this.chosen;
    if (!(await this.reload()) || !canOrder(this.chosen)) return false;
    // An order without an answer is the user's own, and isn't made twice.
    if (!this.batch.order.unanswered && !(await mayRepeat(this.chosen, seen))) return false;
    const now = this.chosen;
    if (!(await mayOrderChanged(seen, now))) return false;
    return mayOrder(new Map(now.map(({ id, planname }) => [id, `方案 ${planname}`])));
  }

  async orderPlans(): Promise<boolean> {
    if (!(await this.confirmChanges())) return false;
    const isDone = await this.batch.submit(this.info!.planname, this.selected);
    if (isDone) this.backAndRefresh();
    return isDone;
  }
}
