import { isMobile } from '../../src/static/edit/catalog/business/isMobile';
import type { DemoRecord } from '../demo/DemoStore';
import { Refusal } from '../http/Refusal';
import { pageFrom } from '../http/paging';
import { filled } from '../state/readers';
import { ERP_CUSTOMERS } from './customers';
import { type Call, change, type Endpoints, Extended, JsonText } from './Endpoint';
import { choose, emptyList, list, matches } from './lists';
import { FACTORY_ORDERS } from './orders';
import { PREVIEW_ERP } from './preview';
import { PLAN_LIMIT, deletePlan, listPlans, openPlan, store } from './shared';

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

/**
 * Replies that clients keep hold until this text changes. Its first half is about what plans are built from, the other
 * about what the member and the store add to that: favourites, models and stores.
 */
function revision({ backend, member }: Call): string {
  const { choices } = backend.db.get<{ choices: number }>('SELECT choices FROM member WHERE id = ?', member.id)!;
  const { n } = backend.db.get<{ n: number }>(
    `SELECT (SELECT coalesce(sum(version), 0) FROM model WHERE store_id = ?) + (SELECT count(*) FROM store) AS n`,
    member.store_id,
  )!;
  return `${backend.catalog.revision}-${choices + n}`;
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

/** What the pages of a series show large. The call names it as a product. */
function seriesPictures({ backend, fields }: Call): object {
  const { models: windows, series } = backend.catalog.tables;
  const shown = series.find((record) => record.id === fields.id('pro_id'));
  if (!shown) throw new Refusal('系列不存在');
  const pictures = windows.filter(({ sys_id }) => sys_id === shown.id).map(({ plan_img }) => plan_img);
  return { sys_img: shown.sys_img, detailedImgs: pictures, sys_video: '' };
}

function sections(call: Call): object {
  const { backend, fields } = call;
  const search = fields.text('skey') || fields.text('pkey');
  const chosen = choose(backend.catalog.tables.sections, fields, { ids: 'id', codenum: 'codenum' });
  return pageFrom(search ? chosen.filter((record) => matches(record, search, ['name', 'codenum'])) : chosen, fields);
}

/** One combined profile answers its members, several a map of them. */
function members({ backend, fields }: Call): unknown {
  const { members: known } = backend.catalog.tables;
  const ids = fields.list('id').filter((id) => Object.hasOwn(known, id));
  if (ids.length === 0) throw new Refusal('组合型材不存在');
  return fields.list('id').length === 1 ? known[ids[0]!] : Object.fromEntries(ids.map((id) => [id, known[id]]));
}

function packs({ backend, fields }: Call): readonly DemoRecord[] {
  const isAsked = fields.list('ids').length + fields.list('codenum').length > 0;
  return isAsked ? choose(backend.catalog.tables.packs, fields, { ids: 'id', codenum: 'codenum' }) : [];
}

/** Panes name their kind, screens don't. */
const glass = (call: Call): unknown =>
  list(call.fields.id('materieltype') ? 'glasses' : 'screens', { ids: 'id', codenum1: 'codenum' })(call);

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
  const plan = catalog.files.get(path) ?? uploads.file(path);
  if (!record || !plan) throw new Refusal('样窗不存在');
  const { jsondata, ...rest } = record;
  const text = JSON.stringify({ ...rest, json_file: jsondata });
  return new JsonText(`${text.slice(0, -1)},"jsondata":${Buffer.from(plan.body).toString()}}`);
}

/** Quotation records hold for a kind of part, whatever scheme asks. */
const budget =
  (type: string | ((call: Call) => string)) =>
  (call: Call): object => {
    const wanted = typeof type === 'string' ? type : type(call);
    const records = choose(call.backend.catalog.tables.budgets, call.fields, { sys_id: 'sys_id' });
    return pageFrom(
      records.filter((record) => record.type === wanted),
      call.fields,
    );
  };

/** Four places for the pictures of the phone's home, as paths: the phone knows this server's address. */
function adverts({ backend }: Call): object {
  const { base, tables } = backend.catalog;
  const places = ['dit_ad1', 'dit_ad2', 'dit_ad3', 'dit_ad4'];
  const path = (i: number): string => String(tables.adverts[i]?.img_name ?? '').slice(base.length);
  return Object.fromEntries(places.map((place, i) => [place, path(i)]));
}

const SCHEMES = { ids: 'id', pro_id: 'pro_id', ispublish: 'ispublish' };

