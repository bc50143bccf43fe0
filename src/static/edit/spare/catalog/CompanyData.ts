/*
 * Reads a store's fields under company names, so that `store_name` becomes `label`, in a record
 * with the root name `company`.
 */
import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** A store's account, seen as a company. */
export class CompanyData extends record(BaseData, {
  id: text('store_id'),
  serverIP: text('server_ip'),
  label: text('store_name'),
  image: text('store_label'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'company');
  }
}
