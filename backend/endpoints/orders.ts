import { pageOf } from '../http/paging';
import { Refusal } from '../http/Refusal';
import type { OrderRow, Orders } from '../state/Orders';
import type { Call, Endpoints } from './Endpoint';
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
  'orders/delete_goods': (call) => {
    orders(call).lines.setDeleted(call.member, call.fields.id('id'), true);
    return '子订单删除成功';
  },
  'orders/addo': {
    limit: PLAN_LIMIT,
    answer: (call) =>
      call.backend.db.transaction(() => {
        const made = orders(call).create(call.member, call.fields);
        return addLines(orders(call), call, made);
      }),
  },
  'orders/addgoods': {
    limit: PLAN_LIMIT,
    answer: (call) =>
      call.backend.db.transaction(() => {
        const order = orders(call).changeable(call.member, call.fields.id('orderid'));
        return addLines(orders(call), call, order);
      }),
  },
  'orders/updategoods': (call) => orders(call).lines.update(call.member, call.fields),
  'orders/updateOrder': (call) => {
    orders(call).update(call.member, call.fields, call.fields.id('orderid'));
    return '订单更新成功';
  },
  'orders/submitorder': (call) => {
    orders(call).submit(call.member, call.fields.id('id'));
    return '订单提交成功';
  },
});

/** A customer who wants windows, maybe with pictures of the place. */
async function createIntention({ backend, fields, member }: Call): Promise<string> {
  const files = await fields.files();
  backend.db.transaction(() => {
    const order = backend.orders.create(member, fields, {}, true);
    backend.orders.photos.add(order, files, true);
  });
  return '意向单创建成功';
}

/** One order for several plans. */
function orderPlans({ backend, fields, member }: Call): string {
  const ids = fields.list('id');
  if (ids.length === 0) throw new Refusal('请选择要下单的方案');
  const { db, orders, plans } = backend;
  return db.transaction(() => {
    // The goods go to the customer.
    const order = orders.create(member, fields, { reciver_street_s: fields.text('addr_info') });
    const order_type = fields.id('order_type') || '21';
    for (const id of ids)
      orders.lines.add(member, order, orders.lines.orFreshCopy(member, plans.find(member, id)), { order_type });
    return String(order.order_id);
  });
}

const move =
  (isBack: boolean) =>
  ({ backend, fields, member }: Call): string => {
    const [id, state] = [fields.id('editid'), fields.id('staten')];
    backend.orders.move(member, id, state, isBack, fields.text('reject_message'));
    return '订单状态更新成功';
  };

export const STORE_ORDERS: Endpoints = {
  ...shared(ofStore),
  'orders/upedit': move(false),
  'orders/backedit': move(true),
  'orders/update': ({ backend, fields, member }) => {
    backend.orders.update(member, fields, fields.id('editid'));
    return '订单更新成功';
  },
  'orders/updatePreOrder': ({ backend, fields, member }) => {
    backend.orders.update(member, fields, fields.id('order_id') || fields.id('editid'));
    return '订单更新成功';
  },
  'orders/createPreOrder': { limit: FILES_LIMIT, lateKey: true, answer: createIntention },
  'orders/delete': ({ backend, fields, member }) => {
    backend.orders.delete(member, fields.id('id'));
    return '订单删除成功';
  },
  'orders/restoreGoods': ({ backend, fields, member }) => {
    backend.orders.lines.setDeleted(member, fields.id('rec_id'), false);
    return '子订单恢复成功';
  },
  'orders/goodsremark': ({ backend, fields, member }) => {
    backend.orders.lines.remark(member, fields);
    return '子订单更新成功';
  },
  'orders/imgup': {
    limit: PHOTO_LIMIT,
    lateKey: true,
    answer: async ({ backend, fields, member }) => {
      const files = await fields.files();
      return backend.orders.photos.upload(member, fields.id('orderid'), files);
    },
  },
  'orders/imgdelete': ({ backend, fields, member }) => {
    backend.orders.photos.delete(member, fields.id('orderid'), fields.text('filename'));
    return '图片删除成功';
  },
  'orders/allcopy': ({ backend, fields, member }) => {
    backend.orders.lines.copy(member, fields.id('order_id'), fields.list('rec_id'));
    return '子订单复制成功';
  },
  'orders/batchOrder': orderPlans,
};

export const FACTORY_ORDERS: Endpoints = {
  ...shared(ofFactory),
  'orders/storeconfirm': ({ backend, fields, member }) => {
    backend.factoryOrders.confirm(member, fields.id('id'), fields.text('storeConfirm_comment'));
    return '订单确认成功';
  },
};
