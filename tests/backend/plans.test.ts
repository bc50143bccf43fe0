/*
 * Exercises the life of a plan through the backend's API: saving, reopening, listing, grouping in
 * folders, changing and deleting, and who may do each. Four accounts sign in once and share one
 * backend: the owner and two clerks of one store, and the neighbour from another. Before each test
 * the owner deletes the plans in his list, so the tests can compare exact lists and counts. The
 * helpers save, open and listed cover calls that should succeed; tests of refusals use the client
 * directly to see the whole reply.
 */
import { readFileSync } from 'node:fs';
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { type PlanFile, planPicture } from '../../backend/demo/painter/planPicture';
import type { RunningBackend } from '../../backend/server';
import { Client, base64, planFields, png, startForTest } from './client';

let backend: RunningBackend;
let owner: Client, clerk: Client, clerk2: Client, neighbour: Client;

beforeAll(async () => {
  backend = await startForTest();
  const signIn = (name: string): Promise<Client> => new Client(backend.url).signIn(name);
  // The names and the variables must stay in the same order. The cast is needed because
  // Promise.all over a mapped array gives Client[], not a tuple of four.
  [owner, clerk, clerk2, neighbour] = (await Promise.all(['demo', 'clerk', 'clerk2', 'neighbour'].map(signIn))) as [
    Client,
    Client,
    Client,
    Client,
  ];
});
afterAll(() => backend.close());
beforeEach(async () => {
  for (const { id } of await listed(owner)) await owner.call('platform userplan/delete', { id });
});

/**
 * Expects success before it returns the number, so a failed save stops the test at its cause.
 * Passing planid in more changes that plan instead of adding one.
 */
async function save(client: Client, name: string, more = {}): Promise<string> {
  const { code, datas } = await client.call('platform userplan/create', planFields(name, more));
  expect({ code, datas }).toMatchObject({ code: 200, datas: { sourcetype: '3' } });
  return datas.planid;
}
const open = async (client: Client, id: string) => (await client.call('platform userplan/getone', { id })).datas;
const listed = async (client: Client, filters = {}) =>
  (await client.call('platform userplan/list', filters)).datas.list as Record<string, any>[];
const file = async (url: string) => (await fetch(url)).text();

test('a plan comes back as it was saved, with its files', async () => {
  // "0" is no plan: this one is new and in no folder.
  const none = { planid: '0', parent_id: 0, intension_id: 'null' };
  // The text "null" in intension_id counts as no value and comes back as an empty string.
  const id = await save(clerk, '客厅', { priceJSON: base64('{"amount":1917.4}'), ...none });
  // The owner opens what the clerk saved. The area of 1.8 is that of one window, 1.5 × 1.2 m,
  // although the plan counts two.
  const plan = await open(owner, id);
  // prettier-ignore
  expect(plan).toMatchObject({
    id, planname: '客厅', file_name: '客厅', plan_type: 2, plan_num: 2, plan_acreage: 1.8,
    plan_l: 1500, plan_h: 1200, plan_w: 70, price: 1917.4, check_type: 1, intension_id: '',
    clerk_id: 'c1', is_clerk: '1', customername: '李先生', order_remark: '', yun3d_id: '',
  });
  expect(plan.same_level_projects).toBeUndefined();
  expect(plan.jsondata).toEqual({ name: '客厅', count: 2, acreage: 1.8, parts: { '10': {}, '9': {} } });
  expect(await file(plan.pricejson_file)).toBe('{"amount":1917.4}');
  expect((await fetch(plan.plan_img, { method: 'HEAD' })).headers.get('content-type')).toBe('image/png');
});

