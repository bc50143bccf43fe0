import type { OrderData } from '@edit/catalog/business/OrderData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The list of orders, and binding a plan to one. */
export class OrderManagerLogic extends DWLogic {
  /** @param state "manager" or "bind" */
  displayView(visible: boolean, state = 'manager', fromGuild = false): void {
    this.notBuilt('displayView');
  }

  close(): void {
    this.notBuilt('close');
  }

  updateOrderList(): void {
    this.notBuilt('updateOrderList');
  }

  goto(page: number): void {
    this.notBuilt('goto');
  }

  enableList(enabled: boolean): void {
    this.notBuilt('enableList');
  }

  /** Makes the plan a line of an order. */
  bindToOrder(order: OrderData): void {
    this.notBuilt('bindToOrder');
  }

  switchState(state: string, message = ''): void {
    this.notBuilt('switchState');
  }

  /** Takes the order's store as the chosen one. */
  setCurrentDealer(storeID: string): boolean {
    return this.notBuilt('setCurrentDealer', false);
  }
}
