import type { OrderPeople } from '@edit/catalog/business/OrderData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { Network } from '@edit/framework/session/Network';
import { runLoads } from '@edit/server/runLoads';
import { ProjectOpenCommand } from '../opening/ProjectOpenCommand';
import { OrderLoadDataCommand } from '../orders/OrderLoadDataCommand';
import { keepPeople, takePeople } from '../people';
import { PlanRecordCommand } from '../saving/PlanRecordCommand';
import { LocalPlanUtil } from './LocalPlanUtil';
import { pressesOf } from './pressesOf';

/** Opens a plan whose file is at hand: one that this device has kept, or that another page hands over. */
export class ProjectOpenLocalCommand extends ProjectOpenCommand {
  /** @param isDraft its changes were left unsaved, and not kept by the user */
  constructor(
    private readonly file: JsonMap,
    private readonly isDraft = false,
  ) {
    super('');
  }

  override async processExecute(): Promise<void> {
    // Lists of plans have another name for the label.
    const { calls: _calls, label, localId, record, unanswered: _unanswered, ...design } = this.file;
    const kept = parseMap(record);
    this.begin(String(kept?.id ?? ''));
    const plan = this.data!;
    const known = kept && { ...kept, ...(await this.findOrder(plan, kept)) };
    if (known) this.takeKept(plan, known);
    assign(plan, pressesOf(this.file));
    await this.resolve(label ? { planname: label, ...design } : design, { isStored: false });
    if (!this.opened) return;
    if (known?.order_id && !known.rec_id) await this.loadOrderToJoin(String(known.order_id));
    plan.localId = String(localId ?? '');
    if (known) this.takeTyped(plan, known);
  }

  private takeKept(plan: ProjectData, known: JsonMap): void {
    this.takeRecord(known);
    // Without its `localId` until all is loaded: if the page ends before, the kept plan stays as it is.
    assign(plan, {
      localId: '',
      storedModules: (known.storedModules ?? []) as readonly string[],
      ...(known.storedPlace ? { storedPlace: known.storedPlace as ProjectData['storedPlace'] } : {}),
    });
  }

  /** The order that the plan was put into since it was kept, if any. */
  private async findOrder(plan: ProjectData, { order_id }: JsonMap): Promise<JsonMap> {
    if (!plan.id || order_id || Network.isLost) return {};
    const load = new PlanRecordCommand(plan);
    await runLoads([load], { unasked: true });
    return load.success && Number(load.record.order_id) ? pick(load.record, 'order_id', 'order_sn', 'rec_id') : {};
  }

  /** Loads the order that the plan was about to join when it was kept. */
  private async loadOrderToJoin(id: string): Promise<void> {
    const order = new OrderLoadDataCommand(id);
    if (!Network.isLost) await runLoads([order]);
    if (order.lost || Network.isLost) this.config.order.orderID = id; // a save asks for it again
  }

  /** Restores what was typed beside the drawing and hasn't been stored. */
  private takeTyped(plan: ProjectData, known: JsonMap): void {
    const { config, isDraft, logics } = this;
    keepPeople((known.storedPeople ?? null) as OrderPeople | null);
    const lock = this.leaveClosedOrder(plan);
    if (!plan.id) config.project.groupID = String(known.groupID ?? '');
    const { rec } = config.order;
    if (['', String(known.rec_id ?? '')].includes(rec.rec_id)) {
      assign(rec, parseMap(known.line) ?? {}); // also when the order hasn't loaded
      if (known.people) takePeople(known.people as OrderPeople);
    }
    if (rec.rec_id) plan.takeLine(rec);
    logics.project.invalidateSave(); // no server has it like this
    if (!isDraft && LocalPlanUtil.isWanted(plan)) logics.project.work.giveUp(); // but this device has
    CVPrompt.show(lock || (isDraft ? '已恢复未保存的修改' : '已打开本地未上传的修改'));
  }

  /**
   * Makes the plan one of its own when its order was placed since it was kept, and takes no changes or plans any more.
   * @returns the message for the user; empty while the order is open
   */
  private leaveClosedOrder(plan: ProjectData): string {
    const lock = ProjectUtil.retrieveLock();
    const { data } = this.config.order;
    if (!lock || !data?.id) return '';
    this.logics.project.keeping.becomeCopy(plan);
    return `订单 ${data.order_sn} ${lock}。本地的修改已成为独立的方案，请另行保存！`;
  }
}
