import { randomUUID } from 'node:crypto';
import type { Call, Endpoint, Endpoints } from '../calls/Endpoint';
import { Refusal } from '../calls/Refusal';
import type { DemoRecord } from '../demo/DemoStore';
import { OWN_NAMES } from '../state/orders/orderFields';
import type { OrderRow } from '../state/orders/Orders';
import { blank, filled } from '../state/readers';

/** Calls for everybody who has a link, so the answers say nothing of customers. */
const open = (answer: Endpoint['answer'], more: Partial<Endpoint> = {}): Endpoint => ({ open: true, answer, ...more });

/** A plan's picture as customers look at it: not the small one for lists. */
const large = (address = ''): string => address && `${address}?large`;

/** What the page shows, by the names of its switches. */
const on = (...switches: readonly string[]): Record<string, 1> => Object.fromEntries(switches.map((name) => [name, 1]));

function orderOf({ backend, fields }: Call): { order: OrderRow; lines: Record<string, unknown>[] } | undefined {
  const share = fields.id('orderId');
  const order = share
    ? backend.db.get<OrderRow>('SELECT * FROM orders WHERE share = ? AND NOT deleted', share)
    : undefined;
  if (!order) return undefined;
  const kind = order.factory === 1 ? backend.factoryOrders : backend.orders;
  return { order, lines: kind.lines.of(order).filter(({ vr }) => vr) };
}

/** The windows of an order that have been published. */
function windows(call: Call): object {
  const found = orderOf(call);
  const voted = found && lastVote(call, found.order);
  return {
    plan_show: found ? 1 : 2,
    voted: voted ?? '',
    ...on('color_tab', 'hole_image_tab', 'plan_image_tab'),
    ...on('show_offer', 'show_brand', 'show_sys', 'show_windoor', 'show_service'),
    list: (found?.lines ?? []).map(({ extends: more, goods_sn, plan_id, rec_id, vr }) => {
      const { check_state, install, planname } = more as DemoRecord;
      const { plan_img, topview_img } = call.backend.plans.files.addressesOf(Number(plan_id));
      return {
        id: rec_id,
        goods_sn,
        planname,
        install: install ?? '',
        addnote: 2,
        check_state,
        vr_url: vr,
        plan_img: large(plan_img),
        topview_img,
        hole_image: '',
      };
    }),
  };
}

const SIZES = ['plan_l', 'plan_h', 'plan_w'];
const NAMES = ['color_id', 'color_name', 'brand_name', 'sys_name', 'pro_name'];

/** A published model with its plan's figures and price sheet. */
function detail(call: Call): object {
  const { backend, fields } = call;
  const id = fields.id('yun3d_id') || fields.id('id');
  const { tables } = backend.catalog;
  const published = backend.models.find(id);
  if (!published) throw new Refusal('模型不存在');
  const plan = backend.models.planOf(published);
  const record = plan
    ? (JSON.parse(plan.record) as DemoRecord)
    : (tables.models.find((model) => model.id === published.planid) ?? {});
  const files: Record<string, string> = plan ? backend.plans.files.addressesOf(plan.id) : {};
  // With the link of an order, the figures are those that were ordered.
  const line = orderOf(call)?.lines.find(({ plan_id }) => plan_id === String(plan?.id));
  const { plan_img = record.plan_img, topview_img = '' } = files;
  const goods = {
    ...filled(record, [...SIZES, ...NAMES, ...OWN_NAMES]),
    planname: published.model_name,
    plan_img: large(plan_img as string),
    topview_img,
    pricejson_file: backend.models.files.priceOf(published),
    ...blank(['hole_image', 'plan_path', 'note']),
    plan_remark: line?.remark ?? '',
    acreage: record.plan_acreage ?? '',
    setnum: record.plan_num ?? 1,
    show_offer: record.show_offer ?? 1,
    color_tab: 1,
    check_state: 2,
    edit_time: record.edit_time ?? '',
    plan_info: { install: record.install ?? '' },
  };
  return {
    ...on('plan_show', 'info_tab', 'plan_image_tab', 'hole_image_tab', 'color_tab'),
    state: 1,
    ...(record.vr_outdated ? { vr_outdated: 1 } : {}),
    plan: { windoor: [goods], balcony: [], sunroom: [] },
  };
}

