import type { Figure } from './orders/records';
import { askPlatform, changePlatform } from './requests/askPlatform';
import type { Fields, ReplyEnvelope, Result } from './requests/plusHttp';
import { sendChange } from './requests/sendChange';
import { toast } from './tooler';

/** A design that the editor has saved. Times are in seconds. */
export interface PlanRecord {
  readonly id: string;
  readonly planname?: string;
  /** Of the folder that the plan is in, or its own. */
  readonly file_name?: string;
  readonly create_time?: Figure;
  readonly user_name?: string;
  readonly customername?: string;
  readonly customertel?: string;
  /** In the store's list of customers. */
  readonly customerID?: string;
  readonly project_address?: string;
  readonly community_name?: string;
  /** Names of province, city and district, parted by blanks, and their ids. */
  readonly area_info?: string;
  readonly province_id?: string;
  readonly city_id?: string;
  readonly area_id?: string;
  /** Number of the order that works by it. */
  readonly order_sn?: string;
  /** Of those that were placed with it, and work by copies of their own. */
  readonly copies_sn?: readonly string[];
  /** That one's `edit_time`. */
  readonly order_time?: Figure;
  readonly order_remark?: string;
  readonly plan_num?: Figure;
  /** In m². */
  readonly plan_acreage?: Figure;
  readonly price?: Figure;
  /** Address of its price sheet. */
  readonly pricejson_file?: string;
  /** Address of what was answered before it is ordered. */
  readonly order_file?: string;
  readonly plan_l?: Figure;
  readonly plan_h?: Figure;
  readonly plan_w?: Figure;
  readonly plan_img?: string;
  readonly brand_name?: string;
  readonly sys_name?: string;
  readonly pro_name?: string;
  readonly color_name?: string;
  readonly user_color?: string;
  readonly check_type?: Figure;
  readonly service_name?: string;
  readonly service_phone?: string;
  readonly clerk_id?: string;
  /** "1" when a clerk has made it. */
  readonly is_clerk?: string;
  /** The plans of the same project; only a single plan's answer has them. */
  readonly same_level_projects?: readonly PlanRecord[];
  readonly install?: string;
  readonly rec_remark?: string;
  readonly edit_name?: string;
  readonly edit_time?: Figure;
  /** "1": deleted. */
  readonly is_del?: string;
}

export const askPlans = <T = any>(call: 'list' | 'getone', fields: Fields): Result<ReplyEnvelope<T>> =>
  askPlatform<T>('userplan', call, fields);

export const changePlan = (
  call: 'delete' | 'updatePlans',
  fields: Fields & { readonly id: string },
  done?: string,
): Promise<boolean> => sendChange(`plan ${fields.id}`, () => changePlatform('userplan', call, fields), done);

/** Refuses to delete a plan that an order uses, and tells the user. */
export function refusesDeletion({ order_sn }: PlanRecord): boolean {
  if (order_sn) toast(`订单 ${order_sn} 正在使用该方案，不能删除`);
  return Boolean(order_sn);
}
