import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { Reply } from '@edit/server/http/Reply';
import { OrderCallCommand } from '@edit/workflow/orders/OrderCallCommand';

/** Hands an order in for production. */
export class OrderSubmitCommand extends OrderCallCommand {
  constructor(private readonly orderId: string) {
    super();
  }

  override processExecute(): void {
    this.call('submitorder', { id: this.orderId });
  }

  override processResult({ datas }: Reply): void {
    if (datas) {
      this.logics.orderManager.updateOrderList();
      CVPrompt.show('提交成功！');
    }
    this.commandEnd();
  }
}
