import { BrowserPlanTable } from '@edit/workflow/KeptPlanTable';
import { phone } from '@phone/platform/Phone';
import { accountOf } from './account/renewSession';
import { isDesigning, startDesign } from './designWeb';
import { once } from './once';

/**
 * Plans that the editor has kept on this device can go to the server now. While it is open, it says so itself. A network
 * that goes and comes again before the user has answered is no second question.
 */
export const tellOfKeptPlans = (): Promise<unknown> =>
  once('kept plans', async () => {
    const all = await new BrowserPlanTable().all();
    const { length } = all.filter(({ isWanted, owner }) => isWanted && owner === accountOf());
    if (!length || isDesigning()) return;
    const content = `有 ${length} 个方案保存在本地，打开并保存后才会上传到服务器。`;
    if (await phone.ask({ title: '提示', content })) startDesign({ kept_plans: '1' });
  });
