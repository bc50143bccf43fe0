import { CustomerData } from '@edit/catalog/business/CustomerData';
import { DealerData } from '@edit/catalog/business/DealerData';
import { OrderData, type OrderPeople } from '@edit/catalog/business/OrderData';
import type { OrderReciverData } from '@edit/catalog/business/OrderReciverData';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { areaLabel } from '@edit/server/business/areaLabel';
import { isSomebodyElse } from '@shared/people/isSomebodyElse';

// The customer and the dealer come with a plan or with its order, and are then the editor's current choice.

/** Fields of the customer by their keys in the record of a plan. */
const CUSTOMER = {
  id: 'customerID',
  customerID: 'customerID',
  label: 'customername',
  tel: 'customertel',
  provinceID: 'province_id',
  cityID: 'city_id',
  areaID: 'area_id',
  areaInfo: 'area_info',
  communityID: 'community_id',
  communityName: 'community_name',
  houseNumber: 'house_number',
  elementNumber: 'element_number',
  roomNumber: 'room_number',
  projectAddress: 'project_address',
} satisfies Partial<Record<keyof CustomerData, string>>;

/** As the record of a plan has them. */
export function customerOf(record: JsonMap): Partial<CustomerData> {
  return Object.fromEntries(Object.entries(CUSTOMER).map(([name, key]) => [name, String(record[key] ?? '')]));
}

/** The present customer and dealer, for the record of a plan that no server has written. */
export function recordOfPeople(): JsonMap {
  const { customer, dealer } = DWConfig.instance;
  const buyer = Object.entries(CUSTOMER).map(([name, key]) => [key, customer.data?.[name as keyof typeof CUSTOMER]]);
  const { address, areaID, areaInfo, cityID, provinceID, sellerName, sellerTel, storeID } = dealer.data ?? {};
  return {
    ...Object.fromEntries(buyer),
    service_id: storeID,
    service_name: sellerName,
    service_phone: sellerTel,
    reciver_province_id_s: provinceID,
    reciver_city_id_s: cityID,
    reciver_area_id_s: areaID,
    reciver_info_s: { street: address, area: areaInfo },
  };
}

export function takeCustomer(values: Partial<CustomerData>): void {
  const { customer } = DWConfig.instance;
  (customer.data ??= new CustomerData()).take(values);
}

/** As `takeCustomer`, from a record that may lack fields: those of another customer are emptied. */
export function takeBuyer(values: Partial<CustomerData>): void {
  const isSame = DWConfig.instance.customer.data?.label === values.label;
  takeCustomer({ ...(!isSame && { ...customerOf({}), areaLabel: '' }), ...values });
}

/** Sets the dealer and shows it in open panels. The price stays, since the plan comes with it. */
export function takeDealer(values: Partial<DealerData>): void {
  const { dealer } = DWConfig.instance;
  assign((dealer.data ??= new DealerData()), values);
  dealer.undecided = false;
  ReferLogics.instance.dealer.showDealer();
}

const BUYER = [...(Object.keys(CUSTOMER) as (keyof typeof CUSTOMER)[]), 'areaLabel'] as const;
const SELLER = [
  ...(['storeID', 'storeNumber', 'storeName', 'storeTypeID', 'discount', 'sellerName', 'sellerTel'] as const),
  ...(['provinceID', 'cityID', 'areaID', 'areaInfo', 'areaLabel', 'address'] as const),
];

/** Whom the open order is for and who sells it, as it is typed now. */
export function peopleNow(): OrderPeople {
  const { customer, dealer } = DWConfig.instance;
  return {
    customer: pick(customer.data ?? new CustomerData(), ...BUYER),
    dealer: pick(dealer.data ?? new DealerData(), ...SELLER),
  };
}

/**
 * Remembers whom the server has a plan for that belongs to no order, when it was opened or stored.
 * @param stored as the server has them
 */
export function keepPeople(stored: OrderPeople | null = peopleNow()): void {
  const { order } = DWConfig.instance;
  if (order.placable) (order.data ??= new OrderData()).people = stored;
}

export type Buyer = Partial<Pick<CustomerData, 'communityName' | 'label' | 'projectAddress' | 'tel'>>;

/** Whether the server has the open plan for somebody else. */
export function isForAnother({ label, tel }: Buyer): boolean {
  const { label: first, tel: firstTel } = DWConfig.instance.order.data?.people?.customer ?? {};
  return Boolean(first) && isSomebodyElse([first, firstTel], [label, tel]);
}

/** What has been changed of `peopleNow` since the server got it. */
export function unsavedPeople(): OrderPeople {
  const known = DWConfig.instance.order.data?.people;
  const now = peopleNow();
  return { customer: changes(now.customer, known?.customer), dealer: changes(now.dealer, known?.dealer) };
}

const changes = <T extends object>(now: T, known: T = now): Partial<T> =>
  Object.fromEntries(Object.entries(now).filter(([key, value]) => value !== known[key as keyof T])) as Partial<T>;

export function takePeople({ customer, dealer }: OrderPeople): void {
  takeCustomer(customer);
  takeDealer(dealer);
}

/** Where a delivery goes, as both keep it. */
export const areaOf = ({ area }: OrderReciverData) => ({ areaInfo: area, areaLabel: areaLabel(area) });
