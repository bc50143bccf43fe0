import { STANDARD_ORDER } from '@edit/catalog/business/OrderType';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { assign } from '@edit/framework/records/assign';
import { parseMap } from '@edit/framework/records/VO';
import { type ChangeOptions, LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';
import type { Fields } from '@edit/server/http/request';
import { runLoads } from '@edit/server/runLoads';
import { ProjectOpenCommand } from '../opening/ProjectOpenCommand';
import { ProjectCloseCommand } from '../ProjectCloseCommand';
import { PlanRecordCommand } from '../saving/PlanRecordCommand';

/** What the server says of a new line of an order. */
export interface PlacedLine {
  readonly orderid?: unknown;
  readonly rec_id?: unknown;
  readonly plan_id?: unknown;
  readonly edit_time?: unknown;
  /** Number of the order and of the line in it. */
  readonly goods_sn?: unknown;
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
  protected call(name: string, fields: Fields, options?: ChangeOptions): void {
    this.changeCall(`orders/${name}`, fields, options);
  }

  /** What every line of an order tells of its plan. */
  protected lineFields(plan: ProjectData | null): Fields {
    const { orderType, rec } = this.config.order;
    return {
      goods_remark: rec.remark,
      install: plan?.install,
      multi_color: colourFlag(plan),
      order_type: orderType?.id ?? STANDARD_ORDER,
      origin: 2,
    };
  }

  /** Whether the plan's frames and corner posts have become lines of their own. */
  protected get divided(): boolean {
    return this.vars.sub_orders !== undefined;
  }

  /** The new lines that a reply tells of; none when it was spoilt. */
  protected placedLines({ datas }: Reply): readonly PlacedLine[] {
    if (this.divided) return Array.isArray(datas) ? (datas as PlacedLine[]) : [];
    const line = parseMap(datas);
    return line ? [line] : [];
  }

  /** Whether the order has got a copy of the plan, since that was saved before or is a colleague's. */
  protected isCopy({ plan_id }: PlacedLine): boolean {
    return plan_id != null && String(plan_id) !== this.plan?.id;
  }

  /** Makes the open plan the one that the order has. */
  protected goOnWith(plan: ProjectData, { edit_time, plan_id }: PlacedLine): void {
    const id = String(plan_id ?? plan.id);
    if (id !== plan.id) assign(plan, { id, edit_time: String(edit_time ?? '') }); // the copy was made with the line
  }

  /**
   * Opens the plan of a new line in the place of the present one, in the same order.
   * @returns whether the server has told it; else the present one stays on the screen
   */
  protected async openLine({ plan_id }: PlacedLine): Promise<boolean> {
    const id = String(plan_id);
    const load = new PlanRecordCommand({ id });
    const release = this.logics.design.holdLoading('正在打开方案...'); // what is drawn meanwhile would be lost
    await runLoads([load], { unasked: true });
    const { record, success } = load;
    if (success) {
      this.presenter.execute(new ProjectCloseCommand(false));
      this.presenter.execute(new ProjectOpenCommand(id, { record }));
    }
    release();
    return success;
  }
}

/** "2" when the plan's frames have different colours inside and outside. */
export const colourFlag = (plan: ProjectData | null): string => (plan?.mainFrame?.multiColor ? '2' : '1');
