/*
 * Lists and opens models of the window library on a backend in memory whose demo data is given
 * three models of its own. The tests only read, so one backend and one signed-in client serve them
 * all.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { buildDemoStore } from '../../backend/demo/DemoStore';
import { type RunningBackend, startBackend } from '../../backend/server';
import { Client } from './client';

/**
 * Key 2 stands before key 1 on purpose of the text comparison below: parsing and writing the JSON
 * again would put 1 first, so only the unchanged file passes.
 */
const plan = { path: 'data/upload/demo/plan/61.json', body: '{"parts":{"2":{},"1":{}}}' };
const model = { jsondata: plan.path, brand_id: '10', sys_id: '11', pro_id: '1101' };
/**
 * The order by sn, 62, 63, 61, differs from the order by id, so the tests can tell which one the
 * list uses.
 */
const models = [
  { ...model, id: '61', type_id: '111', leaf_split: 2, sn: 1 },
  { ...model, id: '62', type_id: '121', leaf_split: 14, sn: 3 },
  { ...model, id: '63', type_id: '112', leaf_split: 1, sn: 2 },
];

let backend: RunningBackend;
let owner: Client;

beforeAll(async () => {
  const demo = buildDemoStore();
  const files = new Map([...demo.files, [plan.path, { type: 'application/json', body: Buffer.from(plan.body) }]]);
  backend = await startBackend({ port: 0, dataDir: ':memory:', demo: { ...demo, models, files } });
  owner = await new Client(backend.url).signIn('demo');
});
afterAll(() => backend.close());

// Types 111 and 112 belong to category 11 and type 121 does not, but all three are in category 1.
// The filter 99 finds the model with 14 sashes and leaves out those with 1 and 2.
test.each([
  ['highest number first', {}, ['62', '63', '61']],
  ['a category of the first level', { '1category_id': 1 }, ['62', '63', '61']],
  ['of the second', { '1category_id': 1, '2category_id': 11 }, ['63', '61']],
  ['of the third', { '1category_id': 1, '2category_id': 11, '3category_id': 111 }, ['61']],
  ['number of sashes', { leaf_split: 2 }, ['61']],
  ['more sashes than the filter counts', { leaf_split: 99 }, ['62']],
  ['another series', { sys_id: 12 }, []],
  ['favourites', { type: 4 }, []],
])('the window library by %s', async (_what, filters, ids) => {
  const { datas } = await owner.call('erp window_library/secondlist', { pageSize: 12, currentPage: 1, ...filters });
  expect((datas.list as { id: string }[]).map(({ id }) => id)).toEqual(ids);
});

test('a model opens with its plan', async () => {
  const { datas } = await owner.call('erp window_library/getone', { id: 61 });
  // The model holds a path in jsondata, but the answer has the parsed plan there and the file's
  // address beside it.
  expect(datas).toMatchObject({ id: '61', jsondata: JSON.parse(plan.body), json_file: backend.url + plan.path });
  expect(await (await fetch(datas.json_file as string)).text()).toBe(plan.body);
  expect((await owner.call('erp window_library/getone', { id: 99 })).code).toBe(400);
});
