import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { renewOrder } from '../orders/renewOrder';
import { tellReplaced } from '../orders/tellReplaced';
import { customerOf, keepPeople, peopleNow, takeCustomer, takePeople, unsavedPeople } from '../people';
import { ProjectCloseCommand } from '../ProjectCloseCommand';
import { ProjectOpenCommand } from '../ProjectOpenCommand';
import { PlanRecordCommand } from './PlanRecordCommand';

/**
 * A save was refused, since others have stored the plan after it was opened here. Where both have changed different things
 * of it, all of that stays, and nobody has to choose.
 * @param save stores the plan, or as it was opened anew
 * @returns true when they are joined, what the server says of the other's plan where both have drawn, and null when no answer
 *   has come
 */
export async function joinOthers(
  plan: ProjectData,
  save: (plan: ProjectData) => Promise<void>,
): Promise<true | JsonMap | null> {
  const { order, project } = DWConfig.instance;
  const logics = ReferLogics.instance;
  const load = new PlanRecordCommand(plan);
  await runLoads([load], { unasked: true });
  const isKnown = load.success && (!order.recID || (await renewOrder(plan)));
  if (load.lost || isKnown === null) return null;
  if (!isKnown || project.data !== plan) return load.record;
  const { drawn_time, edit_name } = load.record;
  if (Number(drawn_time) <= Number(plan.edit_time)) {
    takeCard(plan, load.record);
    await save(plan);
    return true;
  }
  if (!order.recID || logics.project.isRedrawn) return load.record;
  const { rec } = order;
  const [people, line] = [unsavedPeople(), rec.unsaved];
  const open = new ProjectOpenCommand(plan.id, { loadOrder: false, record: load.record });
  await runLoads([new ProjectCloseCommand(false), open], { limit: 1 });
  const latest = project.data;
  if (!open.opened || !latest) return true; // the user knows why, and what was typed is offered again
  takePeople(people);
  assign(rec, line);
  assign(latest, pick(plan, 'user', 'tel'));
  latest.takeLine(rec);
  logics.project.invalidateFacts();
  await save(latest);
  if (latest.saveSuccess) logics.project.leaveDevice(plan);
  CVPrompt.show(`${String(edit_name ?? '')} 已修改该方案，现在显示的是最新的方案！`);
  return true;
}

/**
 * A price that the other has agreed on with the customer goes with their drawing.
 * @param theirs what the server says of it
 * @returns whether the user wants their drawing in its place
 */
export function askToOverwrite(reason: string, { totalPrice }: ProjectData, theirs: JsonMap): Promise<boolean> {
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
    tellReplaced('方案', known, typed.customer, peopleNow().customer);
    takePeople(typed);
    ReferLogics.instance.customer.showCustomer();
  }
  const text = (key: string): string => String(record[key] ?? '');
  const { label: user = text('customername'), tel = text('customertel') } = typed.customer;
  const [label, orderRemark, edit_time] = ['planname', 'order_remark', 'edit_time'].map(text);
  assign(plan, { label, user, tel, orderRemark, edit_time });
}
