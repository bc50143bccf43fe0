import { assign } from '@edit/framework/records/assign';
import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** The customer of a plan or order. */
export class CustomerData extends record(BaseData, {
  customerID: text('customer_id'),
  label: text('true_name'),
  tel: text('mob_phone'),
  provinceID: text('province_id'),
  cityID: text('city_id'),
  areaID: text('area_id'),
  /** Names of province, city and district, with blanks between them. */
  areaInfo: text('area_info'),
  address: text('address'),
  /** The region for display, joined by "-". */
  areaLabel: text('areaLabel'),
  communityName: text('community_name'),
  communityID: text('community_id'),
  houseNumber: text('house_number'),
  elementNumber: text('element_number'),
  roomNumber: text('room_number'),
  projectAddress: text('project_address'),
  edit_time: text('edit_time'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'Customer');
  }

  /** Takes over values. A new name without an id no longer stands for the stored customer. */
  take(values: Partial<CustomerData>): void {
    if (values.label !== undefined && values.label !== this.label) this.id = this.customerID = '';
    if (values.communityName !== undefined && values.communityName !== this.communityName) this.communityID = '';
    assign(this, values);
  }
}
