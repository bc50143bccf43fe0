import { appConfig } from '@phone/comm/appConfig';
import { startDesign } from '@phone/comm/designWeb';
import { PagedList } from '@phone/comm/PagedList';
import type { PlanRecord } from '@phone/comm/plans';
import { httpPost } from '@phone/comm/requests/plusHttp';
import { useStore } from '@phone/store';

const FORM = { 'Content-Type': 'application/x-www-form-urlencoded' };

/** The store's designs on a screen on its side. They come by way of the account server. */
export class SidePlans {
  readonly list = new PagedList<PlanRecord>({
    ask: (fields) =>
      httpPost(`${appConfig.loginHost}yunapi/mapi/index`, { ...fields, setapp: 'userplan', setfnn: 'list' }, FORM),
    omitsEmpty: true,
    isSilent: true,
  });
  /** The editor has been open and may have changed a plan. */
  private isStale = false;

  onLoad(): void {
    void useStore().loadFormTypeMap();
    void useStore().needMember();
    void this.list.reload();
  }

  onShow(): void {
    if (!this.isStale) return;
    this.isStale = false;
    void this.list.find({});
  }

  design({ id }: PlanRecord): void {
    this.isStale = true;
    startDesign({ plan_id: id });
  }
}
