import { noteCasing } from '@edit/document/casing/noteCasing';
import { platformAddress } from '../requests/askPlatform';
import { once } from '../requests/once';
import { httpGet, httpPost } from '../requests/plusHttp';
import type { OrderGoodsLine } from './records';

/**
 * For the question whether a line may go: what else of its opening goes with it. Null for a second press meanwhile, whose
 * question would take the place of the first.
 */
export const casingOf = ({ plan_id: id }: OrderGoodsLine): Promise<string | null> =>
  once('casing', async () => {
    if (['', '0'].includes(String(id ?? ''))) return ''; // entered by hand
    const plan = await httpPost(platformAddress('userplan', 'getone'), { id });
    return noteCasing(plan?.data.datas, async (address) => (await httpGet<unknown>(address))?.data);
  });