test('lists draw every plan by the same rule, and the picture that came with it stays as it is', async () => {
  const plan = JSON.parse(readFileSync('backend/demo/plans/5004.json', 'utf8')) as { parts: object[] };
  const upload = png(1024, 700);
  const made = async (scheme: object): Promise<[list: Buffer, upload: Buffer]> => {
    const id = await save(owner, '客厅', { schemeJSON: base64(JSON.stringify(scheme)), thumbBytes: upload });
    const { plan_img } = await open(owner, id);
    const read = async (address: string) => Buffer.from(await (await fetch(address)).arrayBuffer());
    // One address serves two pictures: as it stands the one for lists, with ?large the upload.
    return [await read(plan_img), await read(`${plan_img}?large`)];
  };
  const [list, sent] = await made(plan);
  // Calling the painter directly and comparing bytes proves that the list's picture was drawn from
  // the scheme and not scaled down from the upload.
  expect(list.equals(planPicture(plan as unknown as PlanFile, 152))).toBe(true);
  expect(sent.toString('base64')).toBe(upload);
  // Nothing to draw, or far too much: a wall or a note may still be seen.
  const sashes = Array<object>(501).fill({ code: 'fan' });
  // Without any parts, or with 501 sashes added, the list falls back to the uploaded picture.
  for (const parts of [[], [...plan.parts, ...sashes]])
    expect((await made({ ...plan, parts }))[0].toString('base64')).toBe(upload);
});

test('a new save replaces the old one, but keeps the price and its sheet when it brings none', async () => {
  const id = await save(owner, '客厅', { priceJSON: base64('{"amount":1}'), colorZ_id: '31' });
  const before = await open(owner, id);
  // An empty price counts as none brought, so 1917.4 from the first save stays. Other fields
  // aren't carried over: colorZ_id is gone afterwards.
  expect(await save(owner, '卧室', { planid: id, price: '' })).toBe(id);
  const after = await open(owner, id);
  expect(after).toMatchObject({ planname: '卧室', price: 1917.4, pricejson_file: before.pricejson_file });
  expect(after.colorZ_id).toBeUndefined();
  // Each save gives the picture a new address, and the old one stops working.
  expect(after.plan_img).not.toBe(before.plan_img);
  expect((await fetch(before.plan_img)).status).toBe(404);
});

test('an address stays while an order holds it, and never passes to another customer', async () => {
  const id = await save(owner, '客厅', { room_number: '501', area_info: '东岚省 岚城市 湖东区' });
  // This save brings no address. Since the customer is the same, the room and area of the first
  // save must survive it.
  await save(owner, '客厅', { planid: id });
  expect(await open(owner, id)).toMatchObject({ room_number: '501', area: '东岚省 岚城市 湖东区' });
  // With another customer's name the old room number would be wrong, so it has to vanish.
  await save(owner, '客厅', { planid: id, customername: '王女士' });
  expect((await open(owner, id)).room_number).toBeUndefined();
});

describe('folders', () => {
  test('a plan founds one, others join it by any of its plans', async () => {
    const first = await save(owner, '别墅', { plan_type: 1 });
    const second = await save(owner, '二楼', { plan_type: 1, parent_id: first });
    // The parent named here is the second plan, not the founder, and still leads to the same
    // folder.
    const third = await save(owner, '三楼', { plan_type: 1, parent_id: second });
    const single = await save(owner, '车库');

    const rows = await listed(owner, { type: 'simple', pageSize: 36, currentPage: 1 });
    // In the simple list a folder is one row under its founder's number. The newest comes first,
    // so the single plan saved last is on top.
    expect(rows.map((row) => row.id)).toEqual([single, first]);
    expect(rows[0]!.same_level_projects).toBeUndefined();
    // The row sums up its three plans: 3 × 2 = 6 windows, 3 × 1.8 = 5.4 square metres, 3 × 1917.4
    // = 5752.2.
    expect(rows[1]).toMatchObject({ file_name: '别墅', plan_num: 6, plan_acreage: 5.4, price: 5752.2 });
    expect(rows[1]!.same_level_projects.map((plan: { id: string }) => plan.id)).toEqual([first, second, third]);
    expect(await open(owner, second)).toMatchObject({ planname: '二楼', file_name: '别墅', plan_num: 2 });
    // Without type the list isn't grouped: each plan has its own row, newest first.
    expect((await listed(owner)).map((row) => row.id)).toEqual([single, third, second, first]);
  });

  test('a single plan becomes one, and a plan keeps its folder when the one it named is gone', async () => {
    const first = await save(owner, '别墅');
    // Naming a plan that is in no folder yet turns that plan into the founder of one.
    const second = await save(owner, '二楼', { plan_type: 1, parent_id: first });
    expect((await open(owner, first)).same_level_projects).toHaveLength(2);
    await owner.call('platform userplan/delete', { id: first });
    // The parent no longer exists, yet the save must succeed and leave the plan in its folder,
    // which keeps the name of the deleted founder.
    await save(owner, '二楼', { plan_type: 1, planid: second, parent_id: first });
    expect(await open(owner, second)).toMatchObject({ plan_type: 1, file_name: '别墅' });
  });
});