/** The colours that a model comes in, and who makes and sells it. */
function surroundings({ backend, fields }: Call): object {
  const { brands, models, series: allSeries, seriesColours, store } = backend.catalog.tables;
  const published = backend.models.find(fields.id('id'));
  const plan = published && backend.models.planOf(published);
  const record = plan ? (JSON.parse(plan.record) as DemoRecord) : models.find(({ id }) => id === published?.planid);
  const series = record?.sys_id;
  const [brand] = brands;
  const pictureOf = (record?: DemoRecord): unknown => record?.sys_img ?? record?.brand_logo ?? '';
  return {
    color: seriesColours.filter(({ sys_id }) => sys_id === series),
    sys_img: pictureOf(allSeries.find(({ id }) => id === series)),
    brand_img: pictureOf(brand),
    vr_name: store.store_name,
  };
}

const voterOf = ({ fields }: Call): string => fields.id('userid');

function lastVote(call: Call, order: OrderRow): string | undefined {
  const voter = voterOf(call);
  if (!voter) return undefined;
  return call.backend.db.get<{ goods: string }>(
    'SELECT goods FROM vote WHERE order_id = ? AND voter = ?',
    order.order_id,
    voter,
  )?.goods;
}

const CONTACT = ['province_id', 'city_id', 'area_id', 'area_info', 'customername', 'customertel'];

/** Takes one vote from each person, and later the contact for the prize. */
function vote(call: Call): object {
  const { backend, fields } = call;
  const { clock, db } = backend;
  const found = orderOf(call);
  const goods = fields.id('goodsId');
  if (!found?.lines.some(({ rec_id }) => rec_id === goods)) throw new Refusal('方案不存在');
  const { order } = found;

  const id = fields.id('id');
  const customer = fields.text('customername');
  if (id && id !== '0' && customer) {
    const contact = JSON.stringify(Object.fromEntries(CONTACT.map((key) => [key, fields.text(key)])));
    const where = 'token = ? AND order_id = ?';
    if (!db.get(`SELECT 1 FROM vote WHERE ${where}`, id, order.order_id)) throw new Refusal('投票不存在');
    db.run(`UPDATE vote SET contact = ? WHERE ${where}`, contact, id, order.order_id);
    return { msg: '提交成功', id };
  }
  if (lastVote(call, order) !== undefined) throw new Refusal('您已完成投票，谢谢参与！');
  const token = randomUUID();
  db.insert('vote', { token, order_id: order.order_id, goods, voter: voterOf(call), created: clock.now() });
  return { msg: '投票成功', id: token };
}

/** The seller's own pictures, in the section of their name. */
const sellerPictures = ({ backend }: Call): object => ({
  5: backend.catalog.tables.banners.map(({ img_name }) => ({ pic_path: img_name })),
});

/** What the preview page asks the platform for. */
export const PREVIEW: Endpoints = {
  'order_mobile/orderlist': open(windows),
  'modelshow/modelDetailById': open(detail),
  'index/sysdiss': open(surroundings),
  'seller_show/mobile_list': open(sellerPictures),
  'count_client/model_user': open(({ backend }) => ({
    member_logo: backend.catalog.tables.store.store_label ?? '',
    vr_detail: backend.catalog.tables.store.store_name,
  })),
  'count_client/get_allarea': open(({ backend }) => backend.catalog.tables.regions),
  // A refusal is its text alone here.
  'orders/vote': open(vote, { refuse: (text, code) => ({ code, datas: text }) }),
};

/** The same of a store's own server. */
export const PREVIEW_ERP: Endpoints = {
  'index/modelPrice': open(detail),
  'index/sysdiss': open(surroundings),
};
