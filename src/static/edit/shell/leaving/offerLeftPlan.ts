import { CVAlert } from '@edit/framework/messages/CVAlert';
import { parseMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { formatDateTime } from '@edit/kit/dates';
import { type KeptPlan, localIdOf } from '@edit/workflow/kept/KeptPlanTable';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { claim, isOpenElsewhere } from '@edit/workflow/kept/openElsewhere';
import { tellOfKeptPlans } from './tellOfKeptPlans';

/**
 * Offers what was open and unsaved when its page went away: first what this window had, since a browser opens all of them
 * again, then the latest. Then the user hears of what else is here.
 */
export async function offerLeftPlan(): Promise<void> {
  const open = DWConfig.instance.project.data?.localId; // drawn on while an earlier question stood
  const left = (await LocalPlanUtil.list()).filter((plan) => !plan.isWanted && localIdOf(plan) !== open);
  left.sort((a, b) => Number(LocalPlanUtil.isOwn(b)) - Number(LocalPlanUtil.isOwn(a)));
  for (const plan of left) if (!(await isOpenElsewhere(localIdOf(plan)))) return ask(plan);
  await ReferLogics.instance.project.offerKept(() => void tellOfKeptPlans());
}

/**
 * Several windows may be called the same, or one was left in two tabs, and whoever has come for an order mustn't draw in
 * another one unawares.
 */
function questionOf({ file, time }: KeptPlan): string {
  const record = parseMap(file.record) ?? {};
  const name = file.label ? `方案“${String(file.label)}”` : '新方案';
  const whose = record.order_id ? [`订单 ${String(record.order_sn ?? '')}`, record.buyer_name] : [file.customername];
  const facts = [...whose, formatDateTime(new Date(time), 'MM-dd hh:mm')].filter(Boolean).join('，');
  const { data: order, orderID } = DWConfig.instance.order;
  const isLeft = orderID && String(record.order_id || '') !== orderID;
  const warning = isLeft
    ? `恢复后将离开当前订单 ${[order?.order_sn, order?.customer].filter(Boolean).join('，')}。`
    : '';
  return `${name}（${facts}）上次没有保存，是否恢复？${warning}`;
}

function ask(plan: KeptPlan): void {
  claim(LocalPlanUtil.isOwn(plan) ? localIdOf(plan) : '');
  const { project } = ReferLogics.instance;
  const restore = async (): Promise<void> => {
    if (!(await project.openKept(plan))) await offerLeftPlan(); // another window may have asked, too
  };
  const drop = async (): Promise<void> => {
    if (!(await isOpenElsewhere(localIdOf(plan)))) await LocalPlanUtil.drop(plan);
    await offerLeftPlan();
  };
  const answer = (go?: () => Promise<void>) => (): void => {
    claim('');
    void go?.();
  };
  CVAlert.show(
    '提示',
    questionOf(plan),
    null,
    { label: '是', callback: answer(restore) },
    { label: '删除', callback: answer(drop) },
    { label: '取消', callback: answer(() => project.offerKept()) },
  );
}
