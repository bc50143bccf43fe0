import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** A kind of order that the store accepts. */
export class OrderType extends record(BaseData, { label: text('label') }) {
  constructor(raw?: object | string | null, rootName = 'orderType') {
    super(raw, rootName);
  }
}
