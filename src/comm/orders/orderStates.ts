import { appConfig, type StateTab } from '../appConfig';
import type { FactoryOrder, Figure, OrderRecord } from './records';

/** A word with a dot of its colour. */
export interface StateMark {
  readonly label: string;
  readonly color: string;
}

const NONE: StateMark = { label: '', color: '' };
const GREY = '#bbbbbb';

type HasState = Pick<OrderRecord, 'order_state'>;

/** A cancelled order says "0", where lists and counts say "000". */
const tabOf = (state: Figure | undefined): StateTab | undefined => {
  const value = String(state) === '0' ? '000' : String(state);
  return appConfig.orderStateMap.find((tab) => String(tab.value) === value);
};

export const getStateLabel = (state: Figure): string => tabOf(state)?.label ?? '';

/** On upright lists, cards and details. */
export function getStateMark({ order_state }: HasState): StateMark {
  const { label, color = '' } = tabOf(order_state) ?? NONE;
  return { label, color };
}

/** On the rows and details of screens on their side. @param isFactory in the words of the ERP server */
export function getRowMark({ order_state }: HasState, isFactory = false): StateMark {
  const color = tabOf(order_state)?.color ?? GREY;
  if (Number(order_state) === 0) return { label: '已取消', color };
  const tab = isFactory
    ? appConfig.erpOrderStateMap.find(({ value }) => String(value).split('_').at(-1) === order_state)
    : tabOf(order_state);
  return { label: tab?.label ?? '', color };
}

const PAGE_COLORS: Readonly<Record<string, string>> = { 1: '#ff0000', 2: '#388dff', 3: '#388dff', 4: '#18bb05' };

/** On the upright copy of the order page. */
export function getPageMark({ order_state }: HasState): StateMark {
  const tab = appConfig.orderStateMap.find(({ value }) => String(value) === order_state);
  return { label: tab?.label ?? '已取消', color: PAGE_COLORS[order_state] ?? GREY };
}

const BLUE = '#1890ff';
const GREEN = '#00aa00';

/** How far the factory has come. Reviews count before a cancellation, and the stores' steps before the state. */
export function getOrderState(order: Partial<FactoryOrder>): StateMark {
  const { order_state, delete_state, be_productionStore, be_stockinStore, be_stockout } = order;
  const review = { 10: '客服未审核', 12: '财务未审核', 14: '待终审' }[String(order_state)];
  if (review) return { label: review, color: BLUE };
  if (String(delete_state) === '1') return { label: '已取消', color: '#ff0000' };
  const at = (step: Figure | undefined, value: string): boolean => String(step) === value;
  if (at(order_state, '20') && at(be_productionStore, '1')) return { label: '待排产', color: BLUE };
  if (at(be_productionStore, '2') && at(be_stockinStore, '1')) return { label: '待入库', color: BLUE };
  if (at(be_stockinStore, '2') && at(be_stockout, '1')) return { label: '待发货', color: GREEN };
  if (at(be_stockout, '2')) return { label: '已完成', color: GREEN };
  return NONE;
}

/** Whether the factory has the store's word. */
export function getConfirmMark({ storeConfirm_order: value }: Partial<FactoryOrder>): StateMark {
  const isWaiting = awaitsStore({ storeConfirm_order: value });
  const label = !value ? '' : isWaiting ? '门店待确认' : '门店已确认';
  return { label, color: isWaiting ? BLUE : GREEN };
}

export const awaitsStore = ({ storeConfirm_order }: Partial<FactoryOrder>): boolean =>
  String(storeConfirm_order ?? '') === '1';

/** What upright lists call the steps from a state. */
const STEPS: Readonly<Record<string, { readonly forward?: string; readonly back?: string }>> = {
  1: { forward: '提交' },
  2: { forward: '量尺', back: '反提交' },
  3: { forward: '下单', back: '反量尺' },
  4: { back: '反下单' },
  6: { back: '反提交' },
};

export const getStepLabel = ({ order_state }: HasState, step: 'forward' | 'back'): string =>
  STEPS[order_state]?.[step] ?? '';

/** The states that the steps lead to. A rejected order goes back to being cancelled. */
export const nextState = ({ order_state }: HasState): number => Number(order_state) + 1;
export const previousState = ({ order_state }: HasState): number =>
  Number(order_state) === 6 ? 0 : Number(order_state) - 1;
/** What a step back does to the order, for the question before it. */
export function backNote(order: HasState): string {
  if (previousState(order) === 0) return '订单将被取消，不会退回上一步';
  return order.order_state === '4' ? '工厂的订单将一并取消' : '';
}
