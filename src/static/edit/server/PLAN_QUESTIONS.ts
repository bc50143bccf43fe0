import { parseMap } from '@edit/framework/records/VO';
import type { Fields } from './http/request';
import type { Question } from './http/START_QUESTIONS';
import { ALL, type ID, UNLIMITED, uniqueIDs } from './requestIDs';

const COLOURS = 999999;

/** What a series is drawn with: the calls, and what each is told. */
export const SERIES_LISTS = {
  packs: { path: 'package/list', fields: (sys_id: string): Fields => ({ pageSize: UNLIMITED, sys_id }) },
  cornerPacks: { path: 'systurn/packageList', fields: (sys_id: string): Fields => ({ pageSize: UNLIMITED, sys_id }) },
  corners: { path: 'systurn/alllist', fields: (sys_id: string): Fields => ({ sys_id }) },
  colours: { path: 'syscolor/syslist', fields: (sys_id: string): Fields => ({ pageSize: COLOURS, sys_id }) },
  orderOptions: { path: 'order_options/list', fields: (sys_id: string): Fields => ({ pageSize: ALL, sys_id }) },
} as const;

/** Designs, by their ids or by the product that offers them. */
export const DESIGN_LISTS = {
  frame: 'frameinfo/alllist',
  leaf: 'leafall/leafallinfo',
  stick: 'stickinfo/alllist',
} as const;

const idsOf = (list: unknown): string[] => uniqueIDs(Array.isArray(list) ? (list as ID[]) : []);

/**
 * What the editor is going to ask when it opens a plan, as far as the plan itself tells. The page sends these questions
 * while the editor is still on its way; its loads take them from the same lists, and find the answers.
 * @param reply what the server has answered to the question for the plan
 */
export function planQuestions(erpHost: string | null, reply: unknown): Question[] {
  const { resources } = parseMap(parseMap(parseMap(reply)?.datas)?.jsondata) ?? {};
  const { frames, scheme, series } = parseMap(resources) ?? {};
  const ask = (path: string, fields: Fields): Question => [`${erpHost}api/${path}`, fields, { cache: true }];
  const kinds = Object.entries(DESIGN_LISTS);
  const designs = kinds.flatMap(([kind, path]) => {
    const ids = idsOf(parseMap(scheme)?.[kind]).join();
    return ids ? [ask(path, { ids })] : [];
  });
  const lists = idsOf(series).flatMap((id) =>
    Object.values(SERIES_LISTS).map(({ fields, path }) => ask(path, fields(id))),
  );
  // Last, since the drawing can do without: what else its product offers.
  const main = Array.isArray(frames) ? frames.map(parseMap).find((frame) => frame?.main) : null;
  const [product] = uniqueIDs([main?.productID as ID]);
  const offers = product ? kinds.map(([, path]) => ask(path, { ispublish: 1, pro_id: product })) : [];
  return [...lists, ...designs, ...offers];
}
