import { FanType } from '@edit/codes/FanType';
import { PartCode } from '@edit/codes/PartCode';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { DESIGN_LISTS, MATERIAL_LISTS, SERIES_LISTS } from './CATALOG_LISTS';
import type { Fields } from './http/request';
import type { Question } from './http/START_QUESTIONS';
import { type ID, uniqueIDs } from './requestIDs';

type Materials = Partial<Record<keyof typeof MATERIAL_LISTS, readonly unknown[]>>;

const mapsOf = (list: unknown): JsonMap[] =>
  Array.isArray(list) ? (list as unknown[]).map(parseMap).filter((map) => map !== null) : [];

const idsOf = (list: unknown): string[] => uniqueIDs(Array.isArray(list) ? (list as ID[]) : []);

function hardwareOf(owners: readonly JsonMap[]): Materials {
  const slots = owners.flatMap(({ metals }) => mapsOf(metals));
  const presets = (isPack: boolean): unknown[] =>
    slots.filter(({ type }) => (Number(type) === 2) === isPack).map(({ default_metal_id }) => default_metal_id);
  return { metals: presets(false), packs: presets(true) };
}

function leafMaterials(leafs: readonly JsonMap[]): Materials {
  const fans = leafs.flatMap((leaf) => mapsOf(leaf.fans));
  const fills = (...types: readonly number[]): string[] =>
    fans
      .filter(({ leaf_type }) => types.includes(Number(leaf_type)))
      .flatMap(({ fill }) => String(parseMap(fill)?.option_ids ?? '').split(','));
  return {
    ...hardwareOf(fans),
    transfers: leafs.flatMap(({ conver_arr }) => mapsOf(conver_arr).map(({ conver_id }) => conver_id)),
    makeUps: fills(FanType.BRIGHT, FanType.GLASS),
    screens: fills(FanType.YARN),
  };
}

/** The materials that the records of a list name, by the call that brings them. */
const NAMED: Readonly<Record<string, (records: readonly JsonMap[]) => Materials>> = {
  [DESIGN_LISTS.frame]: hardwareOf,
  [DESIGN_LISTS.leaf]: leafMaterials,
  [MATERIAL_LISTS.packs.path]: (packs) => ({
    metals: packs.flatMap(({ accessories_id, metal_ids }) => [
      accessories_id,
      ...mapsOf(metal_ids).map(({ id }) => id),
    ]),
  }),
  [MATERIAL_LISTS.makeUps.path]: (makeUps) => ({
    glasses: makeUps.flatMap(({ layers }) => mapsOf(layers).map(({ default_glass_id }) => default_glass_id)),
    technics: makeUps.flatMap((makeUp) => [makeUp.default_technics_id, ...idsOf(makeUp.option_technics_ids)]),
  }),
};

/** Where the server's record of a plan names the files that it keeps beside the plan. */
const SHEETS = ['pricejson_file', 'pricejson_store_file', 'order_file'];

const askFile = (url: unknown): Question[] => (url ? [[String(url), null]] : []);

/**
 * What the editor is going to ask when it opens a plan, as far as the plan and the answers tell. The page sends these
 * questions while the editor is still on its way; its loads take them from the same lists, and find the answers.
 */
export class PlanQuestions {
  constructor(private readonly erpHost: string | null) {}

  private ask(path: string, fields: Fields): Question {
    return [`${this.erpHost}api/${path}`, fields, { cache: true }];
  }

  private askFor(materials: Materials): Question[] {
    return Object.entries(materials).flatMap(([kind, list]) => {
      const { fields, path } = MATERIAL_LISTS[kind as keyof Materials];
      const ids = idsOf(list).join();
      return ids ? [this.ask(path, fields(ids))] : [];
    });
  }

  /**
   * @param reply what the server has answered to the question for the plan
   * @returns what the plan is made of, and what else its product offers, which the drawing can do without
   */
  begin(reply: unknown): { readonly needed: Question[]; readonly offered: Question[] } {
    const { jsondata, ...record } = parseMap(parseMap(reply)?.datas) ?? {};
    const { parts, resources } = parseMap(jsondata) ?? {};
    const { frames, scheme, series } = parseMap(resources) ?? {};
    const kinds = Object.entries(DESIGN_LISTS);
    const designs = kinds.flatMap(([kind, path]) => {
      const ids = idsOf(parseMap(scheme)?.[kind]).join();
      return ids ? [this.ask(path, { ids })] : [];
    });
    const all = mapsOf(parts);
    const { corners, ...others } = SERIES_LISTS;
    const posts = (id: string): Question => this.ask(corners.path, corners.fields(id));
    const hasPosts = all.some(({ code }) => code === PartCode.CORNER);
    const lists = idsOf(series).flatMap((id) => [
      ...Object.values(others).map(({ fields, path }) => this.ask(path, fields(id))),
      ...(hasPosts ? [posts(id)] : []),
    ]);
    const edges = all.filter(({ code }) => code !== PartCode.SECTION_CORNER).map(({ sapwoodID }) => sapwoodID);
    const { productID, seriesID } = mapsOf(frames).find(({ main }) => main) ?? {};
    return {
      needed: [...designs, ...this.askFor({ edges }), ...lists, ...SHEETS.flatMap((name) => askFile(record[name]))],
      offered: [
        ...(hasPosts ? [] : idsOf([seriesID]).map(posts)),
        ...idsOf([productID]).flatMap((pro_id) => kinds.map(([, path]) => this.ask(path, { ispublish: 1, pro_id }))),
      ],
    };
  }

  /** What follows from the answer to one of the questions for what the plan is made of. */
  goOn([url]: Question, reply: unknown): Question[] {
    const datas = parseMap(reply)?.datas;
    const records = mapsOf(Array.isArray(datas) ? datas : parseMap(datas)?.list);
    return this.askFor(NAMED[url.slice(`${this.erpHost}api/`.length)]?.(records) ?? {});
  }
}
