import { type Call, change, type Endpoints, JsonText } from '../calls/Endpoint';
import { pageFrom } from '../calls/paging';
import { Refusal } from '../calls/Refusal';
import type { DemoRecord } from '../demo/DemoStore';
import { filled } from '../state/readers';
import { choose } from './lists';

/** The kind of a brand list that holds a member's favourites. */
const COLLECTED = '4';

/** Keeps the records that belong to a member's favourite series, where only those are asked for. */
function collected(call: Call, records: readonly DemoRecord[], key: string): readonly DemoRecord[] {
  if (call.fields.text('type') !== COLLECTED) return records;
  const favourites = call.backend.members.favourites(call.member);
  return records.filter((record) => favourites.has(String(record[key])));
}

/** The brands with their series, which hold their products. */
function tree(call: Call): readonly DemoRecord[] {
  return call.backend.catalog.tables.brands
    .map((brand) => ({ ...brand, productsys: collected(call, brand.productsys as readonly DemoRecord[], 'id') }))
    .filter(({ productsys }) => productsys.length > 0);
}

/** Texts of a series that its detail page shows. */
const SERIES_TEXTS = [
  'colorname',
  'productDescription',
  'addDescription',
  'soundInsulation',
  'resistance',
  'waterTightness',
  'gasTightness',
  'heatInsulatingProperty',
  'heatRetainingProperty',
];

function seriesTexts({ backend, fields }: Call): object {
  const series = backend.catalog.tables.series.find((record) => record.id === fields.id('sys_id'));
  if (!series) throw new Refusal('系列不存在');
  return filled(series, SERIES_TEXTS);
}

/** The large pictures on the pages of a series. The call names it as a product. */
function seriesPictures({ backend, fields }: Call): object {
  const { models: windows, series } = backend.catalog.tables;
  const shown = series.find((record) => record.id === fields.id('pro_id'));
  if (!shown) throw new Refusal('系列不存在');
  const pictures = windows.filter(({ sys_id }) => sys_id === shown.id).map(({ plan_img }) => plan_img);
  return { sys_img: shown.sys_img, detailedImgs: pictures, sys_video: '' };
}

/** Ids of a category and of all below it. */
function categoryIDs(nodes: readonly DemoRecord[], id: string, isInside = false): string[] {
  return nodes.flatMap((node) => {
    const isPart = isInside || node.id === id;
    const below = categoryIDs((node.children ?? []) as readonly DemoRecord[], id, isPart);
    return isPart ? [String(node.id), ...below] : below;
  });
}

/** Stands for every model with more sashes than the filter offers. */
const MANY_SASHES = 99;
const MOST_SASHES = 12;

/** The kind of a list that leaves out the store's own models. */
const CHANNEL = '2';

/** The demo's models, and in front of them those that the store has published. */
function library({ backend, fields, member }: Call): readonly DemoRecord[] {
  const { models: all, publishedModels } = backend.catalog.tables;
  const demo = all.map((record) => {
    const shown = publishedModels.find(({ planid }) => planid === record.id);
    return { ...record, glb: shown?.model ?? '', animation: shown?.animation ?? '' };
  });
  return fields.text('type') === CHANNEL ? demo : [...backend.models.inLibrary(member), ...demo];
}

function models(call: Call): object {
  const { backend, fields } = call;
  let chosen = collected(
    call,
    choose(library(call), fields, { brand_id: 'brand_id', sys_id: 'sys_id', pro_id: 'pro_id' }),
    'sys_id',
  );
  const category = fields.id('3category_id') || fields.id('2category_id') || fields.id('1category_id');
  if (category) {
    const ids = new Set(categoryIDs(backend.catalog.tables.categories, category));
    chosen = chosen.filter((model) => ids.has(String(model.type_id)));
  }
  const sashes = fields.number('leaf_split');
  if (sashes) {
    const fits = (count: number): boolean => (sashes === MANY_SASHES ? count > MOST_SASHES : count === sashes);
    chosen = chosen.filter((model) => fits(Number(model.leaf_split)));
  }
  return pageFrom(
    [...chosen].sort((a, b) => Number(b.sn) - Number(a.sn)),
    fields,
  );
}

function model(call: Call): JsonText {
  const { catalog, models: uploads } = call.backend;
  const record = library(call).find(({ id }) => id === call.fields.id('id'));
  const path = String(record?.jsondata).slice(catalog.base.length);
  const plan = catalog.files.get(path) ?? uploads.files.open(path);
  if (!record || !plan) throw new Refusal('样窗不存在');
  const { jsondata, ...rest } = record;
  const text = JSON.stringify({ ...rest, json_file: jsondata });
  return new JsonText(`${text.slice(0, -1)},"jsondata":${Buffer.from(plan.body).toString()}}`);
}

/** Brands, series, products, and the windows that plans begin from. */
export const LIBRARY: Endpoints = {
  'brands/search': tree,
  'brands/list': (call) =>
    pageFrom(
      tree(call).map(({ productsys, ...brand }) => brand),
      call.fields,
    ),
  'productsys/list': (call) => {
    const series = collected(call, call.backend.catalog.tables.series, 'id');
    return pageFrom(
      choose(series, call.fields, { ids: 'id', brand_id: 'brand_id', ispublish: 'ispublish' }),
      call.fields,
    );
  },
  'products/list': (call) => {
    const products = collected(call, call.backend.catalog.tables.products, 'sys_id');
    return pageFrom(
      choose(products, call.fields, { ids: 'id', sys_id: 'sys_id', ispublish: 'ispublish' }),
      call.fields,
    );
  },
  'sys_collect/addsys': change(({ backend, fields, member }) => {
    const id = fields.id('sys_id');
    if (!backend.catalog.tables.series.some((series) => series.id === id)) throw new Refusal('系列不存在');
    backend.members.choose(member, id, fields.text('type') !== '2');
    return 'ok';
  }),
  'productsys/views': () => ({ views: 0 }),
  'index/setViews': seriesPictures,
  'productsys/syscolor': seriesTexts,
  'window_type/getlist': ({ backend }) => ({ list: backend.catalog.tables.categories }),
  'window_library/secondlist': models,
  'window_library/getone': model,
  'window_library/views': () => 'ok',
};
