import { compressImage } from '@phone/comm/files/compressImage';
import { askOrders, photoAddress } from '@phone/comm/orders/askOrders';
import type { OrderRecord } from '@phone/comm/orders/records';
import { sendPhoto, sendPhotos } from '@phone/comm/orders/sendPhoto';
import { errorOf, isSuccess, type ReplyEnvelope, type Result } from '@phone/comm/requests/plusHttp';
import { toast } from '@phone/comm/tooler';
import type { Confirm } from '@phone/components/frames/confirm';
import { phone } from '@phone/platform/Phone';

interface OrderPage {
  reload(): Promise<boolean>;
}

/** Photos of the building site that belong to an order. */
export class OrderPhotos {
  /** File names. */
  names: readonly string[] = [];
  private store = '';
  private order_sn: string | undefined;

  constructor(private readonly order: string) {}

  get urls(): string[] {
    return this.names.map((name) => photoAddress(this.store, name));
  }

  /** @param record as the server has it */
  update({ extend_order_common, order_sn, store_id = '' }: OrderRecord): void {
    this.order_sn = order_sn;
    this.names = extend_order_common?.house_imgarr ?? [];
    this.store = store_id;
  }

  async add(page: OrderPage): Promise<void> {
    const [picked] = await phone.chooseImages(1);
    if (!picked) return;
    const { suc, msg } = await compressImage(picked);
    if (!suc) return toast(msg);
    this.show(await sendPhoto(this.order, msg, this.order_sn), page);
  }

  /** Sends photos that were taken without a network. */
  async sendLeft(page: OrderPage): Promise<void> {
    this.show(await sendPhotos(this.order), page);
  }

  private show(reply: Awaited<Result<ReplyEnvelope>>, page: OrderPage): void {
    if (!reply) return;
    if (!Array.isArray(reply.data.datas)) return void page.reload();
    this.names = reply.data.datas as string[];
    toast('上传成功');
  }

  remove(url: string, confirm: Confirm): void {
    const filename = url.split('/').at(-1)!;
    confirm.show('确定删除当前洞口照片吗?', async () => {
      const reply = await askOrders('imgdelete', { orderid: this.order, filename });
      if (!reply) return;
      if (!isSuccess(reply.data)) return toast(errorOf(reply.data));
      this.names = this.names.filter((name) => name !== filename);
    });
  }
}
