import { CVAlert } from '@edit/framework/messages/CVAlert';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { isNewerOf } from '@edit/workflow/kept/KeptPlanTable';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';

let isStanding = false;

/** The user is being told already: a network that goes and comes meanwhile is no reason to say it again. */
export const isTellingOfKeptPlans = (): boolean => isStanding;

/** Says that plans on this device wait for a server, now that there is one. */
export async function tellOfKeptPlans(): Promise<void> {
  const { data } = DWConfig.instance.project;
  // Who has opened the plan of one was asked about that.
  const { length } = (await LocalPlanUtil.list()).filter((plan) => plan.isWanted && !isNewerOf(plan, data));
  if (!length || isStanding) return;
  isStanding = true;
  const end = (): void => void (isStanding = false);
  const show = (): void => {
    end();
    showKeptPlans();
  };
  const question = `有 ${length} 个方案保存在本地，打开并保存后才会上传到服务器。`;
  CVAlert.show('提示', question, null, { label: '查看', callback: show }, { label: '取消', callback: end });
}

/** The user has come for them, and has heard of them in the app. */
export const showKeptPlans = (): void => ReferLogics.instance.menu.open();
