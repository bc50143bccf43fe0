import type { OrderPeople } from '@edit/catalog/business/OrderData';
import type { Placing, ProjectData, Unanswered } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { Failures } from '@edit/framework/messages/Failures';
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

/** Opens a plan whose file is at hand: one that this device has kept, or that another page hands over. */
export class ProjectOpenLocalCommand extends ProjectOpenCommand {
  /** @param isDraft the user hasn't had it kept like this */
  constructor(
    private readonly file: JsonMap,
    private readonly isDraft = false,
  ) {
    super('');
  }

  override async processExecute(): Promise<void> {
    const { label, localId, record, unanswered, ...design } = this.file; // lists of plans have another name for the label
    const kept = parseMap(record);
    this.begin(String(kept?.id ?? ''));
    const plan = this.data!;
    const known = kept && { ...kept, ...(await this.findOrder(plan, kept)) };
    if (known) this.takeKept(plan, known);
    if (unanswered) plan.unanswered = unanswered as Unanswered;
    await this.resolve(label ? { planname: label, ...design } : design, { isStored: false });
    if (!this.opened) return;
    if (known?.order_id && !known.rec_id) await this.loadOrderToJoin(String(known.order_id));
    plan.localId = String(localId ?? '');
    if (known) this.takeTyped(plan, known);
  }

  private takeKept(plan: ProjectData, known: JsonMap): void {
    this.takeRecord(known);
    // Should the page go before all is here, the device's copy stays as it is.
    assign(plan, {
      localId: '',
      placing: (known.placing ?? null) as Placing | null,
      storedModules: (known.storedModules ?? []) as readonly string[],
      ...(known.storedPlace ? { storedPlace: known.storedPlace as ProjectData['storedPlace'] } : {}),
    });
  }

  /** The plan wasn't a line of its order yet. */
  private async loadOrderToJoin(id: string): Promise<void> {
    const order = new OrderLoadDataCommand(id);
    if (!Network.isLost) await runLoads([order]);
    if (order.lost || Network.isLost) this.config.order.orderID = id; // a save asks for it again
  }

  /** With what was typed beside the drawing, and the server doesn't have. */
  private takeTyped(plan: ProjectData, known: JsonMap): void {
    const { config, logics } = this;
    keepPeople((known.storedPeople ?? null) as OrderPeople | null);
    this.leaveClosedOrder(plan);
    if (!plan.id) config.project.groupID = String(known.groupID ?? '');
    const { rec } = config.order;
    if (['', String(known.rec_id ?? '')].includes(rec.rec_id)) {
      assign(rec, parseMap(known.line) ?? {}); // also while the order can't be had
      if (known.people) takePeople(known.people as OrderPeople);
    }
    if (rec.rec_id) plan.takeLine(rec);
    logics.project.invalidateSave(); // no server has it like this
    if (!this.isDraft && LocalPlanUtil.isWanted(plan)) logics.project.giveUp(); // but this device has
  }

  /** Since the plan was kept, it may have been ordered: its order follows the next save, as that of any other plan. */
  private async findOrder(plan: ProjectData, { order_id }: JsonMap): Promise<JsonMap> {
    if (!plan.id || order_id || Network.isLost) return {};
    const load = new PlanRecordCommand(plan);
    await runLoads([load], { unasked: true });
    return load.success && Number(load.record.order_id) ? pick(load.record, 'order_id', 'order_sn', 'rec_id') : {};
  }

  /** Since the plan was kept, its order may have been placed: then it takes neither a change nor another plan. */
  private leaveClosedOrder(plan: ProjectData): void {
    const { config, logics } = this;
    const lock = ProjectUtil.retrieveLock();
    const { data, recID } = config.order;
    if (!lock || !data?.id) return;
    const reason = `订单 ${data.order_sn} 的状态已变化：${lock}。`;
    if (recID) {
      LocalPlanUtil.keep(plan).catch(Failures.report); // it can't be unsaved, and would be forgotten with the page
      const copy = { label: '另存', callback: () => logics.project.saveAs() };
      const question = `${reason}本地的修改不能存入订单，是否另存为新方案？`;
      return void CVAlert.show('提示', question, null, copy, { label: '取消', callback: null });
    }
    logics.project.resetOrder();
    CVAlert.show('提示', `${reason}此方案不能再加入订单，可以单独保存。`);
  }
}
