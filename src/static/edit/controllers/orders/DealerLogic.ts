import type { DealerData } from '@edit/catalog/business/DealerData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { assign } from '@edit/framework/records/assign';
import { RunMode } from '@edit/framework/session/RunMode';
import { areaLabel } from '@edit/server/business/areaLabel';
import { DealerListLoadDataCommand } from '@edit/server/business/DealerListLoadDataCommand';

/** What prices depend on. */
const TERMS = ['storeID', 'discount', 'storeTypeID'] as const;
const CHOICE = [
  ...(['storeID', 'storeNumber', 'storeName', 'sellerName', 'sellerTel', 'provinceID', 'cityID', 'areaID'] as const),
  ...(['areaInfo', 'address', 'areaLabel', 'showCCName'] as const),
];

/** Callers that open the list to change the store that sells the plan. */
const FOR_PLAN: readonly (string | null)[] = ['price', 'order', 'property', 'project'];
const PAGE = 10;

/** The chosen store. */
export class DealerLogic extends DWLogic {
  private fromType: string | null = null;

  /** No store is chosen any more. */
  clear(): void {
    const { dealer } = this.config;
    const { data } = dealer;
    dealer.undecided = true;
    if (!data) return;
    for (const key of CHOICE) data[key] = '';
    data.discount = data.magnification = '1';
    data.storeTypeID = '';
  }

  /**
   * For the platform: the session's own store sells, by its own terms, and plans without an order go to its address.
   */
  restoreAddress(): void {
    const { dealer, store } = this.config;
    if (!store.data || !dealer.data) return;
    const { storeID, discount, magnification, provinceID, cityID, areaID, areaInfo, address } = store.data;
    const place = { provinceID, cityID, areaID, areaInfo, areaLabel: areaLabel(areaInfo), address };
    assign(dealer.data, { storeID, discount, magnification, ...place });
  }

  /** @param fromType who asks: "project", "order", "property", "orderManager" or "price" */
  displayView(visible: boolean, fromType: string | null = null): void {
    const { dealer, runMode } = this.config;
    this.logics.design.displayView(this.views.dealer, visible);
    if (!visible) return;
    this.fromType = fromType;
    // On the platform there is only the user's own store.
    if (runMode !== RunMode.ERP) return this.views.dealer?.setData(dealer.list);
    this.load();
  }

  load(): void {
    assign(this.config.dealer, { current: 1, searkey: '' });
    new DealerListLoadDataCommand().execute();
  }

  goto(page: number): void {
    assign(this.config.dealer, { current: page, pageSize: PAGE });
    this.execute(new DealerListLoadDataCommand());
  }

  /** Hands the store that was chosen in the list to the panel that asked. */
  changeDealer(dealer: DealerData): void {
    const { logics, views } = this;
    if (FOR_PLAN.includes(this.fromType)) {
      this.setDealer(dealer);
      for (const panel of [logics.order, logics.project]) panel.setDealerAddress();
    } else if (this.fromType === 'orderManager') views.orderManager?.setDealer(dealer);
    if (this.fromType === 'price') logics.price.exportPrice();
    this.showDealer();
  }

  /** Updates the panels that name the store. */
  showDealer(): void {
    this.views.project?.setDealerData();
    this.views.order?.setDealerData();
  }

  /** Prices depend on the store. */
  setDealer(dealer: DealerData): void {
    const { plan } = this;
    const { dealer: held } = this.config;
    const { data } = held;
    held.undecided = false;
    const terms = (): string => TERMS.map((key) => data?.[key]).join();
    const before = terms();
    if (data && data !== dealer) for (const key of [...CHOICE, ...TERMS]) data[key] = dealer[key];
    if (!plan) return;
    if (plan.parts.length) {
      plan.priceOutdated ||= terms() !== before;
      if (plan.price) plan.price.modified = true;
      plan.needPrice = true;
    }
    this.logics.project.invalidateSave();
  }
}
