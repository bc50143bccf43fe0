import { pick } from '@edit/framework/records/pick';
import type { PlanRecord } from '../plans';
import {
  addressOf,
  figuresOfProject,
  isLive,
  type InfoRow,
  madeBy,
  orderOf,
  personRow,
  placeRow,
  priceOfAll,
  type RecordKind,
} from './cardInfo';
import type { FactoryOrder, Figure, OrderGoodsLine, OrderRecord } from './records';

/** One plan of a group, or one line of an order. */
export type Entry = PlanRecord | OrderGoodsLine;

/** A plan or an order in one shape. */
export interface DetailInfo {
  readonly id: string;
  readonly planname: string;
  /** What a project amounts to. */
  readonly figures?: string;
  readonly customername: string;
  readonly customertel: string;
  readonly project_address: string;
  readonly order_remark: string;
  readonly rows: readonly InfoRow[];
  readonly entries: readonly Entry[];
  readonly store_id?: string;
  readonly vr_url?: string;
}

export function infoOfPlan(plan: PlanRecord): DetailInfo {
  const { id, planname = '', customername = '', customertel = '', project_address = '', order_remark = '' } = plan;
  const known = { customername, customertel, project_address, order_remark };
  const group = plan.same_level_projects;
  return {
    id,
    planname: (group?.length && plan.file_name) || planname,
    ...known,
    figures: figuresOfProject(plan),
    entries: group?.length ? group : [plan],
    rows: [
      ...customerRows(known, placeRow(plan)),
      ['所属订单', orderOf(plan)],
      madeBy('创建人', plan.user_name, plan.create_time),
    ],
  };
}

export function infoOfOrder(order: OrderRecord & FactoryOrder, type: RecordKind): DetailInfo {
  const { buyer_name = '', buyer_phone = '', extend_order_common: common } = order;
  const known = {
    customername: buyer_name,
    customertel: buyer_phone,
    project_address: addressOf(order),
    order_remark: common?.order_message ?? '',
  };
  return {
    id: order.order_id,
    planname: order.order_sn,
    ...known,
    entries: order.extend_order_goods ?? [],
    store_id: order.store_id,
    vr_url: order.vr_url || order.extend_userplan?.find(({ vr_url }) => vr_url)?.vr_url,
    rows: [
      ...customerRows(known, ['工程地址', known.project_address]),
      ['驳回信息', common?.reject_order_message ?? ''],
      ...(type === 'order_factory' ? [['门店订单编号', order.yunorder_sn ?? ''] as const] : []),
      madeBy('创建人', order.add_username, order.add_time),
    ],
  };
}

type Known = Pick<DetailInfo, 'customername' | 'customertel' | 'order_remark'>;

const customerRows = ({ customername, customertel, order_remark }: Known, place: InfoRow): InfoRow[] => [
  personRow('顾客信息', customername, customertel),
  place,
  ['订单备注', order_remark],
];

/** An entry as the detail draws it, with the price of all its windows. */
export interface EntryView extends PlanRecord {
  readonly goods_sn?: string;
  readonly user_brand?: string;
  readonly user_sys?: string;
  readonly user_planname?: string;
  readonly check_state?: Figure;
  readonly factory_audit?: Figure;
}

export const viewOfPlan = (plan: PlanRecord): EntryView => ({ ...plan, price: priceOfAll(plan) });

export const viewOfLine = (line: OrderGoodsLine): EntryView => ({
  ...pick(line, 'goods_sn', 'check_type', 'factory_audit', 'is_del'),
  ...pick(line, 'brand_name', 'sys_name', 'pro_name', 'color_name'),
  ...pick(line, 'user_brand', 'user_sys', 'user_planname', 'user_color'),
  ...pick(line, 'user_name', 'edit_name', 'edit_time'),
  create_time: line.createTime,
  id: line.rec_id,
  planname: line.goods_sn,
  plan_img: line.goods_image,
  plan_l: line.goods_l,
  plan_h: line.goods_h,
  plan_w: line.goods_w,
  plan_num: line.goods_num,
  plan_acreage: line.goods_acreage,
  price: line.goods_price,
  rec_remark: line.remark,
  install: line.extends?.install,
  check_state: line.extends?.check_state,
});

/** Whether customers still see the window as it was before its last changes. */
export const isOutdated = ({ vr_outdated }: Pick<OrderGoodsLine, 'vr_outdated'>): boolean => Number(vr_outdated) === 1;
export const OUTDATED = '模型已过期，请重新发布';

/** Says that the order's link shows only some of its windows; empty when it shows all. */
export function previewNote({ extend_order_goods }: Pick<OrderRecord, 'extend_order_goods'>): string {
  const lines = extend_order_goods?.filter(isLive) ?? [];
  const shown = lines.filter(({ vr }) => vr).length;
  return shown && shown < lines.length ? `预览仅含已发布的子订单（${shown}/${lines.length}）` : '';
}

/** The shop's own name of a colour, with that of the catalog, by which the window is made. */
export function colourOf({
  color_name: made = '',
  user_color: own,
}: Pick<EntryView, 'color_name' | 'user_color'>): string {
  return own && made && own !== made ? `${own}（${made}）` : own || made;
}

/** The two reviews count in opposite senses. */
const CUSTOMER_REVIEW: Readonly<Record<string, string>> = { 1: '客户已审核', 2: '客户待审核' };
const FACTORY_REVIEW: Readonly<Record<string, string>> = { 1: '未审核', 2: '已审核' };

export function rowsOfEntry(view: EntryView, type: RecordKind): InfoRow[] {
  const isReviewed = type === 'order_center' || type === 'order_factory';
  return [
    ['安装位置', view.install ?? ''],
    // The shop's own words come before the catalog's, as on paper.
    ['品牌', view.user_brand || view.brand_name || ''],
    ['系列', view.user_sys || view.sys_name || ''],
    ['产品', view.user_planname || view.pro_name || ''],
    ['颜色', colourOf(view)],
    ['备注', view.rec_remark ?? ''],
    ...(type === 'plan' ? [['所属订单', orderOf(view)] as const] : []),
    ...(isReviewed
      ? [
          ['顾客审核', CUSTOMER_REVIEW[String(view.check_state)] ?? ''] as const,
          ['工厂审核', FACTORY_REVIEW[String(view.factory_audit)] ?? ''] as const,
        ]
      : []),
  ];
}

/** Who has worked on an entry. */
export const makersOfEntry = (view: EntryView): InfoRow[] => [
  madeBy('创建人', view.user_name, view.create_time),
  madeBy('修改人', view.edit_name, view.edit_time),
];
