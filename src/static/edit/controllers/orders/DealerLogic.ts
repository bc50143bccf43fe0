import type { DealerData } from '@edit/catalog/business/DealerData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

const CHOICE = [
  ...(['storeID', 'storeNumber', 'storeName', 'sellerName', 'sellerTel', 'provinceID', 'cityID', 'areaID'] as const),
  ...(['areaInfo', 'address', 'areaLabel', 'showCCName'] as const),
];

/** The chosen store. */
export class DealerLogic extends DWLogic {
  /** The panels that name the store show the new one. */
  changeDealer(_dealer: DealerData): void {
    this.views.project?.setDealerData();
    this.views.order?.setDealerData();
  }

  /** No store is chosen any more. */
  clear(): void {
    const { data } = this.config.dealer;
    if (!data) return;
    for (const key of CHOICE) data[key] = '';
    data.discount = data.magnification = '1';
  }

  /** @param fromType the panel that asks: "project", "order", "orderManager" or "price" */
  displayView(visible: boolean, fromType: string | null = null): void {
    this.notBuilt('displayView');
  }

  setDealer(dealer: DealerData): void {
    this.notBuilt('setDealer');
  }
}
