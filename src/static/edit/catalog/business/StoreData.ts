import { CraftCompany } from '@edit/codes/CraftCompany';
import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** A host with or without a port, and nothing else: requests to it carry the session key. */
const HOST = /^[a-z0-9]([a-z0-9.-]*[a-z0-9])?(:\d{1,5})?$/i;

/** The store that the editor runs for. */
export class StoreData extends record(BaseData, {
  storeID: text('store_id'),
  name: text('store_name'),
  label: text('store_name'),
  number: text('number'),
  sellerName: text('seller_name'),
  sellerTel: text('store_phone'),
  provinceID: text('province_id'),
  cityID: text('city_id'),
  areaID: text('area_id'),
  grade_id: text('grade_id'),
  address: text('store_address'),
  /** Names of province, city and district, with blanks between them. */
  areaInfo: text('area_info'),
  memberID: text('member_id'),
  /** The distribution channel. */
  channelID: text('distribution_id'),
  channelName: text('distribution_name'),
  /** The parent company, which plans are saved for. */
  companyID: text('parent_id'),
  companyName: text('parent_name'),
  craftCompany: text('craft_company', CraftCompany.MAIN_CNC),
  /** Host and port of the store's ERP server. */
  serverIP: text('server_ip'),
  discount: text('discount', '1'),
  magnification: text('store_discount', '1'),
  image: text('store_label'),
  /** "2": orders are split by frame. */
  autoSplit: text('autoSplit', '2'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'company');
  }

  /**
   * Base address of the store's ERP server; none when the record doesn't name a plain host.
   * @param cvnHost base address of the platform, whose scheme it shares
   */
  erpHost(cvnHost: string): string | null {
    const { serverIP } = this;
    return HOST.test(serverIP) ? `${cvnHost.includes('https') ? 'https' : 'http'}://${serverIP}/` : null;
  }
}
