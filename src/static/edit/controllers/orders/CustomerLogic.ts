import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

const CHOICE = [
  ...(['customerID', 'label', 'tel', 'provinceID', 'cityID', 'areaID', 'address', 'areaInfo', 'areaLabel'] as const),
  ...(['communityName', 'communityID', 'houseNumber', 'elementNumber', 'roomNumber', 'projectAddress'] as const),
];

/** The customer of the plan. */
export class CustomerLogic extends DWLogic {
  /** No customer is chosen any more. */
  clear(): void {
    const { data } = this.config.customer;
    if (data) for (const key of CHOICE) data[key] = '';
  }

  /** @param fromType the panel that asks: "project", "order" or "orderManager" */
  displayView(visible: boolean, fromType: string | null = null): void {
    this.notBuilt('displayView');
  }

  changeCustomer(customer: CustomerData): void {
    this.notBuilt('changeCustomer');
  }

  resetData(customer: CustomerData): void {
    this.notBuilt('resetData');
  }

  setCustomer(customer: CustomerData): void {
    this.notBuilt('setCustomer');
  }
}
