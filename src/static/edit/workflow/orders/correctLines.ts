import type { Fields } from '@edit/server/http/request';
import { runLoads } from '@edit/server/runLoads';
import type { PlacedLine } from './OrderCallCommand';
import { OrderUpdateCommand } from './OrderUpdateCommand';
import { OrderUpdateGoodsCommand } from './OrderUpdateGoodsCommand';

/**
 * Brings lines in line with what the user wants by now, when a repeat was answered with those of its first press.
 * @param wish the fields of the call that they should come from
 * @param header of their order, when that is of the same press
 * @returns whether the server has taken all of it
 */
export async function correctLines(lines: readonly PlacedLine[], wish: Fields, header?: Fields): Promise<boolean> {
  const { goods_remark, multi_color, num, order_type } = wish;
  const line = { num, goods_remark, multi_color, order_type, origin: 2 };
  const updates = [
    ...(header ? [new OrderUpdateCommand({ ...header, orderid: lines[0]?.orderid })] : []),
    ...lines.map(
      ({ orderid, plan_id: planid, rec_id }) => new OrderUpdateGoodsCommand({ ...line, planid, orderid, rec_id }),
    ),
  ];
  await runLoads(updates, { limit: 1 });
  return updates.every(({ success }) => success);
}
