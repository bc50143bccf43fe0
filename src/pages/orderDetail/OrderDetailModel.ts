import { startDesign } from '@phone/comm/designWeb';
import { compressImage } from '@phone/comm/files/compressImage';
import { askFactory, askOrders, type OrderCall, photoAddress } from '@phone/comm/orders/askOrders';
import { isLive } from '@phone/comm/orders/cardInfo';
import { changeOrder, deleteOrder, moveOrder } from '@phone/comm/orders/orderChanges';
import { changeOrderState, mayGoOn } from '@phone/comm/orders/orderHelper';
import { isEntitled, isOffered } from '@phone/comm/orders/orderRights';
import type { OrderGoodsLine, OrderRecord } from '@phone/comm/orders/records';
import { countWaiting, sendPhoto, sendPhotos } from '@phone/comm/orders/sendPhoto';
import { type Fields, isSuccess, type ReplyEnvelope, type Result } from '@phone/comm/requests/plusHttp';
import { type FormPress, isDecided, type Outcome, sendNew } from '@phone/comm/requests/press';
import { readData, toast } from '@phone/comm/tooler';
import type { PageFrame } from '@phone/components/frames/pageFrame';
import type { Layout } from '@phone/components/layout';
import { type OpenPage, phone } from '@phone/platform/Phone';
import { useStore } from '@phone/store';

/** Lists whose orders can't be changed on their page. */
const CLOSED = ['orderWant', '工厂订单'];

const TITLE = '提示';

/** One order with everything that the store works on for it. The pages for both layouts use it. */
export class OrderDetailModel {
  readonly orderId: string;
  /** Where the editor was opened from; it goes back there with this value. */
  readonly scene: string;
  /** The list that has opened the page. */
  readonly from: string;
  readonly canEdit: boolean;
  orderDetailInfo: OrderRecord | null = null;
  /** File names of the photos. */
  imgs: readonly string[] = [];
  /** The order couldn't be loaded. */
  isFailed = false;
  /** The editor may have changed the order. */
  needRefresh: boolean;
  private asked = 0;

  constructor(
    private readonly page: OpenPage,
    readonly layout: Layout,
  ) {
    const { from = '', id = '', scene = '' } = page.options;
    this.orderId = id;
    this.scene = scene;
    this.from = from;
    this.needRefresh = phone.pages.top !== page; // a page above was open before a reload
    this.canEdit = layout === 'portrait' ? from !== CLOSED[0] : !CLOSED.includes(from);
  }

  get isFactory(): boolean {
    return this.layout === 'landscape' && this.from === '工厂订单';
  }

  get photoUrls(): string[] {
    return this.imgs.map((name) => photoAddress(this.orderDetailInfo?.store_id, name));
  }

  get waitingPhotos(): number {
    return this.isFactory ? 0 : countWaiting(this.orderId);
  }

  async onLoad(): Promise<void> {
    const store = useStore();
    void store.loadCity();
    void store.needMember();
    if (!Object.keys(store.formTypeMap).length) void store.loadFormTypeMap();
    await this.getOrderOneInfo();
    await this.sendLeft();
  }

  /** Sends photos that were taken without a network. */
  async sendLeft(): Promise<void> {
    if (!this.isFactory) this.showPhotos(await sendPhotos(this.orderId));
  }

  onShow(): void {
    if (this.needRefresh) this.onUpdate('修改了设计');
    else if (this.isFailed) void this.getOrderOneInfo();
    this.needRefresh = false;
  }

  /** Loads the order. Only the answer to the last request counts, and after a refusal the present one stays. */
  async getOrderOneInfo(): Promise<void> {
    const question = ++this.asked;
    this.isFailed = false;
    const id = this.orderId;
    const reply = await (this.isFactory
      ? askFactory<OrderRecord>('getone', { id, app: 'orders', fnn: 'getone' }, 'comHost')
      : askOrders<OrderRecord>('getone', { id }));
    if (question !== this.asked) return;
    const order = reply && isSuccess(reply.data) && reply.data.datas;
    this.isFailed = !order;
    if (isDecided(reply) && !order) phone.events.emit('update', { msg: '记录已不存在', id: this.orderId }); // the list still shows it
    if (!order) return;
    this.orderDetailInfo = order;
    this.imgs = order.extend_order_common?.house_imgarr ?? [];
  }

  get liveLines(): readonly OrderGoodsLine[] {
    return this.orderDetailInfo?.extend_order_goods?.filter(isLive) ?? [];
  }

  /** Loads the order again after a change, and tells the lists. */
  onUpdate(msg = '修改了订单'): void {
    phone.events.emit('update', { msg, id: this.orderId });
    void this.getOrderOneInfo();
  }

  private change(call: OrderCall, fields: Fields, done?: string): Promise<boolean> {
    return changeOrder(call, fields, { order: this.orderId, done });
  }

