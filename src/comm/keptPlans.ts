import { parseMap } from '@edit/framework/records/VO';
import { phone } from '@phone/platform/Phone';
import { BrowserPlanTable, type KeptPlan } from '@shared/plans/KeptPlanTable';
import { accountOf } from './account/renewSession';

interface Kept {
  readonly name: string;
  readonly id?: string;
  readonly order_id?: string;
  readonly rec_id?: string;
}

async function ownPlans(): Promise<readonly KeptPlan[]> {
  return (await new BrowserPlanTable().all()).filter(({ owner }) => owner === accountOf());
}

/**
 * Asks before an order whose plans have unsaved changes on this device: it would be made without them.
 * @param names of the plans, by their ids
 * @param order that they are in already. New windows for it may also be unsaved
 * @returns whether it may go on
 */
export async function mayOrder(names: ReadonlyMap<string, string>, order = ''): Promise<boolean> {
  const kept = (await ownPlans()).map(({ file }) => ({ name: String(file.label), ...parseMap(file.record) }) as Kept);
  const drawn = [...names].filter(([plan]) => kept.some(({ id }) => id === plan)).map(([, name]) => name);
  const added = kept.filter(({ order_id, rec_id }) => order && order_id === order && !rec_id);
  const outdated = [...drawn, ...new Set(added.map(({ name }) => `新子订单“${name}”`))];
  const content = `${outdated.join('、')} 在本地有未上传的修改，不会用于该订单。是否继续？`;
  return !outdated.length || phone.ask({ title: '提示', content });
}

/** How many plans wait on this device for the user to open and save them. */
export const countKeptPlans = async (): Promise<number> => (await ownPlans()).filter(({ isWanted }) => isWanted).length;
