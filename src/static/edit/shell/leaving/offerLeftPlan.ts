import { CVAlert } from '@edit/framework/messages/CVAlert';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { KeptPlan } from '@edit/workflow/KeptPlanTable';
import { LocalPlanUtil } from '@edit/workflow/LocalPlanUtil';
import { tellOfKeptPlans } from './tellOfKeptPlans';

/** For other windows to say that they still have a plan, in ms. */
const PATIENCE = 120;

/** Older browsers have none: then all that was left is offered. */
const others = typeof BroadcastChannel === 'undefined' ? null : new BroadcastChannel('plans');
others?.addEventListener('message', ({ data }: MessageEvent<{ ask?: string }>) => {
  const id = DWConfig.instance?.project.data?.localId;
  if (id && data.ask === id) others.postMessage({ open: id });
});

/** A window that is only hidden has kept its plan, too. */
async function isOpenElsewhere(id: string): Promise<boolean> {
  if (!others) return false;
  return new Promise((resolve) => {
    const hear = ({ data }: MessageEvent<{ open?: string }>): void => void (data.open === id && settle(true));
    const settle = (isOpen: boolean): void => {
      others.removeEventListener('message', hear);
      resolve(isOpen);
    };
    others.addEventListener('message', hear);
    others.postMessage({ ask: id });
    setTimeout(() => settle(false), PATIENCE);
  });
}

/** Offers what was open and unsaved when its page went away, the latest first. Then the user hears of what else is here. */
export async function offerLeftPlan(): Promise<void> {
  const left = (await LocalPlanUtil.list()).filter(({ isWanted }) => !isWanted);
  for (const plan of left) if (!(await isOpenElsewhere(plan.id))) return ask(plan);
  await tellOfKeptPlans();
}

function ask(plan: KeptPlan): void {
  const { file, id } = plan;
  const { project } = ReferLogics.instance;
  const drop = (): void => void LocalPlanUtil.remove(id).then(offerLeftPlan);
  CVAlert.show(
    '提示',
    `方案“${String(file.label)}”上次没有保存，是否恢复？`,
    null,
    { label: '是', callback: () => project.leave(() => project.openKept(plan)) },
    { label: '否', callback: drop },
    { label: '取消', callback: null },
  );
}
