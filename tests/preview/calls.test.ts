/*
 * Starts the real backend once and talks to it in two roles: a signed-in owner, needed just to
 * find an order, and a visitor who never signs in and makes the calls under test. The hook leaves
 * the running backend, the visitor and the share key in module variables, and the tests read them
 * from there. Votes are kept in that one backend for the whole run. The last table needs no server
 * and checks how a path is turned into a page.
 */
import { beforeAll, afterAll, expect, test } from 'vitest';
import { previewPage } from '../../backend/http/previewPage';
import { type RunningBackend, startBackend } from '../../backend/server';
import { Client } from '../backend/client';

let backend: RunningBackend;
let visitor: Client;
/** Of the order with three windows. */
let share: string;

beforeAll(async () => {
  backend = await startBackend({ port: 0, dataDir: ':memory:' });
  visitor = new Client(backend.url);
  const owner = await new Client(backend.url).signIn('demo');
  const orders = (await owner.call('platform orders/list')).datas.list as {
    vr_url: string;
    extend_userplan: object[];
  }[];
  // The order is picked by its number of lines, not by an id. If the demo data has no order with
  // three lines, the next statement throws and the whole file fails in the hook.
  const order = orders.find(({ extend_userplan: lines }) => lines.length === 3)!;
  share = new URL(order.vr_url).searchParams.get('orderId')!;
});
afterAll(() => backend.close());

test('whoever has its link sees the windows of an order, and nothing of the customer', async () => {
  const { code, datas } = await visitor.call('platform order_mobile/orderlist', { orderId: share });
  // plan_show is 1 when the order is shown; the refused keys further down get 2 with an empty
  // list.
  expect([code, datas.plan_show, datas.list.length]).toEqual([200, 1, 3]);
  expect(datas.list[1].goods_sn).toMatch(/-02$/);
  expect(JSON.stringify(datas)).not.toMatch(/buyer|customer|1300000|address/);

  const { searchParams } = new URL(datas.list[1].vr_url);
  const model = await fetch(searchParams.get('url')!);
  expect([model.status, (await model.arrayBuffer()).byteLength > 1000]).toEqual([200, true]);
  // The ids in `u` are joined by dashes and the model's own id is the last: '1-2-3-7-99' would
  // give '99'.
  const id = searchParams.get('u')!.split('-').at(-1)!;
  for (const name of ['platform modelshow/modelDetailById', 'erp index/modelPrice']) {
    // The id goes along under both names, so one loop can serve both calls.
    const detail = await visitor.call(name, { yun3d_id: id, id });
    expect(detail.datas.plan.windoor).toMatchObject([
      { planname: '阳台四扇推拉窗', plan_l: 3200, brand_name: '栎岸（演示）' },
    ]);
    expect(JSON.stringify(detail.datas)).not.toMatch(/customer|1300000|address/);
  }
  expect((await visitor.call('platform index/sysdiss', { id })).datas).toMatchObject({
    vr_name: '栎岸演示门店',
    color: [{ sys_id: '12' }, { sys_id: '12' }],
  });
});

test.each(['', '7014', 'x', "' OR 1=1 --"])('"%s" names no order', async (orderId) => {
  const { datas } = await visitor.call('platform order_mobile/orderlist', { orderId });
  expect(datas).toMatchObject({ plan_show: 2, list: [] });
});

test('a visitor votes once, and leaves a contact for their own vote only', async () => {
  const { list } = (await visitor.call('platform order_mobile/orderlist', { orderId: share })).datas;
  const fields = { userid: 'v1', orderId: share, goodsId: list[0].id };
  const vote = (more = {}) => visitor.call('platform orders/vote', { ...fields, ...more });
  // This refused vote must not use up the visitor's vote, because the next call with the same
  // userid has to succeed.
  expect(await vote({ goodsId: '1' })).toEqual({ code: 400, datas: '方案不存在' });
  const { code, datas } = await vote();
  expect([code, datas.msg]).toEqual([200, '投票成功']);
  expect(await vote()).toEqual({ code: 400, datas: '您已完成投票，谢谢参与！' });
  const contact = { customername: '周', customertel: '13800000000' };
  expect(await vote({ ...contact, id: '4' })).toEqual({ code: 400, datas: '投票不存在' });
  // A contact is sent through the same call as the vote. The id returned by the vote makes it
  // count as an addition, where the bare repetition above was refused.
  expect((await vote({ ...contact, id: datas.id })).code).toBe(200);
  const again = await visitor.call('platform order_mobile/orderlist', { orderId: share, userid: 'v1' });
  expect(again.datas.voted).toBe(list[0].id);
});

// `page &&` lets undefined through, so a path without a page expects undefined and not a file name
// made from it.
test.each([
  ['win/', false, 'index'],
  ['win/error', false, 'error'],
  ['h5-win/preview/index', false, 'index'],
  ['static/edit/preview/error', false, 'error'],
  ['', true, 'index'],
  ['', false, undefined],
  ['win/other.html', false, undefined],
])('%s (for a model: %s) is the page %s', (path, isModel, page) =>
  expect(previewPage(path, isModel)).toBe(page && `static/edit/preview/${page}.html`),
);
