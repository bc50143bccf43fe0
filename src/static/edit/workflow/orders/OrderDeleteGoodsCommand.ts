import type { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { Reply } from '@edit/server/http/Reply';
import { OrderCallCommand } from './OrderCallCommand';

/** Takes a line out of its order, unless others have changed it since it was loaded. */
export class OrderDeleteGoodsCommand extends OrderCallCommand {
  constructor(private readonly line: OrderGoodsData) {
    super();
  }

  override processExecute(): void {
    const { edit_time: base_time, rec_id: id } = this.line;
    this.call('delete_goods', { id, base_time });
  }

  override processResult({ datas }: Reply): void {
    if (datas) CVPrompt.show('子订单删除成功！');
    this.commandEnd();
  }
}
