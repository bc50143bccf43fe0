import { STANDARD_ORDER } from '@edit/catalog/business/OrderType';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { parseMap } from '@edit/framework/records/VO';
import type { Reply } from '@edit/server/http/Reply';
import { OrderCallCommand } from './OrderCallCommand';

/** Tells the open order what its line of the open plan looks like now. */
export class OrderUpdateGoodsCommand extends OrderCallCommand {
  override processExecute(): void {
    const { orderID, rec, recID } = this.config.order;
    this.call('updategoods', {
      planid: this.plan?.id,
      orderid: orderID,
      rec_id: recID,
      base_time: rec.edit_time,
      num: rec.goods_num,
      ...this.lineFields(this.plan),
      order_type: rec.order_type || STANDARD_ORDER,
    });
  }

  override processResult({ datas }: Reply): void {
    const raw = parseMap(datas);
    const line = this.config.order.data?.goodsList.find(
      ({ rec_id }) => rec_id !== '' && rec_id === String(raw?.rec_id),
    );
    if (raw && line) {
      const { goods_sn } = line;
      line.goods_image = '';
      line.parse(raw, true);
      line.goods_sn = goods_sn;
    }
    if (raw && this.plan && this.plan.id === this.vars.planid) this.goOnWith(this.plan, raw);
    if (raw) CVPrompt.show('子订单更新成功！');
    this.commandEnd();
  }

  /** The plan itself is saved. */
  override processFault(): void {}
}
