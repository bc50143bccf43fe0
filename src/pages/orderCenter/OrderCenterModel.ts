import { askOrders } from '@phone/comm/orders/askOrders';
import { type EditFields, toOrderFields } from '@phone/comm/orders/EditForm';
import { changeOrder, deleteOrder, moveOrder } from '@phone/comm/orders/orderChanges';
import { buyerLine, limitWarning, mayGoOn } from '@phone/comm/orders/orderHelper';
import { isAdvancing, mayChange } from '@phone/comm/orders/orderRights';
import { getStateLabel, getStepLabel, nextState, previousState } from '@phone/comm/orders/orderStates';
import type { OrderRecord } from '@phone/comm/orders/records';
import { type SearchFields, toOrderSearch } from '@phone/comm/orders/SearchForm';
import { StateCounts } from '@phone/comm/orders/StateCounts';
import { PagedList } from '@phone/comm/PagedList';
import { takeRefresh } from '@phone/comm/refreshList';
import { type Fields, isSuccess } from '@phone/comm/requests/plusHttp';
import { toast } from '@phone/comm/tooler';
import type { Confirm } from '@phone/components/frames/confirm';
import { type OpenPage, phone } from '@phone/platform/Phone';
import { useStore } from '@phone/store';

/** The store's orders by their state, which move on from here. */
export class OrderCenterModel {
  readonly list = new PagedList<OrderRecord>({
    tab: 'all',
    ask: (fields) => askOrders('list', { ...fields, client_type: '3dsysapp' }),
  });
  readonly counts = new StateCounts(() => askOrders('getnum', { is_pre_order: 1 }), true);
  /** The order that is to go back, with the reason. */
  back: { order: OrderRecord; title: string; reject_message: string } | null = null;
  editRecord: OrderRecord | null = null;

  constructor(private readonly page: OpenPage) {}

  async onLoad(): Promise<void> {
    this.showNew();
    await useStore().loadClerks();
  }

  /** Loads the list again if a page above has changed the orders. */
  onShow(): void {
    if (takeRefresh(this.page)) void this.list.showAll();
  }

  /** The count of a tab. Intentions are counted apart, and added to new orders once both counts are there. */
  countOf(tab: string | number): number {
    if (tab !== 1) return this.counts.of(tab);
    const { 1: own, is_pre_order: intentions } = this.counts.values;
    return own == null || intentions == null ? 0 : this.counts.sum(1, 'is_pre_order');
  }

  changeTab(tab: string | number): void {
    void this.list.changeTab(tab);
    void this.counts.load();
  }

  search(fields: SearchFields): void {
    void this.list.find(toOrderSearch(fields));
  }

  /** Loads the list from the top and without a search, which might not find the new order. */
  showNew(): void {
    void this.list.find({});
    void this.counts.load();
  }

  /** Loads new orders. */
  renew(): Promise<void> {
    void this.counts.load();
    return this.list.renew();
  }

  /** Loads a changed order again, in its place. */
  refresh(id?: string): void {
    void this.list.refresh(id);
    void this.counts.load();
  }

  open({ order_id }: OrderRecord): void {
    phone.pages.open('pages/orderDetailKX/baseDetailKX', { id: order_id, type: 'order_center' });
  }

  forward(order: OrderRecord, confirm: Confirm): void {
    if (!mayChange('list', 'forward', order)) return;
    const step = getStepLabel(order, 'forward');
    if (Number(order.order_state) > 1 && !isAdvancing())
      return confirm.show(`请到PC端打开方案数据验证后,再${step}`, undefined, false);
    confirm.show(`${limitWarning(order)}订单 ${order.order_sn} 操作 ${step}?${buyerLine(order)}`, async () => {
      if (await mayGoOn(order)) await this.move('upedit', order, { staten: nextState(order) });
    });
  }

  /**
   * Moves an order to another state. If the server refuses that, the order may have moved before, by a call whose
   * answer was lost: so its row is loaded again.
   */
  private async move(call: 'upedit' | 'backedit', order: OrderRecord, fields: Fields): Promise<boolean> {
    const { order_id } = order;
    const isDone = await moveOrder(call, order, fields, '修改成功');
    if (isDone) this.refresh(order_id);
    else {
      const reply = await askOrders<OrderRecord>('getone', { id: order_id });
      const row = reply && isSuccess(reply.data) && reply.data.datas;
      if (row) this.list.replace((old) => old.order_id === order_id, row);
      if (row && String(row.order_state) !== String(order.order_state)) {
        toast(`订单 ${row.order_sn} 已是“${getStateLabel(row.order_state)}”`); // else the next step is taken for this one
        void this.counts.load();
      }
    }
    return isDone;
  }

  askBack(order: OrderRecord): void {
    if (!mayChange('list', 'back', order)) return;
    const title = `确认订单 ${order.order_sn} 操作 ${getStepLabel(order, 'back')}?`;
    this.back = { order, title, reject_message: '' };
  }

  /** An intention that goes back needs a reason. */
  get needsMessage(): boolean {
    return this.back?.order.order_state === '2';
  }

  /** True when the order has gone back. */
  async sendBack(): Promise<boolean> {
    if (!this.back) return true;
    const { order, reject_message } = this.back;
    if (this.needsMessage && !reject_message.trim()) {
      toast('请输入驳回留言');
      return false;
    }
    return this.move('backedit', order, { staten: previousState(order), reject_message });
  }

  remove(order: OrderRecord, confirm: Confirm): void {
    if (!mayChange('list', 'delete', order)) return;
    confirm.show(`确定删除订单 ${order.order_sn} ?${buyerLine(order)}`, async () => {
      await deleteOrder(order);
      this.refresh(order.order_id); // also after a lost answer, as it may be gone
    });
  }

  /** True when the changes are accepted. */
  async save(fields: EditFields): Promise<boolean> {
    const { order_id } = this.editRecord!;
    const wish = { ...toOrderFields(order_id, fields), type: 'order' };
    const isDone = await changeOrder('updatePreOrder', wish, { done: '修改成功', order: order_id });
    if (isDone) this.refresh(order_id);
    return isDone;
  }
}
