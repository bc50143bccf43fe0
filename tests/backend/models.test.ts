/*
 * Publishes packed 3D models of plans and follows them to the places where they are seen: the
 * library, the customer's pages and the orders. Before each test the backend is reset and a plan
 * with a picture from above is saved; publish() uses that plan unless told otherwise. Files are
 * fetched by their addresses, so the tests check what is really served and not just what the calls
 * answer. The last two tests cover wall photos and favourite series.
 */
import { zipSync } from 'fflate';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { RunningBackend } from '../../backend/server';
import {
  base64,
  bytes,
  Client,
  type Fields,
  packModel as pack,
  planFields,
  png,
  startForTest,
  TEXTURE,
} from './client';

let backend: RunningBackend;
let owner: Client;
let planid: string;

beforeAll(async () => (backend = await startForTest()));
afterAll(() => backend.close());
beforeEach(async () => {
  await fetch(`${backend.url}__test/reset`, { method: 'POST' });
  owner = await new Client(backend.url).signIn('demo');
  // Assigned anew before each test, since the reset comes first and a plan's id from an earlier
  // test can't be relied on.
  ({ planid } = (
    await owner.call('platform userplan/create', planFields('客厅', { topviewBytes: png(300, 90) }))
  ).datas);
});

const publish = (fields: Fields) =>
  owner.call('platform model_zone/doorwin_save', { planid, model_name: '客厅', sys_id: '11', ...fields });
const read = async (address: string): Promise<string> => (await fetch(address)).text();

test('a model keeps its address, and all its files change at once', async () => {
  const { datas: first } = await publish({ ...pack('glTF one'), type_id: '20' });
  expect(await read(first.url_glb)).toBe('glTF one');
  // The package and the textures lie beside the model under fixed names, so their addresses follow
  // from the model's.
  const folder = first.url_glb.replace('model.glb', '');
  expect((await fetch(`${folder}model.zip`, { method: 'HEAD' })).status).toBe(200);
  expect((await fetch(folder + TEXTURE)).headers.get('content-type')).toBe('image/png');
  expect((await owner.call('platform userplan/getone', { id: planid })).datas.yun3d_id).toBe(first.yun3d_id);

  const { datas: second } = await publish({ ...pack('glTF two'), yun3d_id: first.yun3d_id });
  // Publishing with the known id must give the same id and address; only the content behind the
  // address changes.
  expect(second).toEqual(first);
  expect(await read(first.url_glb)).toBe('glTF two');

  // A revision tells whether the library has changed. Listing and opening a model must leave it as
  // it is, and publishing must change it.
  const revision = async () => (await owner.call('erp productsys/refreshTime')).datas;
  const before = await revision();
  const { list } = (await owner.call('erp window_library/secondlist', { sys_id: '11', type: '3' })).datas;
  expect(list[0]).toMatchObject({ id: first.yun3d_id, planname: '客厅', glb: first.url_glb });
  const model = (await owner.call('erp window_library/getone', { id: first.yun3d_id })).datas;
  expect(model.jsondata).toMatchObject({ name: '客厅', parts: {} });
  expect(await revision()).toBe(before);
  await publish(pack('glTF three'));
  expect(await revision()).not.toBe(before);
});

test('a plan of the demo that is published again has its picture in the library', async () => {
  // This plan already has a model in the demo data, so publishing replaces one that was not made
  // by an earlier publish.
  const { yun3d_id } = (await owner.call('platform userplan/getone', { id: '5008' })).datas;
  await publish({ ...pack('glTF'), planid: '5008', yun3d_id, type_id: '20' });
  const { list } = (await owner.call('erp window_library/secondlist', { sys_id: '11', type: '3' })).datas;
  expect((await fetch(list[0].plan_img)).headers.get('content-type')).toBe('image/png');
});

test('two people who publish a plan at the same moment have one model', async () => {
  // Neither call names a model and neither waits for the other, so both could make one. Equal
  // answers show that only one model came of it.
  const [one, other] = await Promise.all(['one', 'other'].map((text) => publish({ ...pack(text), type_id: '20' })));
  expect(other!.datas).toEqual(one!.datas);
});

