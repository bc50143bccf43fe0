import { createHash } from 'node:crypto';
import { checkStore } from './checks/checkStore';
import { CATEGORIES } from './definitions/catalog';
import { TECHNICS_TYPES } from './definitions/materials';
import { CORNER_PACK_RULES, PACK_RULES, PACK_RULE_NUMBERS } from './definitions/options';
import { ACCOUNTS, customers, DEALERS, ORDER_TYPES, PRINTS, REGIONS, SETTINGS, STORE } from './definitions/parties';
import { deriveTree } from './derivation/catalogTree';
import { DemoFiles } from './derivation/DemoFiles';
import { addSampleDrawings } from './derivation/drawings';
import { deriveCornerMaterials, deriveEdgeMaterials, deriveSashBarMaterials } from './derivation/edgeMaterials';
import { deriveFilms } from './derivation/films';
import { deriveOptions, deriveQuotation } from './derivation/formulas';
import { deriveColours, deriveFills, deriveHardware } from './derivation/materials';
import { deriveOrders, deriveSampleWindows } from './derivation/orders';
import { deriveModels, derivePlans } from './derivation/plans';
import { deriveSchemes } from './derivation/schemes';
import { deriveSections, membersOf } from './derivation/sections';
import { deriveSeriesSections } from './derivation/seriesSections';
import { derivePublishedModels } from './models/deriveModels';

/**
 * The demo store: everything a dealer needs to draw, quote and sell a window, as plain records.
 *
 *     const demo = buildDemoStore();
 *
 * Each table holds the records of one reply list in the form in which they leave: `demo.frames` answers
 * frameinfo/alllist, `demo.sections` answers materiel/list and sysmaterials/list, and so on; the comment at
 * a table names its calls and the keys by which they filter. A reply is therefore a filter over a table:
 *
 *     // frameinfo/alllist with pro_id=1101
 *     demo.frames.filter((frame) => frame.pro_id === '1101')
 *
 * Ids and the keys of filters are texts. Pictures and drawings are named by their path in `files`; a client needs
 * full addresses, which `withAddresses(records, base)` puts into any reply.
 *
 * Building takes a few milliseconds, writes nothing, and gives the same records every time; pictures are drawn when
 * their `body` is first read. The records are shared: copy before changing one.
 */
export interface DemoStore {
  /** Hash of all records as text: the same between starts, another one when any record changes. */
  readonly revision: string;

  // People and places
  /** store/getone, stores/getone, stores/getStoreOne: the signed-in store. Also the first of `dealers`. */
  readonly store: DemoRecord;
  /** stores/searlist: the store and the dealers below it. */
  readonly dealers: readonly DemoRecord[];
  /** setting/list, setting/listone. */
  readonly settings: DemoRecord;
  /** Sign-in names with role and rights; passwords are settings of the server. */
  readonly accounts: readonly DemoAccount[];
  /** client/list; `clerk_id` names the clerk who made the record. */
  readonly customers: readonly DemoRecord[];
  /** get_allarea: three levels of `{ value, label, children }`. */
  readonly regions: readonly DemoRecord[];
  /** basic_formType/getlist as it stands; getapi/form_type answers one object for each entry. */
  readonly orderTypes: Readonly<Record<string, string>>;
  /** printinfo/getlist. */
  readonly prints: readonly DemoRecord[];
  /** index/setimg: pictures of the welcome page. */
  readonly banners: readonly DemoRecord[];
  /** setprint_setting/getone: pictures of the phone's home. */
  readonly adverts: readonly DemoRecord[];

  // Catalog tree
  /** brands/search as it stands: `productsys` holds the series of a brand, `products` the products of a series. */
  readonly brands: readonly DemoRecord[];
  /** productsys/list, productsys/syscolor; by `ids`, `brand_id`. Without `products`. */
  readonly series: readonly DemoRecord[];
  /** products/list; by `ids`, `sys_id`. */
  readonly products: readonly DemoRecord[];
  /** window_type/getlist: the tree of the window library's categories. */
  readonly categories: readonly DemoRecord[];
  /** window_library/secondlist, window_library/getone; `jsondata` is the path of the model's plan in `files`. */
  readonly models: readonly DemoRecord[];

