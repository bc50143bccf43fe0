/*
 * Checks that a write sent again under the same `request_id` is carried out once and answered as
 * before. One backend serves all tests here; before each of them its state is reset by a control
 * call, and the owner signs in anew. Control calls also make an answer get lost and move the
 * clock. The first test compares totals taken before and after the repeats, the others look at the
 * answers themselves.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { RunningBackend } from '../../backend/server';
import { Client, type Fields, planFields, png, startForTest } from './client';

let backend: RunningBackend;
let owner: Client;

/**
 * `backend.url` ends in a slash, so the path follows directly. Nobody looks at the status of the
 * reply: a control call that is refused shows later, in what the test finds.
 */
const control = (path: string, body: object = {}): Promise<unknown> =>
  fetch(`${backend.url}__test/${path}`, { method: 'POST', body: JSON.stringify(body) });

beforeAll(async () => (backend = await startForTest()));
afterAll(() => backend.close());
// The sign-in has to follow the reset, so that the session belongs to the state that the test
// works on.
beforeEach(async () => {
  await control('reset');
  owner = await new Client(backend.url).signIn('demo');
});

const BUYER = { buyer_name: '周雅琴', buyer_phone: '13000000101' };
const photo = (): Blob => new Blob([Buffer.from(png(8, 8), 'base64')]);

/** What there is of everything that a press could make. */
async function countAll(): Promise<object> {
  // Takes the total that comes with the first page, so it doesn't matter how many entries a page
  // holds.
  const count = async (call: string): Promise<number> => (await owner.call(call)).datas.pagination.total;
  const orders = (await owner.call('platform orders/list')).datas.list as Record<string, any>[];
  return {
    plans: await count('platform userplan/list'),
    orders: orders.length,
    factory: await count('erp orders/list'),
    lines: orders.flatMap(({ extend_order_goods: lines }) => lines).length,
    photos: orders.flatMap(({ extend_order_common: { house_imgarr } }) => house_imgarr).length,
    customers: await count('platform client/list'),
  };
}

test.each<[string, (ids: { planid: string; orderid: string; rec_id: string }) => Fields]>([
  ['platform userplan/create', () => planFields('次卧')],
  ['erp userplan/makerun', () => planFields('x', { planname: '次卧' })],
  ['platform orders/addo', ({ planid }) => ({ planid, saveAs: 1, num: 1, ...BUYER })],
  ['erp orders/addo', ({ planid }) => ({ planid, saveAs: 1, num: 1, ...BUYER })],
  ['platform orders/addgoods', ({ orderid, planid }) => ({ orderid, planid, saveAs: 1, num: 1 })],
  ['platform orders/batchOrder', ({ planid: id }) => ({ id, ...BUYER })],
  ['platform orders/createPreOrder', () => ({ ...BUYER, street: '滨湖路10号', file0: photo() })],
  ['platform orders/allcopy', ({ orderid: order_id, rec_id }) => ({ order_id, rec_id })],
  ['platform orders/imgup', ({ orderid }) => ({ orderid, file: photo() })],
  ['platform client/create', () => ({ true_name: '周雅琴', buyer_phone: '13000000101' })],
  // Its second time would be refused: the order has moved on.
  ['platform orders/upedit', ({ orderid: editid }) => ({ editid, staten: 2 })],
  ['platform userplan/delete', ({ planid: id }) => ({ id })],
])('one press does it once, however often it is sent: %s', async (call, fieldsOf) => {
  const { planid } = (await owner.call('platform userplan/create', planFields('客厅'))).datas;
  const ordered = { planid, saveAs: 1, num: 1, ...BUYER };
  const { orderid, rec_id } = (await owner.call('platform orders/addo', ordered)).datas;
  // All three sendings below use this one object and so the same `request_id`. The two calls
  // above, which prepare the plan and the order, are not part of the press.
  const fields = { ...fieldsOf({ planid, orderid, rec_id }), request_id: 'press-1' };

  // The work is done, and its answer gets lost.
  await control('faults', { match: call, action: 'drop', after: true, times: 1 });
  await expect(owner.call(call, fields)).rejects.toThrow();
  // Counted after the lost answer, since the first sending has done its work by then. A count from
  // before it would differ by what the press made or deleted.
  const done = await countAll();
  // The fault was set for one time, so these two get through. They go out together, which also
  // covers a repeat that arrives while another is being answered.
  const replies = await Promise.all([owner.call(call, fields), owner.call(call, fields)]);
  expect(replies[0].code).toBe(200);
  expect(replies[1]).toEqual(replies[0]);
  expect(await countAll()).toEqual(done);
});

test('a refusal is no answer to keep, and a press is its member’s own and lasts a day', async () => {
  const save = async (client: Client, more: Fields = {}): Promise<string> =>
    (await client.call('platform userplan/create', planFields('客厅', { request_id: 'press-1', ...more }))).datas
      .planid;
  // Refused for its length, so there is no `planid`. The next line sends the same `request_id`
  // with good fields and must get a plan, not the refusal again.
  expect(await save(owner, { length: 'wide' })).toBeUndefined();
  const id = await save(owner);
  expect(id).toMatch(/^\d+$/);
  expect(await save(owner)).toBe(id);
  // The clerk uses the same `request_id` and gets another plan, as the answer is kept per member.
  expect(await save(await new Client(backend.url).signIn('clerk'))).not.toBe(id);
  // 24 * 3600 = 86400 seconds later the owner's press counts as a new one and makes a second plan.
  await control('clock', { add: 24 * 3600 });
  expect(await save(owner)).not.toBe(id);
});

test('a new password is confirmed also to who asks again', async () => {
  await control('faults', { match: 'center/changepass', action: 'drop', after: true, times: 1 });
  // The first sending replaces `demo2027`, so the old password in a repeat no longer fits. The
  // confirmation has to come from the kept answer.
  const wish = { oPassword: 'demo2027', password: 'neu-2027', request_id: 'press-1' };
  await expect(owner.call('account center/changepass', wish)).rejects.toThrow();
  expect(await owner.call('account center/changepass', wish)).toEqual({ code: 200, datas: '密码修改成功' });
});
