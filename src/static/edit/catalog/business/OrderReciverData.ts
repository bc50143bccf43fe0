import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** Where an order is delivered to. */
export class OrderReciverData extends record(BaseData, {
  address: text('address'),
  /** Names of province, city and district, with blanks between them. */
  area: text('area'),
  street: text('street'),
  tel_phone: text('tel_phone'),
  communityName: text('community_name'),
}) {}
