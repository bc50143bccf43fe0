import { CustomerData } from '@edit/catalog/business/CustomerData';
import { DealerData } from '@edit/catalog/business/DealerData';
import type { OrderReciverData } from '@edit/catalog/business/OrderReciverData';
import { assign } from '@edit/framework/records/assign';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { areaLabel } from '@edit/server/business/areaLabel';

// Whom a plan is for comes with the plan or with its order, and then is the editor's current choice.

export function takeCustomer(values: Partial<CustomerData>): void {
  const { customer } = DWConfig.instance;
  (customer.data ??= new CustomerData()).take(values);
}

/** Panels that are open show the new dealer. The plan that comes with it has its price already. */
export function takeDealer(values: Partial<DealerData>): void {
  const { dealer } = DWConfig.instance;
  assign((dealer.data ??= new DealerData()), values);
  dealer.undecided = false;
  ReferLogics.instance.dealer.showDealer();
}

/** Where a delivery goes, as both keep it. */
export const areaOf = ({ area }: OrderReciverData) => ({ areaInfo: area, areaLabel: areaLabel(area) });
