import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { assign } from '@edit/framework/records/assign';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { customerOf, keepPeople, takeCustomer, takePeople, unsavedPeople } from '../people';
import { PlanRecordCommand } from './PlanRecordCommand';

/**
 * A save was refused, since others have stored the plan after it was opened here. If they have only changed its name or
 * customer, that is taken over. If they have drawn, the user decides.
 * @param reason that the server has given
 * @returns whether the plan is to be saved once more; null without an answer
 */
export async function joinOthers(plan: ProjectData, reason: string): Promise<boolean | null> {
  const load = new PlanRecordCommand(plan);
  await runLoads([load], { unasked: true });
  const { record } = load;
  if (!load.success) return null;
  const isCard = DWConfig.instance.project.data === plan && Number(record.drawn_time) <= Number(plan.edit_time);
  if (!isCard && !(await mayOverwrite(reason))) return false;
  if (isCard) takeCard(plan, record);
  plan.edit_time = String(record.edit_time ?? '');
  return true;
}

function mayOverwrite(reason: string): Promise<boolean> {
  return new Promise((answer) => {
    const copy = (): void => {
      answer(false);
      ReferLogics.instance.project.saveAs();
    };
    CVAlert.show(
      '提示',
      `${reason}。您的修改还没有保存，要另存为新方案，还是覆盖对方的修改？`,
      null,
      { label: '另存', callback: copy },
      { label: '覆盖', callback: () => answer(true) },
      { label: '取消', callback: () => answer(false) },
    );
  });
}

/** Takes over name and customer, which others may change in lists of plans. What was typed here stays. */
function takeCard(plan: ProjectData, record: JsonMap): void {
  const typed = unsavedPeople();
  if (DWConfig.instance.order.placable) {
    takeCustomer(customerOf(record));
    keepPeople();
    takePeople(typed);
    ReferLogics.instance.customer.showCustomer();
  }
  const text = (key: string): string => String(record[key] ?? '');
  const { label: user = text('customername'), tel = text('customertel') } = typed.customer;
  assign(plan, { label: text('planname'), user, tel, orderRemark: text('order_remark') });
}
