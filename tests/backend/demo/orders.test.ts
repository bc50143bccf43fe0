/*
 * Checks the orders, plans, showroom windows and tutorials that the demo store brings along,
 * asking for them as its owner. One back end and one signed-in client serve all tests. The lists
 * lead on to further calls: orders to their plans and pictures, tutorials to their video, links to
 * published models. The last test publishes models anew, so it changes what the shared back end
 * holds.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type RunningBackend, startBackend } from '../../../backend/server';
import { Client, packModel } from '../client';

let backend: RunningBackend;
let owner: Client;

beforeAll(async () => {
  // No demo store is handed over, unlike in startForTest, whose store has its plans and orders
  // taken out; these tests need them.
  backend = await startBackend({ port: 0, dataDir: ':memory:', testMode: true });
  owner = await new Client(backend.url).signIn('demo');
});
afterAll(() => backend.close());

test.each([
  ['store', 'platform', ['0', '1', '2', '3', '4', '5', '6']],
  ['factory', 'erp', ['000', '10', '100', '12', '14', '20', '21', '22', '40']],
])('the %s begins with an order in every state, and pictures of their windows', async (_whose, server, states) => {
  const { list } = (await owner.call(`${server} orders/list`, { order_state: 'all' })).datas as { list: any[] };
  // Sets are compared as a whole: every state must occur, and none beside them.
  expect(new Set(list.map(({ order_state }) => order_state))).toEqual(new Set(states));
  for (const { extend_order_goods: lines, extend_order_common: common, store_id } of list) {
    // Photos of the house are stored as bare names and need the folder of their store, whereas
    // goods_image is already a full address.
    const photos = common.house_imgarr.map((name: string) => `${backend.url}data/upload/order/${store_id}/${name}`);
    for (const address of [...photos, ...lines.map((line: any) => line.goods_image)]) {
      const reply = await fetch(address);
      expect([address, reply.headers.get('content-type')]).toEqual([address, expect.stringMatching(/^image\//)]);
    }
    for (const { plan_id: id } of lines)
      expect((await owner.call('platform userplan/getone', { id })).datas.jsondata.parts).toBeDefined();
  }
  if (server === 'platform') expect(list.some(({ add_userid }) => add_userid === 'c1')).toBe(true);
});

test('one home has its three plans in a folder', async () => {
  const { list } = (await owner.call('platform userplan/list', { type: 'simple' })).datas as { list: any[] };
  // Only a row that stands for a folder carries same_level_projects; plans outside a folder are
  // passed over.
  const folders = list.filter((row) => row.same_level_projects);
  expect(folders.map((row) => [row.file_name, row.same_level_projects.length])).toEqual([['云栖雅苑2栋 孙宅', 3]]);
});

test('the showroom’s windows, and who asked for them', async () => {
  const windows = (await owner.call('platform yc/getList')).datas as any[];
  expect(windows[0]).toMatchObject({ guid: 'YC-0001', plan_name: '客厅两分格窗', sys_id: '11' });
  const { list, pagination } = (await owner.call('platform yc/getDesignList', { currentPage: 1, pageSize: 10 })).datas;
  expect([list.length, list[0].guid, list[0].status, pagination.total]).toEqual([1, 'YC-0001', 1, 1]);
  const [order] = (await owner.call('platform orders/list', { order_state: 'is_pre_order', buyer_name: '陈建明' }))
    .datas.list;
  const purpose = await owner.call('platform yc/getPurposeOne', { id: order.order_id });
  expect(purpose.datas).toMatchObject({ pro_id: '1101', buyer_name: '陈建明', street: '滨湖路10号' });
});

test('tutorials are listed by subject and play from anywhere', async () => {
  // With one tutorial on a page, the number of pages equals the number of tutorials of this
  // subject, here 2.
  const fields = { v_type: 1, currpage: 1, pagenum: 1, order_str: 'recommend', order_sc: 'asc' };
  const { list, total_page_num: pages } = (await owner.call('platform video/getList', fields)).datas;
  expect([list.length, list[0].video_name, pages]).toEqual([1, '新建方案', 2]);
  expect((await fetch(list[0].v_image)).headers.get('content-type')).toBe('image/jpeg');
  const { url } = (await owner.call('platform video/getListOne', { v_type: 1, id: list[0].id })).datas;
  // A player that jumps asks for a part of the file. Bytes 4 to 7 follow the length of the first
  // box and hold its type, so the text shows that the range starts and ends in the right place. A
  // start beyond the end of the file gives 416.
  const part = await fetch(url, { headers: { range: 'bytes=4-7' } });
  expect([part.status, await part.text()]).toEqual([206, 'ftyp']);
  expect((await fetch(url, { headers: { range: 'bytes=999999999-' } })).status).toBe(416);
  // The subject has to fit the tutorial: the same id under another one is refused.
  expect((await owner.call('platform video/getListOne', { v_type: 6, id: list[0].id })).code).toBe(400);
});

test('plans of the demo and those of its orders are published anew under their old addresses', async () => {
  const order = (await owner.call('platform orders/list', { order_state: '1' })).datas.list[0];
  const [{ plan_id: ordered, vr }] = order.extend_order_goods;
  // The viewer link carries the address of the model in "url", and in "u" a text whose last part
  // after a hyphen is the id to publish under.
  const link = new URL(vr).searchParams;
  const address = link.get('url')!;
  expect((await fetch(address)).headers.get('content-type')).toBe('application/zip');
  const publish = async (planid: string, yun3d_id: string) => {
    // The number of the plan is written into the model, so the text that comes back tells whose
    // model an address serves.
    const fields = { planid, yun3d_id, ...packModel(`glTF ${planid}`) };
    const { datas } = await owner.call('platform model_zone/doorwin_save', fields);
    expect([datas.yun3d_id, await (await fetch(datas.url_glb)).text()]).toEqual([yun3d_id, `glTF ${planid}`]);
    return datas.url_glb as string;
  };
  const again = await publish(ordered, link.get('u')!.split('-').at(-1)!);
  // Only the last word of the address may differ from the old one; everything before it stays.
  expect(again.replace(/\w+$/, '')).toBe(address.replace(/\w+$/, ''));
  await publish('5001', '95001');
  // Asked again after the second plan was published, the first address must still give its own
  // model.
  expect(await (await fetch(again)).text()).toBe(`glTF ${ordered}`);
});
