import type { SearchFields } from '@phone/comm/orders/SearchForm';
import { PagedList } from '@phone/comm/PagedList';
import { askPlans, type PlanRecord } from '@phone/comm/plans';
import { takeRefresh } from '@phone/comm/refreshList';
import type { OpenPage } from '@phone/platform/Phone';
import { useStore } from '@phone/store';

/** The store's designs. */
export class PlansModel {
  readonly list = new PagedList<PlanRecord>({
    ask: (fields) => askPlans('list', { pageSize: 10, type: 'simple', ...fields }),
  });

  constructor(private readonly page: OpenPage) {}

  async onLoad(): Promise<void> {
    void this.list.reload();
    await useStore().loadClerks();
  }

  /** Loads the list again if a page above has changed the plans. */
  onShow(): void {
    if (takeRefresh(this.page)) void this.list.showAll();
  }

  onSearchOk(fields: SearchFields): void {
    void this.list.find({ ...fields });
  }
}
