import { platformAddress } from '../askPlatform';
import { forgetPresses } from '../press';
import { toast } from '../tooler';
import { changeOrder } from './orderHelper';
import type { OrderGoodsLine } from './records';

interface OrderPage {
  readonly liveLines: readonly OrderGoodsLine[];
  /** False when the order doesn't come. */
  reload(): Promise<boolean>;
}

/** Copies lines of an order. Where no answer comes, the order itself says whether the copies are there. */
export class LineCopies {
  /** How many lines there were before copies that no answer came for. */
  private before: number | null = null;

  constructor(private readonly order: string) {}

  /** @returns whether the copies are there; the user has been told */
  async make(ids: readonly string[], page: OrderPage): Promise<boolean> {
    if (this.before !== null) {
      const areThere = await this.find(page);
      if (areThere !== false) return areThere ?? false;
    }
    const { length } = page.liveLines;
    const wish = { order_id: this.order, rec_id: ids.join() };
    if (await changeOrder('allcopy', wish, { order: this.order })) return true;
    this.before = length;
    return (await this.find(page)) ?? false;
  }

  /** Null when nobody knows. */
  private async find(page: OrderPage): Promise<boolean | null> {
    if (!(await page.reload())) return null;
    const areThere = page.liveLines.length > this.before!;
    this.before = null;
    if (areThere) {
      toast('子订单复制成功');
      forgetPresses(platformAddress('orders', 'allcopy')); // who copies the same lines again wants them once more
    }
    return areThere;
  }
}
