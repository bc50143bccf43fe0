import { PackData } from '@edit/catalog/business/PackData';
import { BomData } from '@edit/catalog/products/BomData';
import { BomUtil } from '@edit/catalog/products/BomUtil';
import { BrandData } from '@edit/catalog/products/BrandData';
import { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeCornerData } from '@edit/catalog/schemes/SchemeCornerData';
import { TemplateOrderOptionData } from '@edit/catalog/templates/TemplateOrderOptionData';
import { BrandType } from '@edit/codes/BrandType';
import { parseMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { BRAND_LIST, SERIES_LISTS } from '../CATALOG_LISTS';
import { ALL, isList, type Scope, UNLIMITED, uniqueIDs, within } from '../requestIDs';
import { BomLoadDetailCommand } from './BomLoadDetailCommand';
import type { CatalogSource } from './CatalogLoadCommand';

/** Where the lists of each kind are kept. The kind of all brands has none. */
export const KINDS = {
  [BrandType.STORE]: {
    brands: 'storeList',
    loaded: 'storeLoaded',
    boms: 'bomsStore',
    products: 'productsStore',
    setted: 'storeSetted',
  },
  [BrandType.CHANNEL]: {
    brands: 'channelList',
    loaded: 'channelLoaded',
    boms: 'bomsChannel',
    products: 'productsChannel',
    setted: 'channelSetted',
  },
  [BrandType.COLLECT]: {
    brands: 'collectList',
    loaded: 'collectLoaded',
    boms: 'bomsCollect',
    products: 'productsCollect',
    setted: 'collectSetted',
  },
} as const;

export const kindOf = (type: string): (typeof KINDS)[keyof typeof KINDS] | undefined =>
  KINDS[type as keyof typeof KINDS];

const { ALL: ANY, COLLECT } = BrandType;

export const collect = (type: string, records: readonly { collected: boolean }[]): void => {
  if (type === COLLECT) for (const record of records) record.collected = true;
};

export const BRANDS: CatalogSource<BrandData, { readonly type: string }> = {
  path: BRAND_LIST.path,
  fields: ({ type }) => {
    const { store, runMode } = DWConfig.instance;
    if (!store.data) return null;
    const { storeID, channelID } = store.data;
    return BRAND_LIST.fields(storeID, channelID, runMode, type);
  },
  build: (raw) => new BrandData(raw),
  holder: () => DWConfig.instance.brand.list,
  assign: ({ query: { type }, records, datas }) => {
    const { brand } = DWConfig.instance;
    const { total = 0, current = 1, totalPage = 1 } = parseMap(datas.pagination) ?? {};
    brand.total = Number(total);
    brand.currPage = Number(current);
    brand.totalPage = Number(totalPage);
    collect(type, records);
    const kind = kindOf(type);
    if (!kind) return;
    brand[kind.brands] = [...records];
    brand[kind.loaded] = true;
  },
};

interface Wanted<T extends { id: string }> {
  readonly scope: Scope<T>;
  /** A BrandType. */
  readonly type: string;
  /** 2 also for withdrawn ones. */
  readonly publishType: number;
}

export interface WantedSeries extends Wanted<BrandData> {
  /** Also what the series with the ids need to be drawn with. */
  readonly details: boolean;
  /** Among that their corner posts. */
  readonly posts: boolean;
  readonly changeLoading: boolean;
}

const common = (publishType: number, type: string) => ({
  pageSize: UNLIMITED,
  run_mode: DWConfig.instance.runMode,
  ...(publishType !== 2 && { ispublish: publishType }),
  type,
});

export const SERIES: CatalogSource<BomData, WantedSeries> = {
  path: 'productsys/list',
  fields: ({ scope, type, publishType }) =>
    isList(scope)
      ? within(
          scope.filter((id) => !BomUtil.retrieveData(id)),
          'ids',
          common(publishType, ANY),
        )
      : within(scope, 'brand_id', common(publishType, type)),
  build: ({ products, ...raw }) => new BomData(raw),
  holder: () => DWConfig.instance.bom.list,
  assign: ({ query: { scope, type }, records }) => {
    const kind = kindOf(type);
    if (!isList(scope) && kind) {
      scope[kind.boms] = [...records];
      scope[kind.setted] = true;
    }
    collect(type, records);
  },
  follow: ({ query: { scope, details, posts, changeLoading } }) =>
    details && isList(scope)
      ? uniqueIDs(scope)
          .map((id) => BomUtil.retrieveData(id))
          .filter((series) => series !== null)
          .map((series) => new BomLoadDetailCommand(series, changeLoading, posts))
      : [],
};

export const PRODUCTS: CatalogSource<ProductData, Wanted<BomData>> = {
  path: 'products/list',
  fields: ({ scope, type, publishType }) => within(scope, 'sys_id', common(publishType, isList(scope) ? ANY : type)),
  cache: false,
  build: (raw) => new ProductData(raw),
  holder: () => DWConfig.instance.product.list,
  assign: ({ query: { scope, type }, records }) => {
    const kind = kindOf(type);
    if (isList(scope) || !kind) return;
    scope[kind.products] = [...records]; // which also marks them as loaded
  },
};
export type WantedProducts = Wanted<BomData>;

// --- order options ---

/** The catalog record that asks the questions. */
export type OptionOwner = BomData | SchemeCornerData;

export const ORDER_OPTIONS: CatalogSource<TemplateOrderOptionData, OptionOwner> = {
  path: SERIES_LISTS.orderOptions.path,
  fields: ({ id }) => SERIES_LISTS.orderOptions.fields(id),
  build: (raw) => new TemplateOrderOptionData({ ...raw, originate: 1 }),
  holder: () => DWConfig.instance.order.foptions,
  held: 'replaced',
  assign: ({ query: owner, records }) => {
    owner.orderOptions = records.length ? records : null;
  },
  reopen: (owner) => void (owner.orderOptionsSetted = false),
};

/** The same for a corner post. Its options may have the ids of others, so they are kept apart. */
export const CORNER_OPTIONS: CatalogSource<TemplateOrderOptionData, OptionOwner> = {
  ...ORDER_OPTIONS,
  path: 'turn_order_options/list',
  fields: ({ id }) => ({ pageSize: ALL, turn_id: id }),
  build: (raw) => new TemplateOrderOptionData({ ...raw, originate: 2 }),
  holder: () => DWConfig.instance.order.coptions,
};

// --- packing ---

export const PACKS: CatalogSource<PackData, BomData> = {
  path: SERIES_LISTS.packs.path,
  fields: ({ id }) => SERIES_LISTS.packs.fields(id),
  build: (raw) => new PackData(raw),
  assign: ({ query: series, records }) => {
    series.packs = records.length ? records : null;
  },
};

export const CORNER_PACKS: CatalogSource<PackData, BomData> = {
  ...PACKS,
  path: SERIES_LISTS.cornerPacks.path,
  fields: ({ id }) => SERIES_LISTS.cornerPacks.fields(id),
  assign: ({ query: series, records }) => {
    series.cornerPacks = records.length ? records : null;
    if (!records.length) series.packsSetted = true;
  },
};