// Each case changes one thing in a package that would otherwise be accepted. The picture case has
// a permitted name but no picture inside, so the content has to be looked at, too.
test.each([
  ['damaged on its way', () => ({ ...pack('glTF'), md5: '0'.repeat(32) })],
  ['no model', () => pack('<html>')],
  ['a name that leads out of the folder', () => pack('glTF', { '../../index.html': bytes('x') })],
  ['a page among the textures', () => pack('glTF', { 'INO_x.html': bytes('<script>') })],
  ['a page under a picture’s name', () => pack('glTF', { 'INO_x.png': bytes('<script>') })],
  ['an unknown model', () => ({ ...pack('glTF'), yun3d_id: '12345' })],
  ['an unknown plan', () => ({ ...pack('glTF'), planid: '12345' })],
])('nothing is published: %s', async (_what, fields) => {
  expect((await publish(fields())).code).toBe(400);
  // A missing id and an empty one both mean that the plan has no model.
  expect((await owner.call('platform userplan/getone', { id: planid })).datas.yun3d_id ?? '').toBe('');
});

test('a package that unpacks to more than memory holds is refused, whatever it says of its size', async () => {
  const bomb = Buffer.from(zipSync({ 'obj.glb': new Uint8Array(51 * 2 ** 20) }));
  // The end record of a ZIP without a comment is 22 bytes long and holds the directory's offset at
  // byte 16, which is 6 bytes before the end.
  const directory = bomb.readUInt32LE(bomb.length - 6);
  // The unpacked size stands at byte 22 of the local header and at byte 24 of the directory entry.
  // Both now say 100, while the content unpacks to 51 × 1,048,576 = 53,477,376 bytes.
  for (const place of [22, directory + 24]) bomb.writeUInt32LE(100, place);
  expect((await publish(pack('glTF', { glb: bomb }))).datas.error).toMatch(/过大/);
});

test('customers see the window from above, too, and with their order what was agreed on', async () => {
  const { yun3d_id } = (await publish(pack('glTF'))).datas;
  const wish = { planid, saveAs: '0', num: 1, goods_remark: '左扇带锁' };
  const { orderid } = (await owner.call('platform orders/addo', wish)).datas;
  const { vr_url } = (await owner.call('platform orders/getone', { id: orderid })).datas;
  const { topview_img } = (await owner.call('platform userplan/getone', { id: planid })).datas;
  expect((await fetch(topview_img)).status).toBe(200);

  // The order's link carries its own orderId, and the customer's calls below use that instead of
  // the order's plain id.
  const orderId = new URL(vr_url).searchParams.get('orderId')!;
  expect((await owner.call('platform order_mobile/orderlist', { orderId })).datas.list).toMatchObject([
    { topview_img },
  ]);
  const detail = async (more = {}): Promise<unknown> =>
    (await owner.call('platform modelshow/modelDetailById', { yun3d_id, ...more })).datas.plan.windoor;
  // Without the order the remark stays empty; the same window shows it once the orderId is given.
  expect(await detail()).toMatchObject([{ topview_img, plan_remark: '' }]);
  expect(await detail({ orderId })).toMatchObject([{ plan_remark: '左扇带锁' }]);
});

test.each(['platform modelshow/modelDetailById', 'erp index/modelPrice'])(
  'strangers see no costs, no lines that were taken out, and no hidden price: %s',
  async (name) => {
    // The two lines differ in their discount, 0.8 on the deleted one and 0.9 on the other, so the
    // result shows which was kept.
    const line = { label: '型材', count: 1, tmpDiscount: 0.9, amount: 900, cost: 700, magnification: 1.5 };
    const sheet = { amount: 900, cost: 700, items: [{ ...line, tmpDiscount: 0.8, deleted: true }, line] };
    const save = (priceVisible: number) =>
      owner.call('platform userplan/create', {
        ...planFields('客厅', { priceVisible, priceJSON: base64(JSON.stringify(sheet)) }),
        planid,
      });
    await save(2);
    const { yun3d_id } = (await publish(pack('glTF'))).datas;
    const find = async (): Promise<string> =>
      (await new Client(backend.url).call(name, { yun3d_id, id: yun3d_id })).datas.plan.windoor[0].pricejson_file;
    const shown = await find();
    // Of the line only count and discount are left, and of the sheet the total. The owner's own
    // file, read next, must still be complete.
    expect(JSON.parse(await read(shown))).toEqual({ amount: 900, items: [{ count: 1, tmpDiscount: 0.9 }] });
    const stored = (await owner.call('platform userplan/getone', { id: planid })).datas.pricejson_file;
    expect(JSON.parse(await read(stored))).toEqual(sheet);

    await save(1);
    // Hiding the price must also end the address handed out earlier, or who kept it could go on
    // reading.
    expect([await find(), (await fetch(shown)).status]).toEqual(['', 404]);
  },
);