  // Schemes
  /** frameinfo/alllist; by `ids`, `pro_id`. */
  readonly frames: readonly DemoRecord[];
  /** stickinfo/alllist; by `ids`, `pro_id`. */
  readonly mullions: readonly DemoRecord[];
  /** leafall/leafallinfo; by `ids`, `pro_id`. */
  readonly leaves: readonly DemoRecord[];
  /** transferinfo/alllist; by `ids`. */
  readonly transfers: readonly DemoRecord[];
  /** systurn/alllist; by `sys_id`. */
  readonly corners: readonly DemoRecord[];
  /** mullioninfo/alllist; by `sys_id`. */
  readonly sashMullions: readonly DemoRecord[];

  // Materials
  /** materiel/list; by `ids`, `codenum`. */
  readonly sections: readonly DemoRecord[];
  /** sysmaterials/list; by `sys_id`. A profile that two series use stands here twice. */
  readonly seriesSections: readonly DemoRecord[];
  /** materiel_combine/getJson: the members of a combined profile under its id. */
  readonly members: Readonly<Record<string, DemoRecord>>;
  /** sapwood/getall; by `ids`, `sys_id`. */
  readonly edgeMaterials: readonly DemoRecord[];
  /** systurn/getall; by `ids` (of `turn_id`), `sys_id`. */
  readonly cornerMaterials: readonly DemoRecord[];
  /** leafsingle_boli/sysgetall; by `ids`. */
  readonly glassSchemes: readonly DemoRecord[];
  /** glass/list with `materieltype` 91; by `ids`, `codenum`. */
  readonly glasses: readonly DemoRecord[];
  /** glass/list without `materieltype`; by `ids`, `codenum`. */
  readonly screens: readonly DemoRecord[];
  /** guard/list; by `ids`. */
  readonly meshes: readonly DemoRecord[];
  /** glassType/list; by `ids`. */
  readonly technics: readonly DemoRecord[];
  /** basic_glassType/basic_list as it stands. */
  readonly technicsTypes: Readonly<Record<string, string>>;
  /** metal/list; by `mids` (ids), `codenum1` (of `codenum`). */
  readonly hardware: readonly DemoRecord[];
  /** materiel_packet/getmall; by `ids`, `codenum`. */
  readonly packs: readonly DemoRecord[];
  /** modelshow/datainfo; by `mz_id` (ids). */
  readonly hardwareModels: readonly DemoRecord[];
  /** color/searlist by `ids`, color/list. */
  readonly colours: readonly DemoRecord[];
  /** syscolor/syslist; by `sys_id`. One record for each side that a colour may have. */
  readonly seriesColours: readonly DemoRecord[];

  // Options and quotation
  /** order_options/list by `sys_id`. */
  readonly orderOptions: readonly DemoRecord[];
  /** turn_order_options/list by `turn_id`. */
  readonly cornerOptions: readonly DemoRecord[];
  /** package/list by `sys_id`. */
  readonly packRules: readonly DemoRecord[];
  /** The `pakc_rules` beside the list of package/list. */
  readonly packRuleNumbers: readonly number[];
  /** systurn/packageList by `sys_id`. */
  readonly cornerPackRules: readonly DemoRecord[];
  /** sysoffer/list; by `type` and `sys_id` ("ZJL" comes without a series). */
  readonly priceItems: readonly DemoRecord[];
  /** object_limit/list; the same. */
  readonly limits: readonly DemoRecord[];
  /**
   * The …_calculation/list calls; by `sys_id` and `type`, which the path tells: frame K, stick T, leafall ZS,
   * transfer ZHK, turn ZJL, leafsingle D for `leaf_type` 0 and S for all others.
   */
  readonly budgets: readonly DemoRecord[];

  /** orders/list of the platform and the ERP server, to begin with. */
  readonly orders: readonly DemoOrder[];
  /** video/getList, video/getListOne; by `v_type`. */
  readonly films: readonly DemoRecord[];
  /** yc/getList. */
  readonly sampleWindows: readonly DemoRecord[];

  /** userplan/list and userplan/getone of a store that has just been set up; from then on they are its users'. */
  readonly plans: readonly DemoPlan[];

  /** 3D models that customers open by a link; `model` and `animation` are their paths in `files`, `u` goes into the link. */
  readonly publishedModels: readonly DemoRecord[];

  /** Pictures, textures, section drawings and library plans by path (all below `data/upload/demo/`). */
  readonly files: ReadonlyMap<string, DemoFile>;
}

export interface DemoRecord {
  readonly [key: string]: unknown;
}

