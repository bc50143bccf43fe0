import type { PlanRecord } from '../plans';
import { timeOf } from '../timeOf';
import { type CityTree, getAddressFromOrder } from '../tooler';
import type { FactoryOrder, OrderRecord } from './records';

/** The records that upright cards and details show: plans, intentions, the store's orders and the factory's. */
export type RecordKind = 'plan' | 'want' | 'order_center' | 'order_factory';

export const KIND_NAMES: Readonly<Record<RecordKind, string>> = {
  plan: '方案',
  want: '意向单',
  order_center: '门店订单',
  order_factory: '工厂订单',
};

/** A phone number or a time at the end of a value isn't cut or broken with the rest. */
export type InfoRow = readonly [label: string, value: string, mark?: string, end?: string];

interface CardInfo {
  readonly title: string;
  /** What it amounts to. */
  readonly figures?: string;
  readonly picture?: string;
  readonly rows: readonly InfoRow[];
}

export const join = (mark: string, ...texts: unknown[]): string =>
  texts.filter((text) => text || text === 0).join(mark);

/** With two decimals, as amounts are written everywhere. Empty while there is no price. */
export const yuanOf = (amount: unknown): string => (Number(amount) ? Number(amount).toFixed(2) : '');

/** "3樘/1.8平方/5752.20元". @param price of all windows */
export function figuresOf(count: unknown, area: unknown, price: unknown): string {
  const amount = yuanOf(price);
  return join('/', `${String(count ?? '')}樘`, `${String(area ?? '')}平方`, amount && `${amount}元`);
}

/** What a plan costs with all its windows: its own price is that of one. */
export const priceOfAll = ({ plan_num, price }: PlanRecord): number => Number(price) * Number(plan_num ?? 1) || 0;

/** Servers may list what is deleted, too. */
export const isLive = ({ is_del }: { readonly is_del?: string }): boolean => String(is_del) !== '1';

/** Of a plan, or of all plans of its project. */
export function figuresOfProject(plan: PlanRecord): string {
  const group = plan.same_level_projects?.filter(isLive);
  if (!group?.length) return figuresOf(plan.plan_num, plan.plan_acreage, priceOfAll(plan));
  const sum = (valueOf: (one: PlanRecord) => unknown): number =>
    Number(group.reduce((total, one) => total + (Number(valueOf(one)) || 0), 0).toFixed(4));
  return figuresOf(
    sum(({ plan_num }) => plan_num),
    sum(({ plan_acreage }) => plan_acreage),
    sum(priceOfAll),
  );
}

const endingIn = (label: string, mark: string, value: unknown, end: string | undefined): InfoRow =>
  value && end ? [label, String(value), mark, end] : [label, String(value || end || '')];

export const personRow = (label: string, name: string | undefined, phone: string | undefined): InfoRow =>
  endingIn(label, '-', name, phone);

export const madeBy = (label: string, name: unknown, time: unknown): InfoRow =>
  endingIn(label, '/', name, timeOf(time));

/** Of the orders that were placed with a plan, or with the plans of its project. */
export const orderOf = (plan: PlanRecord): string => {
  const plans = plan.same_level_projects?.length ? plan.same_level_projects : [plan];
  return join('、', ...new Set(plans.flatMap(({ copies_sn = [], order_sn }) => [order_sn, ...copies_sn])));
};

/** Sets numbers apart, so that 13栋 doesn't contain 3栋. */
const withNumbers = (place: string): string => place.replace(/\d+/g, ' $& ');

/** The different places where windows go. An address that is part of a longer one is the same place. */
export function placesOf(plans: readonly Pick<PlanRecord, 'project_address'>[]): readonly string[] {
  const all = [...new Set(plans.map(({ project_address }) => bare(project_address ?? '')))];
  return all.filter(
    (place) => !all.some((other) => other !== place && withNumbers(other).includes(withNumbers(place))),
  );
}

/** Of a plan, or of all plans of its project. */
export function placeRow({ project_address = '', same_level_projects: group }: PlanRecord): InfoRow {
  const places = placesOf(group?.filter(isLive) ?? []);
  if (places.length < 2) return ['工程地址', project_address];
  return ['工程地址', project_address || places[0]!, '等', `${places.length}处`];
}

export function describePlan(plan: PlanRecord): CardInfo {
  return {
    title: plan.file_name ?? '',
    figures: figuresOfProject(plan),
    picture: plan.plan_img,
    rows: [
      personRow('顾客信息', plan.customername, plan.customertel),
      placeRow(plan),
      ['所属订单', orderOf(plan)],
      ['订单备注', plan.order_remark ?? ''],
      madeBy('创建人', plan.user_name, plan.create_time),
    ],
  };
}

/** Where an order's windows go, as far as a list has room for it. */
export const streetOf = ({ extend_order_common: common }: OrderRecord): string =>
  common?.street || common?.project_address || '';

/** The same with its region, for details. @param city finds the region of orders that don't name it */
export function addressOf(order: OrderRecord, city: CityTree = []): string {
  const { area } = order.extend_order_common ?? {};
  const street = streetOf(order);
  if (!area) return getAddressFromOrder(order, city) || street;
  return bare(street).startsWith(bare(area)) ? street : join(' ', area, street);
}
const bare = (text: string): string => text.replace(/\s/g, '');

export function describeOrder(order: OrderRecord & FactoryOrder, isFactory = false): CardInfo {
  const { extend_order_common: common } = order;
  return {
    title: order.order_sn,
    rows: [
      personRow('顾客信息', order.buyer_name, order.buyer_phone),
      ['工程地址', streetOf(order)],
      ['订单备注', common?.order_message ?? ''],
      ['订单驳回信息', order.reject_message ?? ''],
      ...(isFactory ? [['门店订单编号', order.yunorder_sn ?? ''] as const] : []),
      madeBy('创建人', order.add_username, order.add_time),
    ],
  };
}
