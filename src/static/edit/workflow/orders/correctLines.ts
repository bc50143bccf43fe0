import type { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import { pick } from '@edit/framework/records/pick';
import type { Fields } from '@edit/server/http/request';
import { runLoads } from '@edit/server/runLoads';
import type { PlacedLine } from './OrderCallCommand';
import { OrderUpdateCommand } from './OrderUpdateCommand';
import { OrderUpdateGoodsCommand } from './OrderUpdateGoodsCommand';

const TYPED = ['num', 'goods_remark', 'install', 'multi_color', 'order_type'] as const;

/**
 * Brings lines in line with what the user wants by now, when a repeat was answered with those of its first press.
 * @param known the lines as they are by now: others may have changed them
 * @param changes what is wanted, and wasn't with the first press
 * @param header the same of their order
 * @returns whether the server has taken all of it
 */
export async function correctLines(
  lines: readonly PlacedLine[],
  known: readonly OrderGoodsData[],
  changes: Fields,
  header: Fields = {},
): Promise<boolean> {
  if (!Object.keys(changes).length) return true;
  const update = ({ orderid, plan_id: planid, rec_id }: PlacedLine): OrderUpdateGoodsCommand => {
    const { goods_num, order_type, remark } = known.find((line) => line.rec_id === String(rec_id)) ?? {};
    const typed: Fields = pick(changes, ...TYPED.filter((name) => name in changes));
    const line = { num: goods_num, goods_remark: remark, order_type, ...typed };
    return new OrderUpdateGoodsCommand({ ...line, origin: 2, planid, orderid, rec_id });
  };
  const isOther = Object.keys(header).length > 0;
  const updates = [
    ...(isOther ? [new OrderUpdateCommand({ ...header, orderid: lines[0]?.orderid })] : []),
    ...lines.map(update),
  ];
  await runLoads(updates, { limit: 1 });
  return updates.every(({ success }) => success);
}