export const ERP: Endpoints = {
  // Start and settings
  'productsys/refreshTime': revision,
  'area/get_allarea': { open: true, answer: ({ backend }) => backend.catalog.tables.regions },
  'sysval/detect': () => 'ok',
  'index/setimg': {
    open: true,
    answer: ({ backend: { catalog } }) => ({
      list: catalog.tables.banners,
      dit_logo: catalog.tables.store.store_label ?? '',
      app_customer: catalog.tables.store.seller_name,
      app_customerPhone: catalog.tables.store.store_phone,
    }),
  },
  'index/preRegedit': {
    open: true,
    answer: async ({ backend, fields }) => {
      const [name, mobile] = [fields.text('member_name', 50), fields.text('member_mobile', 20)];
      const [truename, password] = [fields.text('member_truename', 50), fields.text('member_passwd')];
      const store_name = fields.text('store_name', 100);
      if (!name || !truename || !password || !store_name) throw new Refusal('请填写完整的注册信息');
      if (!isMobile(mobile)) throw new Refusal('手机号不正确');
      const [province_id = '', city_id = '', area_id = ''] = fields.places('area_arr');
      const area_info = backend.catalog.areaText(province_id, city_id, area_id);
      const place = { province_id, city_id, area_id, area_info };
      const store = { ...place, store_name, seller_name: truename, store_phone: mobile };
      return {
        message: '申请已提交',
        store_id: await backend.signups.add({ name, truename, mobile, password, store }),
      };
    },
  },
  'index/getPreStore': {
    open: true,
    answer: ({ backend, fields }) => {
      const request = backend.signups.find(fields.id('store_id'));
      if (!request) throw new Refusal('申请不存在');
      return { state: request.state, member_name: request.name };
    },
  },
  'setting/list': ({ backend }) => backend.catalog.tables.settings,
  // One text for each name that is asked for.
  'setting/listone': ({ backend, fields }) => {
    const names = fields.list('setname').filter((name) => Object.hasOwn(backend.catalog.tables.settings, name));
    return Object.fromEntries(names.map((name) => [name, String(backend.catalog.tables.settings[name])]));
  },
  'setprint_setting/getone': adverts,
  'basic_formType/getlist': ({ backend }) => backend.catalog.tables.orderTypes,
  'printinfo/getlist': ({ backend }) => backend.catalog.tables.prints,
  'stores/getone': store,
  'stores/searlist': ({ backend, fields, member }) => {
    const search = fields.text('searkey');
    const keys = ['number', 'store_name', 'seller_name'];
    return pageFrom(
      backend.stores.visibleTo(member).filter((dealer) => matches(dealer, search, keys)),
      fields,
    );
  },

  // Brands, series, products and the window library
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

  // Schemes
  'frameinfo/alllist': list('frames', SCHEMES),
  'stickinfo/alllist': list('mullions', SCHEMES),
  'leafall/leafallinfo': ({ backend, fields }) => choose(backend.catalog.tables.leaves, fields, SCHEMES),
  'transferinfo/alllist': list('transfers', { ids: 'id' }),
  'systurn/alllist': list('corners', { sys_id: 'sys_id', is_use: 'is_use' }),
  'mullioninfo/alllist': list('sashMullions', { sys_id: 'sys_id' }),
  'leafsingle_boli/sysgetall': list('glassSchemes', { ids: 'id' }),

  // Materials
  'materiel/list': sections,
  'materiel/searlist': sections,
  'sysmaterials/list': list('seriesSections', { sys_id: 'sys_id' }),
  'materiel_combine/getJson': members,
  'metal/list': list('hardware', { mids: 'id', codenum1: 'codenum' }),
  'materiel_packet/getmall': packs,
  'glass/list': glass,
  'guard/list': list('meshes', { ids: 'id' }),
  'glassType/list': list('technics', { ids: 'id' }),
  'basic_glassType/basic_list': ({ backend }) => backend.catalog.tables.technicsTypes,
  'syscolor/syslist': list('seriesColours', { sys_id: 'sys_id' }),
  'color/searlist': list('colours', { ids: 'id' }),
  'color/list': list('colours'),
  'sapwood/getall': list('edgeMaterials', { ids: 'id', sys_id: 'sys_id' }),
  'systurn/getall': list('cornerMaterials', { ids: 'turn_id', sys_id: 'sys_id' }),

  // Options and quotation
  'order_options/list': list('orderOptions', { sys_id: 'sys_id' }),
  'turn_order_options/list': list('cornerOptions', { turn_id: 'turn_id' }),
  'package/list': (call) => ({
    ...(list('packRules', { sys_id: 'sys_id' })(call) as object),
    pakc_rules: call.backend.catalog.tables.packRuleNumbers,
  }),
  'systurn/packageList': list('cornerPackRules', { sys_id: 'sys_id' }),
  'sysoffer/list': list('priceItems', { type: 'type', sys_id: 'sys_id' }),
  'object_limit/list': list('limits', { type: 'type', sys_id: 'sys_id' }),
  'frame_calculation/list': budget('K'),
  'stick_calculation/list': budget('T'),
  'leafall_calculation/list': budget('ZS'),
  'transfer_calculation/list': budget('ZHK'),
  'leafsingle_calculation/list': budget(({ fields }) => (fields.id('leaf_type') === '0' ? 'D' : 'S')),
  'turn_calculation/list': budget('ZJL'),

  // Plans
  'userplan/list': listPlans,
  'userplan/makerun': change(
    ({ backend, fields, member }) => {
      const { id, ...more } = backend.plans.save(member, fields, fields.record('editid'), fields.text('planname'));
      return new Extended(id, more);
    },
    { limit: PLAN_LIMIT },
  ),
  'userplan/getone': openPlan,
  'userplan/delete': change(deletePlan),

  ...ERP_CUSTOMERS,
  ...FACTORY_ORDERS,
  ...PREVIEW_ERP,

  // Without records so far
  'vender/list': emptyList,
};
