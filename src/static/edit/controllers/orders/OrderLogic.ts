import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Placing an order. */
export class OrderLogic extends DWLogic {
  /** Checks the plan and asks for what the order still needs. */
  placeOrder(): void {
    this.notBuilt('placeOrder');
  }

  displayView(visible: boolean): void {
    this.notBuilt('displayView');
  }

  /** @param split whether each frame becomes an order line */
  submitOrder(details: object, split = true): void {
    this.notBuilt('submitOrder');
  }

  switchState(state: string, message = ''): void {
    this.notBuilt('switchState');
  }

  settingSplitT(split: boolean): void {
    this.notBuilt('settingSplitT');
  }

  saveCustomer(customer: CustomerData): void {
    this.notBuilt('saveCustomer');
  }

  setDealerAddress(): void {
    this.notBuilt('setDealerAddress');
  }

  setCustomerAddress(): void {
    this.notBuilt('setCustomerAddress');
  }
}
