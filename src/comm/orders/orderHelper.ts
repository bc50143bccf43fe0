import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { PageFrame } from '@phone/components/frames/pageFrame';
import { mayOrder } from '../keptPlans';
import { readData } from '../tooler';
import { moveOrder } from './orderChanges';
import { backNote, getStateLabel, nextState, previousState } from './orderStates';
import type { OrderGoodsLine, OrderRecord } from './records';

/** A warning before the question whether an order goes on. */
export function limitWarning({ extend_order_goods: lines }: Pick<OrderRecord, 'extend_order_goods'>): string {
  const found = (lines ?? []).filter(({ check_type }) => Number(check_type) === ValidateStateConsts.LIMIT_FAILED);
  return found.length ? `子订单 ${found.map(({ goods_sn }) => goods_sn).join('、')} 限制未通过，可能无法制作！` : '';
}

/** Names the customer below a question about an order, since rows move and order numbers look alike. */
export const buyerLine = ({ buyer_name }: Pick<OrderRecord, 'buyer_name'>): string =>
  buyer_name ? `\n顾客：${buyer_name}` : '';

/** Asks before an order goes on whose windows have unsaved changes. */
export const mayGoOn = ({ extend_order_goods: lines, order_id }: Partial<OrderRecord>): Promise<boolean> =>
  mayOrder(new Map((lines ?? []).map(({ goods_sn, plan_id }) => [String(plan_id), `子订单 ${goods_sn}`])), order_id);

/** Asks, and moves an order one state on. True when the server has accepted it, null when the user hasn't. */
export function changeOrderState(order: OrderRecord, frame: PageFrame): Promise<boolean | null> {
  const { order_sn, order_state } = order;
  const staten = String(nextState(order));
  const message =
    order_state === '1' ? '是否确认提交意向单到上级门店' : `是否更新订单${order_sn}状态为${getStateLabel(staten)}`;
  return new Promise((resolve) => {
    frame.showAlert(limitWarning(order) + message + buyerLine(order), '提示', async (sure) => {
      frame.hideAlert();
      const isMeant = sure && (await mayGoOn(order));
      resolve(isMeant ? moveOrder('upedit', order, { staten }, '修改成功') : null);
    });
  });
}

/** Asks for a reason, and moves an order one state back, with the same answers. */
export function backOrderState(order: OrderRecord, frame: PageFrame): Promise<boolean | null> {
  const staten = String(previousState(order));
  return new Promise((resolve) => {
    const question =
      `更新订单${order.order_sn}为${getStateLabel(staten)}， 请输入理由${buyerLine(order)}\n${backNote(order)}`.trim();
    frame.showPrompt(question, '提示', ({ sure, info }) => {
      frame.hidePrompt();
      const wish = { staten, erpapi: readData('erpHost'), reject_message: info };
      resolve(sure ? moveOrder('backedit', order, wish, '更新订单成功') : null);
    });
  });
}

/** Number of windows without a price, which the order's total lacks. */
export const unpricedOf = ({ extend_order_goods }: Pick<OrderRecord, 'extend_order_goods'>): number =>
  (extend_order_goods ?? []).reduce(
    (sum, line) => sum + (Number(line.goods_amount) ? 0 : Number(line.goods_num) || 1),
    0,
  );

/** Sums of all lines, in m² and yuan. */
export function getAreaPriceByOrder({ extend_order_goods }: Pick<OrderRecord, 'extend_order_goods'>): {
  area: number;
  price: number;
} {
  const sum = (key: keyof OrderGoodsLine): number =>
    (extend_order_goods ?? []).reduce(
      (total, line) => total + (Number(line.goods_num) * Number(line[key]) || 0), // a line without a number counts as 0
      0,
    );
  return { area: sum('goods_acreage'), price: sum('goods_amount') };
}
