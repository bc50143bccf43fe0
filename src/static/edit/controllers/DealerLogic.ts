import type { DealerData } from '@edit/catalog/business/DealerData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The chosen store. */
export class DealerLogic extends DWLogic {
  /** The panels that name the store show the new one. */
  changeDealer(_dealer: DealerData): void {
    this.views.project?.setDealerData();
    this.views.order?.setDealerData();
  }
}
