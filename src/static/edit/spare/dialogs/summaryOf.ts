/*
 * Turns the open plan, with its customer, store and order, into a picture and a list of labelled
 * rows of finished text. Without a plan there is no summary and the result is null. Other missing
 * records leave their part of a row blank, and the rows come in the order in which they are
 * listed.
 */
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';

export interface PlanSummary {
  readonly picture: string;
  readonly rows: readonly (readonly [label: string, value: string])[];
}

/** What an order says of the open plan, its customer and its store. */
export function summaryOf({ customer, dealer, order, project }: DWConfig): PlanSummary | null {
  const plan = project.data;
  if (!plan) return null;
  const { areaLabel = '', address = '', sellerName, sellerTel, storeID, storeName } = dealer.data ?? {};
  // Stays undefined when there is no price: the row for one unit then shows just `￥`, while the
  // total counts it as 0.
  const amount = plan.price?.amount;
  const { brand, bom, product } = plan.currHost ?? {};
  // Joined without a separator because the seller brings a dash along: id 12, name A and seller B
  // give `12-A-B`.
  const store = [storeID ? `${storeID}-${storeName}` : '', sellerName ? `-${sellerName}` : ''].join('');
  return {
    picture: (plan.thumbData as string | null) ?? '',
    rows: [
      ['方案名称：', plan.label],
      ['品牌系列：', brand && bom && product ? [brand, bom, product].map(({ label }) => label).join('-') : ''],
      ['颜色：', plan.colorLabel],
      ['顾客信息：', [customer.data?.label, customer.data?.tel].filter(Boolean).join('-')],
      ['门洞尺寸：', `${plan.holeWidth} mm * ${plan.holeHeight} mm * ${plan.holeThickness} mm`],
      ['店铺信息：', store + (sellerTel ? `-${sellerTel}` : '')],
      ['门洞面积：', `${plan.holeAcreage}㎡`],
      ['收货地址：', [areaLabel, address].filter(Boolean).join('-')],
      ['单趟金额：', `￥${amount ?? ''}`],
      ['数量：', String(plan.count)],
      ['总金额：', `￥${MathUtil.float(plan.count * (amount ?? 0), 2)}`],
      ['子订单备注：', order.rec?.remark ?? ''],
    ],
  };
}
