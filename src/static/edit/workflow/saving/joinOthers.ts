import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { ProjectOpenCommand } from '../opening/ProjectOpenCommand';
import { renewOrder } from '../orders/renewOrder';
import { tellReplaced } from '../orders/tellReplaced';
import { customerOf, keepPeople, peopleNow, takeCustomer, takePeople, unsavedPeople } from '../people';
import { ProjectCloseCommand } from '../ProjectCloseCommand';
import { PlanRecordCommand } from './PlanRecordCommand';

type Save = (plan: ProjectData) => Promise<void>;

/**
 * A save was refused, since others have stored the plan after it was opened here. Where both have changed different things
 * of it, all of that stays, and nobody has to choose. Where both have drawn, the user does.
 * @param refusal why, and when the others have stored it
 * @param save stores the plan, or as it was opened anew
 * @returns whether the server has answered what was asked of it for that
 */
export async function joinOthers(
  plan: ProjectData,
  { edit_time, reason }: { readonly edit_time: string; readonly reason: string },
  save: Save,
): Promise<boolean> {
  const { order, project } = DWConfig.instance;
  const load = new PlanRecordCommand(plan);
  await runLoads([load], { unasked: true });
  const isKnown = load.success && (!order.recID || (await renewOrder(plan)));
  if (load.lost || isKnown === null) return false;
  const { record } = load;
  const isOpen = isKnown && project.data === plan;
  if (isOpen && Number(record.drawn_time) <= Number(plan.edit_time)) {
    takeCard(plan, record);
    await save(plan);
  } else if (isOpen && order.recID && !ReferLogics.instance.project.isRedrawn) await takeDrawing(plan, record, save);
  else if (await askToOverwrite(reason, plan, record)) {
    plan.edit_time = edit_time;
    await save(plan);
  }
  return true;
}

/** The line of an order goes on with the others' drawing, and with what was typed for it here. */
async function takeDrawing(plan: ProjectData, record: JsonMap, save: Save): Promise<void> {
  const { order, project } = DWConfig.instance;
  const logics = ReferLogics.instance;
  const { rec } = order;
  const [people, line] = [unsavedPeople(), rec.unsaved];
  const open = new ProjectOpenCommand(plan.id, { loadOrder: false, record });
  await runLoads([new ProjectCloseCommand(false), open], { limit: 1 });
  const latest = project.data;
  if (!open.opened || !latest) return; // the user knows why, and what was typed is offered again
  takePeople(people);
  assign(rec, line);
  assign(latest, pick(plan, 'user', 'tel'));
  latest.takeLine(rec);
  logics.project.invalidateFacts();
  await save(latest);
  if (latest.saveSuccess) logics.project.leaveDevice(plan);
  CVPrompt.show(`${String(record.edit_name ?? '')} 已修改该方案，现在显示的是最新的方案！`);
}

/**
 * A price that the other has agreed on with the customer goes with their drawing.
 * @param theirs what the server says of it
 * @returns whether the user wants their drawing in its place
 */
function askToOverwrite(reason: string, { totalPrice }: ProjectData, theirs: JsonMap): Promise<boolean> {
  const price = Number(theirs.price) || 0;
  const isLost = price > 0 && price !== totalPrice;
  const loss = isLost ? `\n覆盖后，报价由对方的￥${price.toFixed(2)}变为￥${totalPrice.toFixed(2)}。` : '';
  return new Promise((answer) => {
    const copy = (): void => {
      answer(false);
      ReferLogics.instance.project.saveAs();
    };
    CVAlert.show(
      '提示',
      `${reason}。您的修改还没有保存，要另存为新方案，还是覆盖对方的修改？${loss}`,
      null,
      { label: '另存', callback: copy },
      { label: '覆盖', callback: () => answer(true) },
      { label: '取消', callback: () => answer(false) },
    );
  });
}

/** Lists of plans change how one is called and whom it is for. What was typed here stays. */
function takeCard(plan: ProjectData, record: JsonMap): void {
  const { order } = DWConfig.instance;
  const typed = unsavedPeople();
  if (order.placable) {
    const known = order.data?.people?.customer ?? {};
    takeCustomer(customerOf(record));
    keepPeople();
    tellReplaced('方案', [known], typed.customer, peopleNow().customer);
    takePeople(typed);
    ReferLogics.instance.customer.showCustomer();
  }
  const text = (key: string): string => String(record[key] ?? '');
  const { label: user = text('customername'), tel = text('customertel') } = typed.customer;
  const [label, orderRemark, edit_time] = ['planname', 'order_remark', 'edit_time'].map(text);
  assign(plan, { label, user, tel, orderRemark, edit_time });
}
