import { useStore } from '@phone/store';
import type { StateTab } from '../appConfig';
import { PagedList, type ListWishes } from '../PagedList';
import type { Fields, ReplyEnvelope, Result } from '../requests/plusHttp';
import { shouldToLimitOrderList } from '../tooler';
import type { OrderCounts, OrderRecord } from './records';
import { StateCounts } from './StateCounts';

/** What a list on its side shows, and the word by which its details know where they come from. */
export type ListType = '门店订单' | '工厂订单' | 'orderWant';

interface Wishes extends Pick<ListWishes<OrderRecord>, 'ask' | 'countKey' | 'tabFields'> {
  readonly listType: ListType;
  /** None shows all orders. */
  readonly tabs: readonly StateTab[];
  readonly tab: string | number;
  /** Where a search looks. */
  readonly searchTab: string | number;
  readonly askCounts?: (ownOnly: Fields) => Result<ReplyEnvelope<OrderCounts>>;
  /** How many orders a tab holds, where that isn't the count of its own name. */
  readonly countOf?: (counts: StateCounts, tab: string | number) => number;
}

/** Orders of a screen on its side: tabs, rows, and a search that looks through all of them. */
export class SideOrders {
  readonly list: PagedList<OrderRecord>;
  readonly counts: StateCounts;

  constructor(readonly wishes: Wishes) {
    const { askCounts, ...others } = wishes;
    this.list = new PagedList<OrderRecord>({ ...others, omitsEmpty: true, isSilent: true });
    this.counts = new StateCounts(async () => {
      const store = useStore();
      await store.needMember(); // the rows need it as well, for the rights
      if (!askCounts) return null;
      const clerk_id = shouldToLimitOrderList(store.currentUser);
      return askCounts(clerk_id ? { clerk_id } : {});
    });
  }

  /** Loads a tab, also the open one, and ends the search. */
  async select(tab = this.list.tab): Promise<void> {
    void this.counts.load();
    await this.list.changeTab(tab);
  }

  /** Loads a changed order again, in its place. */
  refresh(id?: string): void {
    void this.counts.load();
    void this.list.refresh(id);
  }

  /** @param fields empty for all orders */
  search(fields: Fields): void {
    void this.counts.load();
    void this.list.find(fields);
  }

  get numMap(): Record<string, number> {
    const { countOf = (counts, tab) => counts.of(tab), tabs } = this.wishes;
    return Object.fromEntries(tabs.map(({ value }) => [value, countOf(this.counts, value)]));
  }
}
