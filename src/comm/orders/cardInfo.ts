import type { PlanRecord } from '../plans';
import { timeOf } from '../timeOf';
import type { FactoryOrder, OrderRecord } from './records';

/** The records that upright cards and details show: plans, intentions, the store's orders and the factory's. */
export type RecordKind = 'plan' | 'want' | 'order_center' | 'order_factory';

export const KIND_NAMES: Readonly<Record<RecordKind, string>> = {
  plan: '方案',
  want: '意向单',
  order_center: '门店订单',
  order_factory: '工厂订单',
};

export type InfoRow = readonly [label: string, value: string];

interface CardInfo {
  readonly title: string;
  readonly rows: readonly InfoRow[];
}

export const join = (mark: string, ...texts: unknown[]): string =>
  texts.filter((text) => text || text === 0).join(mark);

/** "3樘/4.52平方/1917.4元" */
export const figuresOf = (count: unknown, area: unknown, price: unknown): string =>
  `${String(count ?? '')}樘/${String(area ?? '')}平方/${String(price ?? '')}元`;

export const madeBy = (name: unknown, time: unknown): string => join('/', name, timeOf(time));

export function describePlan(plan: PlanRecord): CardInfo {
  return {
    title: plan.file_name ?? '',
    rows: [
      ['顾客信息:', join('-', plan.customername, plan.customertel)],
      ['工程地址:', plan.project_address ?? ''],
      ['订单备注:', plan.order_remark ?? ''],
      ['', figuresOf(plan.plan_num, plan.plan_acreage, plan.price)],
      ['创建人:', madeBy(plan.user_name, plan.create_time)],
    ],
  };
}

export function describeOrder(order: OrderRecord & FactoryOrder, isFactory = false): CardInfo {
  const { extend_order_common: common } = order;
  return {
    title: order.order_sn,
    rows: [
      ['顾客信息:', join('-', order.buyer_name, order.buyer_phone)],
      ['工程地址:', common?.street ?? ''],
      ['订单备注:', common?.order_message ?? ''],
      ['订单驳回信息:', order.reject_message ?? ''],
      ...(isFactory ? [['门店订单编号:', order.yunorder_sn ?? ''] as const] : []),
      ['创建人:', madeBy(order.add_username, order.add_time)],
    ],
  };
}