// The last column counts matches among two plans, one by the clerk and one by the owner. "Both
// together" finds none because each filter fits a different plan. The days come as a
// comma-separated pair, as a JSON list or as two fields. Calling today() this early works because
// function declarations are hoisted.
test.each([
  ['name, as contained', { planname: '厅' }, 1],
  ['customer, without regard to case', { buyer_name: 'LI' }, 1],
  ['both together', { planname: '厅', buyer_name: 'wang' }, 0],
  ['wildcards are plain characters', { planname: '%' }, 0],
  ['clerk', { clerk_id: 'c1' }, 1],
  ['any clerk', { clerk_id: 'all' }, 2],
  ['days, both included', { settimearr: `${today()},${today()}` }, 2],
  ['the last day alone', { settimearr: '["","2001-12-31"]' }, 0],
  ['days that are over', { start_date: '2001-01-01', end_date: '2001-12-31' }, 0],
])('lists search by %s', async (_what, filters, found) => {
  await save(clerk, '客厅', { customername: 'li' });
  await save(owner, '卧室', { customername: 'wang' });
  expect(await listed(owner, filters)).toHaveLength(found);
  // The account server passes the same search on.
  const passed = await owner.call('account mapi/index', {
    setapp: 'userplan',
    setfnn: 'list',
    currentPage: 1,
    ...filters,
  });
  // The total is compared instead of the rows, which shows that the filters took effect on this
  // way as well.
  expect(passed.datas.pagination.total).toBe(found);
});

/**
 * Builds the date from local parts, since toISOString would give the UTC day, which can differ.
 * Months count from 0, hence the + 1.
 */
function today(): string {
  const now = new Date();
  return [now.getFullYear(), now.getMonth() + 1, now.getDate()].map((part) => String(part).padStart(2, '0')).join('-');
}

test('pages end where the plans do', async () => {
  // Eleven plans are one more than a page holds, so the second page has a single row. A page
  // beyond the end is an empty list, not an error.
  for (let i = 0; i < 11; i++) await save(owner, `方案${i}`);
  const page = async (currentPage: number) => (await owner.call('platform userplan/list', { currentPage })).datas;
  expect(await page(2)).toMatchObject({ pagination: { current: 2, total: 11, totalpage: 2, totalPage: 2 } });
  expect((await page(2)).list).toHaveLength(1);
  expect((await page(7)).list).toEqual([]);
});

test('the store’s own server keeps the same plans', async () => {
  // Here datas is the plan's number itself, not an object with planid in it.
  const { datas: id } = await owner.call('erp userplan/makerun', planFields('x', { planname: '客厅' }));
  expect(await open(owner, id)).toMatchObject({ planname: '客厅' });
  expect((await owner.call('erp userplan/getone', { id })).datas.id).toBe(id);
  expect((await owner.call('erp userplan/list', { type: 'simple' })).datas.list).toHaveLength(1);
});

