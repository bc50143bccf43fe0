import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CustomerListLoadDataCommand } from '@edit/server/business/CustomerListLoadDataCommand';

const CHOICE = [
  ...(['id', 'customerID', 'label', 'tel', 'provinceID', 'cityID', 'areaID', 'areaInfo', 'areaLabel'] as const),
  ...(['address', 'communityName', 'communityID', 'houseNumber', 'elementNumber', 'roomNumber'] as const),
  ...(['projectAddress', 'edit_time'] as const),
];

/** Callers that open the list to change the customer of the plan. */
const FOR_PLAN: readonly (string | null)[] = ['order', 'property', 'project'];

/** The customer of the plan. */
export class CustomerLogic extends DWLogic {
  private fromType: string | null = null;

  /** Leaves the plan without a customer. */
  clear(): void {
    const { data } = this.config.customer;
    if (data) for (const key of CHOICE) data[key] = '';
  }

  /**
   * @param fromType who asks: "project", "order", "property" or "orderManager"
   * @param name what was typed of one there
   */
  displayView(visible: boolean, fromType: string | null = null, name = ''): void {
    this.logics.design.displayView(this.views.customer, visible);
    if (!visible) return;
    this.fromType = fromType;
    this.views.customer?.seek(name);
    const { list, loaded } = this.config.customer;
    if (loaded) this.views.customer?.setData(list);
    else this.load();
  }

  load(): void {
    new CustomerListLoadDataCommand().execute();
  }

  /** Hands the customer that was chosen in the list to the panel that asked. */
  changeCustomer(customer: CustomerData): void {
    const { logics, views } = this;
    if (FOR_PLAN.includes(this.fromType)) {
      this.setCustomer(customer);
      for (const panel of [logics.order, logics.project]) panel.setCustomerAddress();
    } else if (this.fromType === 'orderManager') views.orderManager?.setCustomer(customer);
    this.showCustomer();
  }

  showCustomer(): void {
    const { order, orderToEdit, project } = this.views;
    for (const panel of [project, order, orderToEdit]) panel?.setCustomerData();
  }

  resetData(customer: CustomerData): void {
    this.setCustomer(customer);
  }

  setCustomer(customer: CustomerData): void {
    const { data } = this.config.customer;
    if (data && data !== customer) for (const key of CHOICE) data[key] = customer[key];
    if (!this.plan) return;
    this.plan.user = customer.label;
    this.plan.tel = customer.tel;
    this.logics.project.names.takeChoice();
  }
}
