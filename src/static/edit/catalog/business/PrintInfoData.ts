import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** A form that plans and orders are printed with. */
export class PrintInfoData extends record(BaseData, {
  /** Names the form on the store's print service. */
  tpl_code: text('tpl_code'),
  tpl_name: text('tpl_name'),
  tpl_logo: text('tpl_logo'),
  /** Report file; when there is one, the report server prints the form. */
  rpx_url: text('rpx_url'),
  /** Where the report server gets its data. */
  service_url: text('service_url'),
  /** Base address of the store's print service. */
  domin: text('domain'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'printInfo');
  }
}
