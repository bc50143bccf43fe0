import { ValidateStateConsts } from '../../src/static/edit/codes/ValidateStateConsts';
import { type Call, change, type Endpoint, type Endpoints } from '../calls/Endpoint';
import { pageOf } from '../calls/paging';
import { Refusal } from '../calls/Refusal';
import { recordOf } from '../state/Db';
import type { OrderRow, Orders } from '../state/orders/Orders';
import { requireOffered } from '../state/orders/requireMakeable';
import { PLAN_LIMIT } from './shared';

/** Of one photo, and of the twenty files that an intention may bring, in bytes. */
const PHOTO_LIMIT = 11 * 2 ** 20;
const FILES_LIMIT = 200 * 2 ** 20;

type Which = (call: Call) => Orders;
const ofStore: Which = ({ backend }) => backend.orders;
const ofFactory: Which = ({ backend }) => backend.factoryOrders;

/** A split plan answers a list, a whole one its line alone. */
function addLines(orders: Orders, { fields, member }: Call, order: OrderRow): object {
  const { isSplit, lines } = orders.lines.order(member, order, fields);
  const answers = lines.map((line) => ({ ...orders.lines.answer(order, line), orderid: String(order.order_id) }));
  return isSplit ? answers : answers[0]!;
}

/** What both the platform and the ERP server answer, each for its own orders. */
const shared = (orders: Which): Endpoints => ({
  'orders/list': (call) => orders(call).list(call.member, call.fields, pageOf(call.fields)),
  // One of the phone's lists names the clerk in the wrong field.
  'orders/getnum': (call) => orders(call).counts(call.member, call.fields.id('clerk_id') || call.fields.id('is_clerk')),
  'orders/getone': (call) =>
    orders(call).open(call.member, call.fields.id('id'), call.fields.text('goods_state') === 'is_del'),
  'orders/delete_goods': change((call) => {
    orders(call).lines.setDeleted(call.member, call.fields.id('id'), true, call.fields.number('base_time'));
    return '子订单删除成功';
  }),
  'orders/addo': change(
    (call) => {
      const made = orders(call).create(call.member, call.fields);
      return addLines(orders(call), call, made);
    },
    { limit: PLAN_LIMIT },
  ),
  'orders/addgoods': change(
    (call) => {
      const order = orders(call).changeable(call.member, call.fields.id('orderid'));
      return addLines(orders(call), call, order);
    },
    { limit: PLAN_LIMIT },
  ),
  'orders/updategoods': change((call) => orders(call).lines.update(call.member, call.fields)),
  'orders/updateOrder': change((call) => {
    orders(call).update(call.member, call.fields, call.fields.id('orderid'));
    return '订单更新成功';
  }),
  'orders/submitorder': change((call) => {
    orders(call).steps.submit(call.member, call.fields.id('id'));
    return '订单提交成功';
  }),
});

/** A customer who wants windows, maybe with pictures of the place. */
function createIntention({ backend, fields, member }: Call, files: readonly Buffer[]): string {
  const order = backend.orders.create(member, fields, {}, true);
  backend.orders.photos.add(order, files, true);
  return '意向单创建成功';
}

const readFiles = ({ fields }: Call): Promise<Buffer[]> => fields.files();

/** One order for several plans. */
function orderPlans({ backend, fields, member }: Call): string {
  const ids = [...new Set(fields.list('id'))];
  if (ids.length === 0) throw new Refusal('请选择要下单的方案');
  const { orders, plans } = backend;
  const chosen = ids.map((id) => plans.rows.find(member, id));
  for (const plan of chosen) {
    const { check_type, planname } = recordOf(plan);
    // A failed plan can't be made, and has no price.
    if (Number(check_type) === ValidateStateConsts.FAILED)
      throw new Refusal(`方案“${planname}”验算未通过，请修改后再下单`);
    requireOffered(backend, plan.id, `方案“${planname}”`);
  }
  // The goods go to the customer.
  const order = orders.create(member, fields, { reciver_street_s: fields.text('addr_info') });
  const order_type = fields.id('order_type') || '21';
  // These were drawn for somebody else, who keeps them.
  const copied = fields.list('copied');
  for (const plan of chosen) {
    const ordered = copied.includes(String(plan.id))
      ? orders.lines.copyPlan(member, plan, { isOrdered: true, isPassedOn: true })
      : orders.lines.orFreshCopy(member, plan);
    orders.lines.add(member, order, ordered, { order_type });
  }
  return String(order.order_id);
}

const move = (isBack: boolean): Endpoint =>
  change(({ backend, fields, member }) => {
    const [id, state] = [fields.id('editid'), fields.id('staten')];
    const reason = isBack ? fields.text('reject_message') : null;
    backend.orders.steps.move(member, id, state, reason, fields.number('base_time'));
    return '订单状态更新成功';
  });

export const STORE_ORDERS: Endpoints = {
  ...shared(ofStore),
  'orders/upedit': move(false),
  'orders/backedit': move(true),
  'orders/update': change(({ backend, fields, member }) => {
    backend.orders.update(member, fields, fields.id('editid'));
    return '订单更新成功';
  }),
  'orders/updatePreOrder': change(({ backend, fields, member }) => {
    backend.orders.update(member, fields, fields.id('order_id') || fields.id('editid'));
    return '订单更新成功';
  }),
  'orders/createPreOrder': change(createIntention, { limit: FILES_LIMIT, prepare: readFiles }),
  'orders/delete': change(({ backend, fields, member }) => {
    backend.orders.delete(member, fields.id('id'), fields.number('base_time'));
    return '订单删除成功';
  }),
  'orders/restoreGoods': change(({ backend, fields, member }) => {
    backend.orders.lines.setDeleted(member, fields.id('rec_id'), false);
    return '子订单恢复成功';
  }),
  'orders/goodsremark': change(({ backend, fields, member }) => {
    backend.orders.lines.remark(member, fields);
    return '子订单更新成功';
  }),
  'orders/imgup': change(
    ({ backend, fields, member }, files) => backend.orders.photos.upload(member, fields.id('orderid'), files),
    { limit: PHOTO_LIMIT, prepare: readFiles },
  ),
  'orders/imgdelete': change(({ backend, fields, member }) => {
    backend.orders.photos.delete(member, fields.id('orderid'), fields.text('filename'));
    return '图片删除成功';
  }),
  'orders/allcopy': change(({ backend, fields, member }) => {
    backend.orders.lines.copy(member, fields.id('order_id'), fields.list('rec_id'));
    return '子订单复制成功';
  }),
  'orders/batchOrder': change(orderPlans),
};

export const FACTORY_ORDERS: Endpoints = {
  ...shared(ofFactory),
  'orders/storeconfirm': change(({ backend, fields, member }) => {
    const comment = fields.text('storeConfirm_comment');
    backend.factoryOrders.steps.confirm(member, fields.id('id'), comment, fields.number('base_time'));
    return '订单确认成功';
  }),
};
