import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** The type of orders that are no special ones. */
export const STANDARD_ORDER = '21';

/** A kind of order that the store accepts. */
export class OrderType extends record(BaseData, { label: text('label') }) {
  constructor(raw?: object | string | null, rootName = 'orderType') {
    super(raw, rootName);
  }
}
