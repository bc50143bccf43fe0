import { askFactory } from '@phone/comm/orders/askOrders';
import { confirmOrder } from '@phone/comm/orders/orderChanges';
import type { FactoryOrder } from '@phone/comm/orders/records';
import { type SearchFields, toOrderSearch } from '@phone/comm/orders/SearchForm';
import { StateCounts } from '@phone/comm/orders/StateCounts';
import { PagedList } from '@phone/comm/PagedList';
import type { Fields } from '@phone/comm/requests/plusHttp';
import { phone } from '@phone/platform/Phone';

/** "order_20" asks for a state, "storeConfirm_1" for the store's word. */
const fieldsOfTab = (tab: string | number): Fields => {
  const [what, value] = String(tab).split('_');
  return what === 'storeConfirm' ? { storeConfirm_order: value } : { order_state: value ?? what };
};

/** Keys of the counts whose name differs from the tab. The first tab shows none. */
const COUNT_KEYS: Readonly<Record<string, string>> = { all: '', storeConfirm_1: 'storeConfirm_order' };

/** The orders that the factory works on, some of which wait for the store's word. */
export class OrderFactoryModel {
  readonly list = new PagedList<FactoryOrder>({
    tab: 'all',
    tabFields: fieldsOfTab,
    ask: (fields) => askFactory('list', fields),
  });
  readonly counts = new StateCounts(() => askFactory('getnum', { erpservice: '1' }));
  /** The order that is being confirmed, as the user has seen it. */
  confirming: FactoryOrder | null = null;

  onLoad(): void {
    void this.list.reload();
    void this.counts.load();
  }

  countOf(tab: string | number): number {
    return this.counts.of(COUNT_KEYS[tab] ?? String(tab).split('_').at(-1)!);
  }

  changeTab(tab: string | number): void {
    void this.list.changeTab(tab);
    void this.counts.load();
  }

  renew(): Promise<void> {
    void this.counts.load();
    return this.list.renew();
  }

  search(fields: SearchFields): void {
    void this.list.find(toOrderSearch(fields, false));
  }

  open({ order_id }: FactoryOrder): void {
    phone.pages.open('pages/orderDetailKX/baseDetailKX', { id: order_id, type: 'order_factory' });
  }

  askConfirm(order: FactoryOrder): void {
    this.confirming = order;
  }

  /** Confirms the order. True when the server has accepted it. */
  async confirm(storeConfirm_comment: string): Promise<boolean> {
    const order = this.confirming!;
    const isDone = await confirmOrder(order, storeConfirm_comment);
    void this.counts.load();
    // After a refusal the dialog shows what has changed, to be confirmed in turn.
    void this.list.refresh().then(() => {
      this.confirming = this.list.rows.find(({ order_id }) => order_id === order.order_id) ?? order;
    });
    return isDone;
  }

  /** Loads a changed order again, in its place. */
  refresh(id?: string): void {
    void this.list.refresh(id);
    void this.counts.load();
  }
}
