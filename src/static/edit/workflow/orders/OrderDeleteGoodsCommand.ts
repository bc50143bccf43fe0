import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { Reply } from '@edit/server/http/Reply';
import { OrderCallCommand } from './OrderCallCommand';

/** Takes a line out of its order. */
export class OrderDeleteGoodsCommand extends OrderCallCommand {
  constructor(private readonly goodsID: string) {
    super();
  }

  override processExecute(): void {
    this.call('delete_goods', { id: this.goodsID });
  }

  override processResult({ datas }: Reply): void {
    if (datas) CVPrompt.show('子订单删除成功！');
    this.commandEnd();
  }
}
