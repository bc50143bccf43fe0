import { STANDARD_ORDER } from '@edit/catalog/business/OrderType';
import { CVAlert, READ } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { parseMap } from '@edit/framework/records/VO';
import type { Reply } from '@edit/server/http/Reply';
import { OrderCallCommand } from './OrderCallCommand';

/** What the phone writes over the catalog's names. It goes with what it was written for. */
const OWN_NAMES = { user_sys: '自定义系列', user_planname: '自定义产品', user_color: '自定义颜色' } as const;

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
      const { data, goods_sn } = line;
      line.goods_image = '';
      line.parse(raw, true);
      line.goods_sn = goods_sn;
      const gone = Object.entries(OWN_NAMES).filter(([key]) => data[key] && !line.data[key]);
      const names = gone.map(([key, label]) => `${label}“${String(data[key])}”`).join('、');
      if (names) CVAlert.show('提示', `设计已更改，${names}已清除。如仍适用，请在订单中重新填写！`, null, READ);
    }
    if (raw && this.plan && this.plan.id === this.vars.planid) this.goOnWith(this.plan, raw);
    if (raw) CVPrompt.show('子订单更新成功！');
    this.commandEnd();
  }

  /** The plan itself is saved. */
  override processFault(): void {}
}
