import { appConfig } from '../appConfig';
import { errorOf, isSuccess, type ReplyEnvelope, type Result } from '../plusHttp';
import { timeOf } from '../timeOf';
import { toast } from '../tooler';
import { askOrders } from './askOrders';
import type { OrderRecord } from './records';

export interface Buyer {
  readonly buyer_name: string;
  readonly buyer_phone: string;
}

/**
 * Sends new orders. Where no answer comes, an order may have arrived all the same: the form says what the server has of
 * the customer, and sends again only after that.
 */
export class NewOrder {
  /** For the form. */
  notice = '';
  /** Nobody knows whether the last one has arrived. */
  private isOpen = false;
  /** Closing the form doesn't call back what is on its way. */
  private isSending = false;

  /** @param reload shows what has arrived in the list below the form */
  constructor(private readonly reload: () => unknown = () => {}) {}

  /** The server's answer when it has accepted the order. The user is told of a refusal. */
  async send(buyer: Buyer, ask: () => Result<ReplyEnvelope>): Promise<ReplyEnvelope | null> {
    if (this.isSending) {
      toast('上一单正在提交，请稍候');
      return null;
    }
    this.isSending = true;
    try {
      return await this.sendAlone(buyer, ask);
    } finally {
      this.isSending = false;
    }
  }

  private async sendAlone(buyer: Buyer, ask: () => Result<ReplyEnvelope>): Promise<ReplyEnvelope | null> {
    if (this.isOpen) {
      await this.look(buyer);
      return null;
    }
    this.notice = '';
    const reply = await ask();
    if (!reply) {
      await this.look(buyer);
      return null;
    }
    if (isSuccess(reply.data)) return reply.data;
    toast(errorOf(reply.data));
    return null;
  }

  /** Another order: what became of the last one is no matter. */
  reset(): void {
    this.notice = '';
    this.isOpen = false;
  }

  private async look({ buyer_name, buyer_phone }: Buyer): Promise<void> {
    this.isOpen = true;
    this.notice = '没有收到服务器的回复，订单可能已经创建。请在网络恢复后再次点击，先核对该顾客的订单。';
    const wish = { currentPage: 1, order_state: 'all', buyer_name, buyer_phone };
    const reply = await askOrders<{ list?: OrderRecord[] }>('list', wish);
    if (!reply || !isSuccess(reply.data)) return;
    this.isOpen = false;
    void this.reload();
    const [last] = reply.data.datas?.list ?? [];
    this.notice = last
      ? `没有收到服务器的回复。${buyer_name}最近的订单是 ${last.order_sn}（${appConfig.getCurState(last)}，${timeOf(last.add_time)}）。如果就是这一单，请取消；否则可以再次提交。`
      : `没有收到服务器的回复，${buyer_name}还没有订单，可以再次提交。`;
  }
}