  // The order

  get mayForward(): boolean {
    const place = this.canEdit ? 'page' : 'closedPage';
    return this.layout === 'landscape' && isOffered(place, 'forward', this.orderDetailInfo?.order_state);
  }

  /** Clerks can't change the orders of others. */
  get mayChange(): boolean {
    return isOffered('page', 'edit', this.orderDetailInfo?.order_state) && this.isEntitled;
  }

  private get isEntitled(): boolean {
    return isEntitled('page', this.orderDetailInfo?.add_userid);
  }

  /** Whether there are marks for removing something. Not on the orders of others. */
  get mayRemove(): boolean {
    return (this.canEdit || this.layout === 'portrait') && this.isEntitled;
  }

  /** Lines and photos can't be removed once the order has gone on. */
  get mayRemoveParts(): boolean {
    return this.mayRemove && isOffered('line', 'delete', this.orderDetailInfo?.order_state);
  }

  async forward(frame: PageFrame): Promise<void> {
    // Also after a lost answer, since the order may have moved.
    if (this.mayForward && (await changeOrderState(this.orderDetailInfo!, frame)) !== null) this.onUpdate();
  }

  /** Cancels an order that is being worked on, and deletes any other. */
  remove(frame: PageFrame): void {
    const order = this.orderDetailInfo!;
    const { order_sn, order_state } = order;
    const isCancelled = isOffered('page', 'cancel', order_state);
    const question = isCancelled ? `是否要取消订单-${order_sn}` : `删除订单-${order_sn},删除后不可恢复`;
    frame.showAlert(question, TITLE, async (sure) => {
      frame.hideAlert();
      if (!sure) return;
      if (isCancelled) {
        const wish = { app: 'orders', fnn: 'upedit', erpapi: readData('erpHost'), staten: '000' };
        await moveOrder('upedit', order, wish, '取消成功');
      } else if (await deleteOrder(order, '删除成功')) {
        phone.events.emit('update', { msg: '删除订单刷新', id: this.orderId });
        return phone.pages.close(this.page);
      }
      this.onUpdate('取消订单刷新'); // also after a refusal or a lost answer
    });
  }

  preview(): void {
    phone.pages.open('pages/webKX/webKX', { url: this.orderDetailInfo?.vr_url ?? '', title: '预览' });
  }

  /** True when the lines are copied. */
  async copyEdit(ids: readonly string[], { isRepeat, request_id }: FormPress = {}): Promise<Outcome> {
    const lines = this.liveLines.filter(({ rec_id }) => ids.includes(rec_id));
    if (!isRepeat && !(await mayGoOn({ extend_order_goods: lines }))) return false;
    const outcome = await sendNew(askOrders('allcopy', { order_id: this.orderId, rec_id: ids.join(), request_id }));
    if (outcome) this.onUpdate(); // also without an answer, since they may have been copied
    return outcome;
  }

  // Its lines

  removeLine(line: OrderGoodsLine, frame: PageFrame): void {
    const { edit_time: base_time, goods_sn, rec_id } = line;
    frame.showAlert(`是否要删除该订单 ${goods_sn}`, TITLE, async (sure) => {
      frame.hideAlert();
      if (!sure) return;
      await this.change('delete_goods', { app: 'orders', fnn: 'delete_goods', id: rec_id, base_time }, '');
      this.onUpdate(); // also after a refusal or a lost answer
    });
  }

  onCreateSub(): void {
    this.needRefresh = true;
    startDesign({ orderid: this.orderId });
  }

  onOpenSub(line: OrderGoodsLine): void {
    this.needRefresh = true;
    startDesign({ orderid: line.order_id, plan_id: line.plan_id }, { product: line, mode: this.scene });
  }

  // Photos

  async onOpenFile(): Promise<void> {
    const [picked] = await phone.chooseImages(1);
    if (!picked) return;
    const smaller = await compressImage(picked);
    this.showPhotos(await sendPhoto(this.orderId, smaller.suc ? smaller.msg : picked, this.orderDetailInfo?.order_sn));
  }

  private showPhotos(reply: Awaited<Result<ReplyEnvelope>>): void {
    if (!Array.isArray(reply?.data.datas)) return;
    this.imgs = reply.data.datas as string[];
    toast('上传成功'); // they stand below the last window, out of sight
  }

  onRemove(url: string, frame: PageFrame): void {
    frame.showAlert('确定删除当前洞口照片吗？', TITLE, async (sure) => {
      frame.hideAlert();
      const wish = { app: 'orders', fnn: 'imgdelete', orderid: this.orderId, filename: url.split('/').at(-1) };
      if (sure && (await this.change('imgdelete', wish, '删除成功'))) await this.getOrderOneInfo();
    });
  }
}
