import type { CustomerData } from '@edit/catalog/business/CustomerData';
import type { DealerData } from '@edit/catalog/business/DealerData';
import type { Fields } from '@edit/server/http/request';
import { peopleNow } from '../people';
import { OrderCallCommand } from './OrderCallCommand';

/** The store that sells and serves, as orders name it. */
export const dealerFields = ({
  address,
  areaID,
  cityID,
  discount,
  provinceID,
  sellerName,
  sellerTel,
  storeID,
}: DealerData): Fields => ({
  store_id: storeID,
  service_name: sellerName,
  service_phone: sellerTel,
  province_id_s: provinceID,
  city_id_s: cityID,
  area_id_s: areaID,
  addr_info_s: address,
  discount,
});

/** The buyer, as orders name it; what is empty is left out. */
export const buyerFields = (customer: Partial<CustomerData>): Fields =>
  withoutEmpty({
    buyer_name: customer.label,
    buyer_phone: customer.tel,
    province_id: customer.provinceID,
    city_id: customer.cityID,
    area_id: customer.areaID,
    community_name: customer.communityName,
    addr_info: customer.projectAddress,
  });

export function withoutEmpty(fields: Fields): Fields {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value != null && value !== ''));
}

/** Tells the open order whom it is for, after its plan was saved. */
export class OrderUpdateCommand extends OrderCallCommand {
  private readonly people = peopleNow();

  override processExecute(): void {
    const { customer, dealer, order } = this.config;
    const buyer = buyerFields(customer.data!);
    const former = Object.keys(buyerFields(order.data?.people?.customer ?? {}));
    this.call('updateOrder', {
      orderid: order.orderID,
      base_time: order.data?.edit_time,
      ...dealerFields(dealer.data!),
      // With a new name, the other fields of the former buyer are emptied.
      ...(buyer.buyer_name !== undefined && Object.fromEntries(former.map((name) => [name, '']))),
      ...buyer,
      ...withoutEmpty({ order_remark: order.data?.remark }),
    });
  }

  override processResult(): void {
    const { data } = this.config.order;
    if (data && !this.isLeft) {
      data.people = this.people;
      data.customer = this.people.customer.label || data.customer; // an empty name isn't sent
    }
    this.commandEnd();
  }
}
