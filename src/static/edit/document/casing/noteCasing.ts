import { PocketType } from '@edit/codes/PocketType';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';

/** For who is asked whether a line of an order may go. */
export const WITH_CASING = '（含整个洞口的包套）';

/**
 * Of the lines that a plan was split into one has the casing of the whole opening.
 * @param plan of the line, as its server says; anything else when it didn't come
 * @param load fetches what was answered for it
 */
export async function noteCasing(plan: unknown, load: (address: string) => Promise<unknown>): Promise<string> {
  const { jsondata, order_file } = parseMap(plan) ?? {};
  const design = parseMap(jsondata);
  if (design && !design.hosts) return '';
  const answers = order_file ? await load(String(order_file)) : null;
  if (!design || !Array.isArray(answers)) return '（如含整个洞口的包套，将一并删除）';
  const hosts = String(design.hosts).split(',');
  const isWrapped = (answers as readonly JsonMap[]).some(
    ({ hostID, value, variable }) =>
      variable === 'btlx' && value !== PocketType.POCKET_NONE && hosts.includes(String(hostID)),
  );
  return isWrapped ? WITH_CASING : '';
}
