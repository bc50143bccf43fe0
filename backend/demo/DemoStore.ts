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
 * them absolute, which `withAddresses(records, base)` does for any reply.
 *
 * Building takes a few milliseconds, reads and writes nothing, and gives the same records every time; pictures are
 * drawn when their `body` is first read. The records are shared: copy before changing one.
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
  /** printinfo/getlist; `domain` is the server's own address, without a closing "/". */
  readonly prints: readonly DemoRecord[];
  /** index/setimg: pictures of the welcome page. */
  readonly banners: readonly DemoRecord[];

  // Catalog tree
  /** brands/search as it stands: `productsys` holds the series of a brand, `products` the products of a series. */
  readonly brands: readonly DemoRecord[];
  /** productsys/list, productsys/syscolor; by `ids`, `brand_id`. Without `products`. */
  readonly series: readonly DemoRecord[];
  /** products/list; by `ids`, `sys_id`. */
  readonly products: readonly DemoRecord[];
  /** window_type/getlist: the tree of the window library's categories. */
  readonly categories: readonly DemoRecord[];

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
  /** materiel/list by `ids` or `codenum`; sysmaterials/list by `sys_id`. */
  readonly sections: readonly DemoRecord[];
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

  /** Pictures, textures and section drawings by path (all below `data/upload/demo/`). */
  readonly files: ReadonlyMap<string, DemoFile>;
}

export interface DemoRecord {
  readonly [key: string]: unknown;
}

export interface DemoAccount {
  readonly name: string;
  readonly truename: string;
  readonly mobile: string;
  /** "1" owner or manager, "2" clerk. */
  readonly is_clerk: string;
  readonly clerk_id: string;
  /** "2": sees factory orders. */
  readonly is_f_order: string;
  /** Other than "1": may not use the app. */
  readonly is_allowapp: string;
}

export interface DemoFile {
  /** Media type. */
  readonly type: string;
  /** Made at the first read and kept. */
  readonly body: Uint8Array;
}

const FILES = 'data/upload/demo/';

/** A copy of a reply in which every path of a demo file stands behind `base` ("http://host:port/"). */
export function withAddresses<T>(value: T, base: string): T {
  if (typeof value === 'string') return (value.startsWith(FILES) ? base + value : value) as T;
  if (Array.isArray(value)) return value.map((item) => withAddresses(item, base)) as T;
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, withAddresses(item, base)])) as T;
}

export function buildDemoStore(): DemoStore {
  return {
    revision: '0',
    store: {},
    dealers: [],
    settings: {},
    accounts: [],
    customers: [],
    regions: [],
    orderTypes: {},
    prints: [],
    banners: [],
    brands: [],
    series: [],
    products: [],
    categories: [],
    frames: [],
    mullions: [],
    leaves: [],
    transfers: [],
    corners: [],
    sashMullions: [],
    sections: [],
    members: {},
    edgeMaterials: [],
    cornerMaterials: [],
    glassSchemes: [],
    glasses: [],
    screens: [],
    meshes: [],
    technics: [],
    technicsTypes: {},
    hardware: [],
    packs: [],
    colours: [],
    seriesColours: [],
    orderOptions: [],
    cornerOptions: [],
    packRules: [],
    packRuleNumbers: [],
    cornerPackRules: [],
    priceItems: [],
    limits: [],
    budgets: [],
    files: new Map(),
  };
}
