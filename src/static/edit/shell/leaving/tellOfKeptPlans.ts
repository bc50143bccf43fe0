import { CVAlert } from '@edit/framework/messages/CVAlert';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { isNewerOf, type KeptPlan } from '@edit/workflow/kept/KeptPlanTable';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { StoredPlanFindCommand } from '@edit/workflow/StoredPlanFindCommand';

let isStanding = false;

/** The user is being told already: a network that goes and comes meanwhile is no reason to say it again. */
export const isTellingOfKeptPlans = (): boolean => isStanding;

/** Says that plans on this device wait for a server, now that there is one. */
export async function tellOfKeptPlans(): Promise<void> {
  const length = await countKept();
  if (!length || isStanding) return;
  isStanding = true;
  const end = (): void => void (isStanding = false);
  const show = (): void => {
    end();
    open();
  };
  const question = `有 ${length} 个方案保存在本地，打开并保存后才会上传到服务器。`;
  CVAlert.show('提示', question, null, { label: '查看', callback: show }, { label: '取消', callback: end });
}

/** The user has come for them, and has heard of them in the app. */
export async function showKeptPlans(): Promise<void> {
  await countKept(); // so that none is listed that the server has
  open();
}

const open = (): void => ReferLogics.instance.menu.open();

/** Those that no server has. Who has opened the plan of one was asked about that. */
async function countKept(): Promise<number> {
  let count = 0;
  const { data } = DWConfig.instance.project;
  const others = (await LocalPlanUtil.list()).filter((plan) => plan.isWanted && !isNewerOf(plan, data));
  for (const plan of others) if (!(await dropStored(plan))) count++;
  return count;
}

/** Only earlier versions have kept plans without what the server says of them. */
async function dropStored({ file, id }: KeptPlan): Promise<boolean> {
  if (file.record) return false;
  const find = new StoredPlanFindCommand(file);
  await runLoads([find]);
  if (find.found) await LocalPlanUtil.remove(id);
  return find.found !== null;
}
