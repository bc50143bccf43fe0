import { platformAddress } from '../requests/askPlatform';
import type { Fields } from '../requests/plusHttp';
import { forgetPress } from '../requests/press';
import { toast } from '../tooler';
import { changeOrder } from './orderChanges';
import { mayGoOn } from './orderHelper';
import type { OrderGoodsLine } from './records';

interface OrderPage {
  readonly liveLines: readonly OrderGoodsLine[];
  /** False when the order doesn't come. */
  reload(): Promise<boolean>;
}

/** What a line and its copy have in common. */
const contentOf = ({ color_name, extends: plan, goods_h, goods_l, pro_name }: OrderGoodsLine): string =>
  [plan?.planname, pro_name, color_name, goods_l, goods_h].join();

interface Lost {
  readonly lines: readonly OrderGoodsLine[];
  readonly ids: readonly string[];
}

/** The lines before copies that no answer came for, and those that were to be copied; by their order. */
const lost = new Map<string, Lost>();

/** Copies lines of an order. Where no answer comes, the order itself says whether the copies are there. */
export class LineCopies {
  constructor(private readonly order: string) {}

  /** @returns whether the copies are there; the user has been told */
  async make(chosen: readonly string[], page: OrderPage): Promise<boolean> {
    const copied = lost.get(this.order)?.ids ?? [];
    const areThere = lost.has(this.order) && (await this.find(page));
    if (lost.has(this.order)) return false; // nobody knows
    const ids = areThere ? chosen.filter((id) => !copied.includes(id)) : chosen;
    if (!ids.length) return true;
    const lines = page.liveLines;
    if (!(await mayGoOn({ extend_order_goods: lines.filter(({ rec_id }) => ids.includes(rec_id)) }))) return false;
    if (await changeOrder('allcopy', this.wishFor(ids), { order: this.order })) return true;
    lost.set(this.order, { lines, ids });
    return (await this.find(page)) ?? false;
  }

  private wishFor(ids: readonly string[]): Fields {
    return { order_id: this.order, rec_id: ids.join() };
  }

  /** Null when nobody knows. */
  private async find(page: OrderPage): Promise<boolean | null> {
    return (await page.reload()) ? this.see(page) : null;
  }

  /**
   * The user has the order before them, maybe after they had left its page: whoever copies its lines from now on wants
   * further copies.
   * @returns whether those that no answer came for are there
   */
  see(page: Pick<OrderPage, 'liveLines'>): boolean {
    const last = lost.get(this.order);
    if (!last) return false;
    lost.delete(this.order);
    const { ids, lines } = last;
    const known = new Set(lines.map(({ rec_id }) => rec_id));
    const added = page.liveLines.filter(({ rec_id }) => !known.has(rec_id)).map(contentOf); // others add lines, too
    const areThere = lines
      .filter(({ rec_id }) => ids.includes(rec_id))
      .every((line) => added.includes(contentOf(line)));
    if (areThere) {
      toast('子订单复制成功');
      forgetPress(platformAddress('orders', 'allcopy'), this.wishFor(ids)); // who copies them again wants them once more
    }
    return areThere;
  }
}
