import type { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { Reply } from '@edit/server/http/Reply';
import { OrderCallCommand } from './OrderCallCommand';
import { withoutEmpty } from './OrderUpdateCommand';

/** Takes a line out of its order, unless others have changed it since it was loaded. */
export class OrderDeleteGoodsCommand extends OrderCallCommand {
  constructor(private readonly line: OrderGoodsData) {
    super();
  }

  override processExecute(): void {
    const { edit_time, rec_id } = this.line;
    this.call('delete_goods', { id: rec_id, ...withoutEmpty({ base_time: edit_time }) });
  }

  override processResult({ datas }: Reply): void {
    if (datas) CVPrompt.show('子订单删除成功！');
    this.commandEnd();
  }
}
