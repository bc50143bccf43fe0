import { ResourceData } from '@edit/catalog/materials/ResourceData';
import { flag, list, num, record, text } from '@edit/framework/records/record';
import { DateTextUtil } from '@edit/framework/utils/DateTextUtil';

/** What a server keeps about a plan, as lists of plans show it. */
export class PlanEntryData extends record(ResourceData, {
  label: text('planname'),
  image: text('plan_img'),
  planformImage: text('topview_img'),
  customerID: text('customerID'),
  /** 1 in a folder of plans, 2 alone. */
  planType: num('plan_type', 1),
  parentId: text('parent_id'),
  user: text('customername'),
  tel: text('customertel'),
  service_id: text('service_id'),
  service_store: text('service_store'),
  provinceID: text('province_id'),
  cityID: text('city_id'),
  areaID: text('area_id'),
  areaLabel: text('areaLabel'),
  areaInfo: text('area_info'),
  communityName: text('community_name'),
  communityID: text('community_id'),
  houseNumber: text('house_number'),
  elementNumber: text('element_number'),
  roomNumber: text('room_number'),
  project_address: text('project_address'),
  memo: text('memo'),
  brandAttachedId: text('sub_brand_id'),
  install: text('install'),
  installDate: text('installDate'),
  priceVisible: num('show_offer', 2),
  /** Of the editor that saved the plan last. */
  version: text('version', '0'),
  /** A validation state. */
  passValidate: num('check_type', 0),
  saveState: text('saveState'),
  orderID: text('order_id'),
  /** The plan's line in its order. */
  recID: text('rec_id'),
  order_sn: text('order_sn'),
  proID: text('proID'),
  /** The clerk who has made it. */
  clerkID: text('clerk_id'),
  user_name: text('user_name'),
  create_time: text('create_time'),
  edit_name: text('edit_name'),
  /** In seconds. A save says by it which state of the stored plan it goes on from. */
  edit_time: text('edit_time'),
  /** The published 3D model. */
  yun3d_id: text('yun3d_id'),
  sourcetype: text('sourcetype', '3'),
  plan_l: num('plan_l', 2000),
  plan_h: num('plan_h', 2000),
  plan_w: num('plan_w', 0),
  plan_acreage: num('plan_acreage', 0),
  plan_num: num('plan_num', 1),
  freight_name: text('freight_name'),
  // Documents that the servers keep for the plan.
  orderOptionURL: text('order_file'),
  budgetURL: text('bomjson_file'),
  priceURL: text('pricejson_file'),
  packageURL: text('package_file'),
  priceForStoreURL: text('pricejson_store_file'),
  /** Photos of the hole in the wall: addresses, or pictures as data addresses that no server has yet. */
  holeList: list<string>('holeList'),
  // The hole in the wall, in mm and m².
  holeWidth: num('holeWidth', 2000),
  holeHeight: num('holeHeight', 2000),
  holeThickness: num('holeThickness', 0),
  holeAcreage: num('holeAcreage', 0),
  holeAccurateAcreage: num('holeAccurateAcreage', 0),
  sillWidth: num('sillWidth', 0),
  sillHeight: num('sillHeight', 0),
  autosillWidth: flag('autosillWidth'),
  orderRemark: text('order_remark'),
  /** The orders that work by copies of the plan. */
  copiesSN: list<string>('copies_sn'),
  recRemark: text('rec_remark'),
  /** Who did what to the plan, see `OperationUtil`. */
  operation: text('operation'),
  maxX: num('maxX', 2000),
  minX: num('minX', 2000),
  isSettedMain: flag('isSettedMain'),
}) {
  get folderName(): string {
    return (this.getProperty('file_name') as string) || this.label;
  }

  set folderName(value: string) {
    this.setProperty('file_name', value);
  }

  get plan_lh(): string {
    return `${this.plan_l}x${this.plan_h}`;
  }

  get createTime(): string {
    return this.getTimeStr(this.create_time);
  }

  get editTime(): string {
    return this.getTimeStr(this.edit_time);
  }

  /** @param seconds since 1970 */
  getTimeStr(seconds: number | string): string {
    const time = new Date(Number(seconds) * 1000);
    const day = `${time.getFullYear()}-${time.getMonth() + 1}-${time.getDate()}`;
    return `${day} ${DateTextUtil.format(time, 'HH:MI')}`;
  }
}
