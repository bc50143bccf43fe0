import { isMobile } from '../../src/shared/people/isMobile';
import { type Call, change, type Endpoints, Extended } from '../calls/Endpoint';
import { pageFrom } from '../calls/paging';
import { Refusal } from '../calls/Refusal';
import type { DemoRecord } from '../demo/DemoStore';
import { ERP_CUSTOMERS } from './customers';
import { LIBRARY } from './library';
import { choose, emptyList, list, matches } from './lists';
import { FACTORY_ORDERS } from './orders';
import { PREVIEW_ERP } from './preview';
import { PLAN_LIMIT, deletePlan, listPlans, openPlan, store } from './shared';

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

/** A new store asks to join. */
async function signUp({ backend, fields }: Call): Promise<object> {
  const [name, mobile] = [fields.text('member_name', 50), fields.text('member_mobile', 20)];
  const [truename, password] = [fields.text('member_truename', 50), fields.text('member_passwd')];
  const store_name = fields.text('store_name', 100);
  if (!name || !truename || !password || !store_name) throw new Refusal('请填写完整的注册信息');
  if (!isMobile(mobile)) throw new Refusal('手机号不正确');
  const [province_id = '', city_id = '', area_id = ''] = fields.places('area_arr');
  const area_info = backend.catalog.areaText(province_id, city_id, area_id);
  const place = { province_id, city_id, area_id, area_info };
  const store = { ...place, store_name, seller_name: truename, store_phone: mobile };
  const store_id = await backend.signups.add({ name, truename, mobile, password, store });
  return { message: '申请已提交', store_id };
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
    answer: signUp,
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

  ...LIBRARY,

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
