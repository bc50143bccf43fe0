import { noteCasing } from '@edit/document/casing/noteCasing';
import { phone } from '@phone/platform/Phone';
import { platformAddress } from '../requests/askPlatform';
import { once } from '../requests/once';
import { httpGet, httpPost } from '../requests/plusHttp';
import type { OrderGoodsLine } from './records';

/**
 * For the question whether a line may go: what else of its opening goes with it. Null where there is nothing to ask: a second
 * press meanwhile would take the place of the first, and who has left the page doesn't expect a question on another one.
 */
export const casingOf = ({ plan_id: id }: OrderGoodsLine): Promise<string | null> =>
  once('casing', async () => {
    if (['', '0'].includes(String(id ?? ''))) return ''; // entered by hand
    const { top: page } = phone.pages;
    const plan = await httpPost(platformAddress('userplan', 'getone'), { id });
    const note = await noteCasing(plan?.data.datas, async (address) => (await httpGet<unknown>(address))?.data);
    return phone.pages.top === page ? note : null;
  });
