import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { STANDARD_ORDER } from '@edit/server/business/OrderTypeListLoadDataCommand';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Fields } from '@edit/server/http/request';
import { ProjectCloseCommand } from '../ProjectCloseCommand';
import { ProjectOpenCommand } from '../ProjectOpenCommand';

/** What the server says of a new line of an order. */
export interface PlacedLine {
  readonly orderid?: unknown;
  readonly rec_id?: unknown;
  readonly plan_id?: unknown;
}

/** Base of the commands that ask the server about orders and their lines. */
export class OrderCallCommand extends LoadDataCommand {
  private readonly orderBefore = this.config.order.data;

  constructor() {
    super({ revokable: false });
  }

  /** The user has gone to another plan since, which has nothing to do with this order. */
  protected get isLeft(): boolean {
    return this.config.order.data !== this.orderBefore;
  }

  /** @param name of the server's function */
  protected call(name: string, fields: Fields, timeoutSec = 18): void {
    this.processCall(`orders/${name}`, fields, timeoutSec);
  }

  /** What every line of an order tells of its plan. */
  protected lineFields(plan: ProjectData | null): Fields {
    const { orderType, rec } = this.config.order;
    return {
      goods_remark: rec.remark,
      multi_color: colourFlag(plan),
      order_type: orderType?.id ?? STANDARD_ORDER,
      origin: 2,
    };
  }

  /** Opens the plan of a new line in the place of the present one, in the same order. */
  protected openLine({ plan_id }: PlacedLine): void {
    this.presenter.execute(new ProjectCloseCommand(false));
    this.presenter.execute(new ProjectOpenCommand(String(plan_id)));
  }

  protected createLine(datas: object): OrderGoodsData {
    return new OrderGoodsData(datas);
  }
}

/** "2" when the plan's frames have different colours inside and outside. */
export const colourFlag = (plan: ProjectData | null): string => (plan?.mainFrame?.multiColor ? '2' : '1');
