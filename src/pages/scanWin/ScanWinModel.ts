import { PagedList } from '@phone/comm/PagedList';
import { askPlatform } from '@phone/comm/requests/askPlatform';
import { isSuccess } from '@phone/comm/requests/plusHttp';

/** A window on display, with the store that serves it. */
export interface SampleWindowRecord {
  readonly id: string;
  readonly guid: string;
  readonly site: string;
  readonly plan_id: string;
  readonly plan_name: string;
  readonly brand_id: string;
  readonly brand_name: string;
  readonly sys_id: string;
  readonly sys_name: string;
  readonly pro_id: string;
  readonly pro_name: string;
  readonly service_store: string;
  readonly service_name: string;
  readonly service_phone: string;
  readonly reciver_info_s: string;
}

/** A customer who wants one like it. */
export interface WindowApplicationRecord {
  readonly id: string;
  readonly guid: string;
  readonly distribution_id: string;
  readonly distribution_name: string;
  readonly store_id: string;
  readonly store_name: string;
  readonly name: string;
  readonly user_phone: string;
  readonly service_store: string;
  readonly service_name: string;
  readonly service_phone: string;
  readonly status: string | number;
}

export const TABS = [
  { label: '样窗信息', value: 'win' },
  { label: '意向顾客', value: 'user' },
];

/** The store's sample windows, and who has applied through them. A list is asked for when its tab is pressed. */
export class ScanWinModel {
  tab = 'win';
  windows: readonly SampleWindowRecord[] = [];
  readonly applications = new PagedList<WindowApplicationRecord>({
    ask: (fields) => askPlatform('yc', 'getDesignList', { ...fields, pageSize: 10 }),
    countKey: 'total',
    isSilent: true,
    keyOf: ({ id, user_phone }) => `${id} ${user_phone}`,
  });
  private isAsking = false;

  /** Opens a tab, and loads its list unless it is there. */
  async changeTabs(tab = this.tab): Promise<void> {
    this.tab = tab;
    if (tab === 'user') {
      if (this.applications.isEmpty) await this.applications.reload();
      else if (!this.applications.rows.length) await this.applications.next();
    } else if (!this.windows.length && !this.isAsking) {
      this.isAsking = true;
      const reply = await askPlatform<SampleWindowRecord[]>('yc', 'getList');
      this.isAsking = false;
      if (reply && isSuccess(reply.data)) this.windows = reply.data.datas ?? [];
    }
  }
}
