import { reactive } from 'vue';
import { askOrders } from '@phone/comm/orders/askOrders';
import type { OrderRecord } from '@phone/comm/orders/records';
import { type SearchFields, toOrderSearch } from '@phone/comm/orders/SearchForm';
import { StateCounts } from '@phone/comm/orders/StateCounts';
import { countWant } from '@phone/comm/orders/wantCounts';
import { PagedList } from '@phone/comm/PagedList';
import { takeRefresh } from '@phone/comm/refreshList';
import type { Fields, ReplyEnvelope, Result } from '@phone/comm/requests/plusHttp';
import type { OpenPage } from '@phone/platform/Phone';
import { useStore } from '@phone/store';

/** What customers want, before it is submitted and after. */
export class OrderWantModel {
  private readonly store = useStore();
  readonly list = new PagedList<OrderRecord>({ tab: 'is_pre_order', ask: (fields) => this.ask(fields) });
  /** Reactive by itself, since the list's requests write to it. */
  readonly counts = reactive(new StateCounts(() => askOrders('getnum', this.ownOnly()))) as StateCounts;

  constructor(private readonly page: OpenPage) {}

  /** Restricts a clerk's counts to their own orders. The request takes their id as `is_clerk`. */
  private ownOnly(): Fields {
    const { clerk_id, is_clerk } = this.store.currentStore;
    return { is_pre_order: 1, ...(String(is_clerk) !== '1' && { is_clerk: clerk_id }) };
  }

  /** Loads the counts with each page. */
  private async ask(fields: Fields): Result<ReplyEnvelope> {
    const reply = await askOrders('list', fields);
    void this.counts.load();
    return reply;
  }

  async onLoad(): Promise<void> {
    await this.store.needMember();
    void this.list.reload();
    await this.store.loadClerks();
  }

  /** Loads the list again if a page above has changed the orders. */
  onShow(): void {
    if (takeRefresh(this.page)) this.refresh();
  }

  refresh(): void {
    void this.list.showAll();
  }

  countOf(tab: string | number): number {
    return countWant(this.counts, tab);
  }

  search(fields: SearchFields): void {
    void this.list.find(toOrderSearch(fields));
  }
}
