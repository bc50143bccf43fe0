import { CVAlert } from '@edit/framework/messages/CVAlert';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { LocalPlanUtil } from '@edit/workflow/LocalPlanUtil';

/** Says that plans on this device wait for a server, now that there is one. */
export async function tellOfKeptPlans(): Promise<void> {
  const { length } = (await LocalPlanUtil.list()).filter(({ isWanted }) => isWanted);
  if (!length) return;
  const show = { label: '查看', callback: () => ReferLogics.instance.menu.open() };
  const question = `有 ${length} 个方案保存在本地，打开并保存后才会上传到服务器。`;
  CVAlert.show('提示', question, null, show, { label: '取消', callback: null });
}