/** One record for each store that somebody works for. */
export interface DemoAccount {
  readonly name: string;
  /** The demo's own store where it is left out. */
  readonly store_id?: string;
  readonly truename: string;
  readonly mobile: string;
  /** Name of the linked account of a chat app. */
  readonly wx_name?: string;
  /** "1" owner or manager, "2" clerk. */
  readonly is_clerk: string;
  readonly clerk_id: string;
  /** "2": sees factory orders. */
  readonly is_f_order: string;
  /** "1", or left out: a clerk may look at the customers of others. */
  readonly lock_customer?: string;
  /** "2": a clerk sees own orders only. */
  readonly is_storeorder?: string;
  /** Other than "1": may not use the app. */
  readonly is_allowapp: string;
}

export interface DemoPlan {
  readonly id: string;
  readonly clerk_id: string;
  /** Named by its first plan. */
  readonly folder?: { readonly id: string; readonly name: string };
  /** In seconds since 1970. */
  readonly created: number;
  readonly record: DemoRecord;
  /** The plan file, as text. */
  readonly scheme: string;
  /** Its price sheet, as text, once the plan has passed a validation. */
  readonly price?: string;
  /** Path of its thumbnail. */
  readonly picture: string;
}

export interface DemoOrder {
  readonly id: string;
  readonly state: string;
  /** One of the factory's own. */
  readonly isFactory: boolean;
  readonly clerk_id: string;
  /** In seconds since 1970. */
  readonly created: number;
  readonly isIntention: boolean;
  /** Id of the store's order that a factory's belongs to. */
  readonly source: string | null;
  /** Ids of the plans that its lines are copied from; those of `deleted` have been taken out again. */
  readonly plans: readonly string[];
  readonly deleted: readonly string[];
  readonly count: number;
  /** Paths of files. */
  readonly photos: readonly string[];
  readonly record: DemoRecord;
}

export interface DemoFile {
  /** Media type. */
  readonly type: string;
  /** Made at the first read and kept. */
  readonly body: Uint8Array;
}

/** Throws when the definitions contradict each other, naming the record. */
export function buildDemoStore(): DemoStore {
  const files = new DemoFiles();
  addSampleDrawings(files);
  const schemes = deriveSchemes(files);
  const sections = deriveSections(files);
  const quotation = deriveQuotation();
  const options = deriveOptions(schemes.corners);
  const tree = deriveTree(files);
  const seriesSections = tree.series.flatMap(({ id }) =>
    deriveSeriesSections(id, sections, schemes, quotation.budgets, options.orderOptions),
  );
  const eachSeries = <T extends object>(records: readonly T[]): (T & { sys_id: string })[] =>
    tree.series.flatMap(({ id }) => records.map((record) => ({ sys_id: id, ...record })));

  const store = { ...STORE, store_label: tree.brands[0]!.brand_logo };
  const models = deriveModels(files);
  const tables = {
    store,
    dealers: [store, ...DEALERS],
    settings: SETTINGS,
    accounts: ACCOUNTS,
    customers: customers() as DemoRecord[],
    regions: REGIONS,
    orderTypes: ORDER_TYPES,
    prints: PRINTS,
    banners: ['day', 'evening'].map((name) => ({ img_name: files.photo(name) })),
    adverts: ['tall'].map((name) => ({ img_name: files.photo(name) })),
    ...tree,
    categories: CATEGORIES,
    models,
    films: deriveFilms(files),
    orders: deriveOrders(),
    sampleWindows: deriveSampleWindows(models),
    publishedModels: derivePublishedModels(files),
    ...schemes,
    sections: sections.map((section) => seriesSections.find(({ id }) => id === section.id) ?? section),
    seriesSections,
    members: Object.fromEntries(
      sections.filter(({ mids }) => mids).map(({ id }) => [id, { tracksInfo: membersOf(id)! }]),
    ),
    edgeMaterials: [
      ...tree.series.flatMap(({ id }) => deriveEdgeMaterials(id, schemes)),
      ...deriveSashBarMaterials(schemes),
    ],
    cornerMaterials: deriveCornerMaterials(schemes.corners),
    ...deriveFills(files),
    technicsTypes: TECHNICS_TYPES,
    ...deriveHardware(files),
    ...deriveColours(files),
    ...options,
    packRules: eachSeries(PACK_RULES),
    packRuleNumbers: PACK_RULE_NUMBERS,
    cornerPackRules: CORNER_PACK_RULES.map((rule) => ({
      sys_id: schemes.corners.find(({ id }) => id === rule.turn_id)?.sys_id,
      ...rule,
    })),
    ...quotation,
  };
  const revision = createHash('sha256').update(JSON.stringify(tables)).digest('hex').slice(0, 16);
  const demo = { revision, ...tables, plans: derivePlans(files), files: files.files };
  checkStore(demo);
  return demo;
}