test('who may do what', async () => {
  const id = await save(clerk, '客厅');
  // The planid makes this a change of the existing plan. The other clerk of the store may open it
  // but neither change nor delete it.
  const change = (client: Client) => client.call('platform userplan/create', planFields('改', { planid: id }));
  const remove = (client: Client) => client.call('platform userplan/delete', { id });

  expect((await open(clerk2, id)).planname).toBe('客厅');
  expect((await change(clerk2)).code).toBe(400);
  expect((await remove(clerk2)).code).toBe(400);

  // Another store gets the same answer as for a plan that doesn't exist.
  const missing = await neighbour.call('platform userplan/getone', { id: 999999 });
  expect(missing).toEqual({ code: 400, datas: { error: '方案不存在' } });
  // Comparing with the reply for a missing number makes sure that another store can't tell which
  // numbers are in use.
  expect(await neighbour.call('platform userplan/getone', { id })).toEqual(missing);
  expect(await change(neighbour)).toEqual(missing);
  expect(await remove(neighbour)).toEqual(missing);
  expect(
    (await neighbour.call('platform userplan/create', planFields('x', { plan_type: 1, parent_id: id }))).code,
  ).toBe(400);
  // Asking for a store by number must not widen the list beyond the account's own.
  expect(await listed(neighbour, { store_id: '125' })).toEqual([]);

  expect((await change(owner)).code).toBe(200);
  expect((await remove(clerk)).datas).toBe('方案删除成功');
});

// Every row spoils one field of an otherwise valid save. The broken text is valid Base64, but its
// byte 0xff can't occur in UTF-8; the nested drawing is valid JSON and fails by its 300 levels
// alone.
test.each([
  ['unknown plan', { planid: '999999' }],
  ['SQL for an id', { planid: "1' OR '1'='1" }],
  ['no drawing', { schemeJSON: '' }],
  ['drawing cut short', { schemeJSON: base64('{"parts":{') }],
  ['drawing that is a list', { schemeJSON: base64('[]') }],
  ['drawing nested too deep', { schemeJSON: base64(`{"a":${'['.repeat(300)}${']'.repeat(300)}}`) }],
  ['broken text', { schemeJSON: Buffer.from('{"a":"\xff"}', 'latin1').toString('base64') }],
  ['not Base64', { planname: '客厅' }],
  ['a name that never ends', { planname: base64('厅'.repeat(4001)) }],
  ['page for a picture', { thumbBytes: base64('<script>alert(1)</script>') }],
  ['picture that fills the memory', { thumbBytes: png(100_000, 100_000) }],
  ['endless phone number', { customertel: '1'.repeat(21) }],
  ['endless name', { customername: '王'.repeat(4001) }],
  ['file for a text', { customername: new Blob(['x']) }],
  ['text for a length', { length: 'wide' }],
])('a save is refused as a whole: %s', async (_what, fields) => {
  // Called directly because save expects success. The empty list afterwards shows that no part of
  // the refused plan was stored.
  const reply = await owner.call('platform userplan/create', planFields('坏', fields));
  expect(reply).toEqual({ code: 400, datas: { error: expect.stringMatching(/./) } });
  expect(await listed(owner)).toEqual([]);
});

test('a save that began with an older plan is refused, and says who was faster', async () => {
  const first = await clerk.call('platform userplan/create', planFields('客厅'));
  const { planid } = first.datas;
  // The base_time is the edit_time of the version a client started from. It stands beside datas in
  // the reply, not inside it, hence the casts.
  const saveAs = (client: Client, name: string, base_time: number) =>
    client.call('platform userplan/create', planFields(name, { planid, base_time })) as Promise<any>;
  // Within the same second, too.
  const second = await saveAs(owner, '主卧', (first as any).edit_time);
  expect(second).toMatchObject({ code: 200, edit_time: expect.any(Number) });
  // The clerk still holds the first time, which the owner's save has made stale. The refusal
  // carries the newer time and the name of who saved.
  expect(await saveAs(clerk, '次卧', (first as any).edit_time)).toEqual({
    code: 400,
    datas: { error: '林演示 已修改并保存了该方案', edit_time: second.edit_time, edit_name: '林演示' },
  });
  expect((await open(owner, planid)).planname).toBe('主卧');
  // With the time from the owner's save the same change goes through.
  expect((await saveAs(clerk, '次卧', second.edit_time)).code).toBe(200);
});