test('a customer sees the plan that was ordered, and whether its model is of today', async () => {
  // The width changes the drawing itself, while the further fields go into a part. That lets a
  // save change either one alone.
  const draw = (width: number, more: Fields = {}): Fields => {
    const scheme = {
      count: 1,
      acreage: 1.8,
      vertexes: [{ id: 'a', x: width }],
      parts: [{ id: 'k', code: 'frame', ...more }],
    };
    return planFields('客厅', { length: width, schemeJSON: base64(JSON.stringify(scheme)) });
  };
  const save = (id: string, width: number, more?: Fields) =>
    owner.call('platform userplan/create', { ...draw(width, more), planid: id });
  await save(planid, 1500);
  await publish(pack('glTF first'));
  // With saveAs 1 the order gets a plan of its own, so later saves of the first plan and of the
  // ordered one can be told apart.
  const { datas: placed } = await owner.call('platform orders/addo', { planid, saveAs: '1', num: 1 });

  /** What the order says of the window, and what the link in it leads to. */
  const look = async () => {
    const order = (await owner.call('platform orders/getone', { id: placed.orderid })).datas;
    const [{ vr, vr_outdated: isOutdated }] = order.extend_order_goods;
    const link = new URL(vr).searchParams;
    // The model's id is what follows the last hyphen in the link's u.
    const yun3d_id = link.get('u')!.split('-').at(-1)!;
    const { plan, vr_outdated } = (await owner.call('platform modelshow/modelDetailById', { yun3d_id })).datas;
    // The order and the customer's page must agree: undefined while the model fits the plan, 1
    // once it is outdated.
    expect(vr_outdated).toBe(isOutdated);
    return [yun3d_id, plan.windoor[0].plan_l, await read(link.get('url')!), isOutdated];
  };
  const [own, ...first] = await look();
  expect(first).toEqual([1500, 'glTF first', undefined]);
  // Neither the first plan nor a check of this one has to do with it.
  await save(planid, 1800);
  await publish({
    ...pack('glTF wide'),
    yun3d_id: (await owner.call('platform userplan/getone', { id: planid })).datas.yun3d_id,
  });
  // The width stays 1500 and only a check result is added to the part, which must not make the
  // model count as outdated.
  await save(placed.plan_id, 1500, { check_type: 1 });
  expect(await look()).toEqual([own, 1500, 'glTF first', undefined]);

  await save(placed.plan_id, 2000);
  // The plan is already 2000 wide but the model is still the first one, hence the mark. Publishing
  // under the same id takes it away.
  expect(await look()).toEqual([own, 2000, 'glTF first', 1]);
  await publish({ ...pack('glTF second'), planid: placed.plan_id, yun3d_id: String(own) });
  expect(await look()).toEqual([own, 2000, 'glTF second', undefined]);
});

test('a photo of the wall gets an address', async () => {
  const upload = (imageBytes: string) => owner.call('platform userplan/upload_holeimg', { id: 1, imageBytes });
  const { datas } = await upload(`data:image/png;base64,${png(30, 20)}`);
  expect((await fetch(datas)).headers.get('content-type')).toBe('image/png');
  // Both uploads say that they are PNG, and only the first is accepted, so the label alone doesn't
  // decide.
  expect((await upload('data:image/png;base64,PHN2Zz4=')).code).toBe(400);
});

test('favourite series are a member’s own', async () => {
  const search = async (client: Client, type = '4') => (await client.call('erp brands/search', { type })).datas;
  const clerk = await new Client(backend.url).signIn('clerk');
  const revision = (await owner.call('erp productsys/refreshTime')).datas;
  expect(await search(owner)).toEqual([]);
  // Type 1 adds a series to the favourites and type 2 takes it out again. In the search, type 4
  // asks for favourites only.
  await owner.call('erp sys_collect/addsys', { sys_id: '12', type: '1' });
  expect((await search(owner))[0].productsys.map(({ id }: { id: string }) => id)).toEqual(['12']);
  expect((await owner.call('erp products/list', { type: '4' })).datas.list).toMatchObject([{ id: '1201' }]);
  // Adding a favourite changes the revision too, though no model was published.
  expect((await owner.call('erp productsys/refreshTime')).datas).not.toBe(revision);
  expect(await search(clerk)).toEqual([]);
  await owner.call('erp sys_collect/addsys', { sys_id: '12', type: '2' });
  expect(await search(owner)).toEqual([]);
  // Type 3 still finds both series, so taking one out of the favourites leaves the series itself
  // in place.
  expect((await search(owner, '3'))[0].productsys).toHaveLength(2);
});
