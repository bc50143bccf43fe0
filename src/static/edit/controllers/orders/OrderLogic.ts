import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { CustomerSaveCommand } from '@edit/workflow/orders/CustomerSaveCommand';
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

  /** Stores the customer; lists load it anew. */
  saveCustomer(customer: CustomerData): void {
    this.execute(new CustomerSaveCommand(customer));
  }

  setDealerAddress(): void {
    this.notBuilt('setDealerAddress');
  }

  setCustomerAddress(): void {
    this.notBuilt('setCustomerAddress');
  }
}
