import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { CustomerData } from '../business/CustomerData';

/** The customers and the one of the open plan. */
export class HolderCustomerData {
  data: CustomerData | null = new CustomerData();
  list: CustomerData[] = [];
  /** By customer id. */
  listMap = new KeyedCollection<CustomerData>();
  loaded = false;
}
