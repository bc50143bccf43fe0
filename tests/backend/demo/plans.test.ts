/*
 * Compares the stored demo plans and prices with what the editor makes of them, in both
 * directions: making them anew must give the stored files, and opening a stored one must give back
 * its drawing, state and price. The editor tests share one EditorServer; the deletion test starts
 * backends of its own on a temporary folder. open() starts the editor and waits for the product to
 * load. planValues() takes no plan as argument, so it is called only after open().
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import { PartCode } from '@edit/codes/PartCode';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { JsonMap } from '@edit/framework/records/VO';
import type { Flashvars } from '@edit/framework/session/flashvars';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { makeDemoPlans } from '@tests/fixtures/demoPlans';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { planValues } from '@tests/fixtures/edits';
import { until } from '@tests/fixtures/until';
import { MODELS, PLANS } from '../../../backend/demo/definitions/plans';
import { startBackend } from '../../../backend/server';
import { Client } from '../client';

/**
 * The path is relative, so the tests find the files only when they run from the folder that
 * contains backend.
 */
const FOLDER = 'backend/demo';
const read = (path: string): JsonMap => JSON.parse(readFileSync(`${FOLDER}/${path}`, 'utf8')) as JsonMap;
const stored = (id: string): JsonMap => read(`plans/${id}.json`);

const server = EditorServer.forTests();

const MAKING =
  'the stored plans are those that the editor makes; if not, run `npm run seed` and look at what has changed';
test(MAKING, { timeout: 60_000 }, () => {
  const made = makeDemoPlans();
  // Names get their folder in front, such as plans/5002.json, to match the keys of the made files.
  // Comparing sets finds a missing file as well as one left over.
  const files = ['plans', 'prices'].flatMap((name) =>
    readdirSync(`${FOLDER}/${name}`).map((file) => `${name}/${file}`),
  );
  expect(new Set(files)).toEqual(new Set(made.keys()));
  // Both sides are parsed, so spacing and the order of keys don't count. The path is the message
  // that tells which file differs.
  for (const [path, text] of made) expect(JSON.parse(text), path).toEqual(read(path));
});

test('the store begins with a plan of every state, each with its customer and a picture', async () => {
  const { datas } = await server.call('platform userplan/list', { currentPage: 1, pageSize: 20 });
  const list = datas.list as JsonMap[];
  // The list runs opposite to PLANS. The page of 20 has to hold them all, or this comparison
  // fails.
  expect(list.map(({ planname }) => planname)).toEqual(PLANS.map(({ name }) => name).reverse());
  expect(new Set(list.map(({ check_type }) => check_type))).toEqual(new Set([0, 1, 2, 3, 4]));
  for (const plan of list) {
    // A missing size becomes NaN, which is not greater than 0, so it fails here just as a zero
    // does.
    expect(Number(plan.plan_l) * Number(plan.plan_h)).toBeGreaterThan(0);
    expect(plan).toMatchObject({ customername: expect.stringMatching(/./), color_name: expect.stringMatching(/./) });
    const picture = await fetch(plan.plan_img as string);
    expect(picture.headers.get('content-type')).toBe('image/png');
    expect((await picture.arrayBuffer()).byteLength).toBeGreaterThan(300);
  }
});

test('a deleted plan is still gone after a restart', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'demo-'));
  const found: unknown[][] = [];
  // Both rounds use the same folder. The second list lacks 5002 only if the first round's deletion
  // was kept on disk.
  for (const id of ['5002', '5010']) {
    const backend = await startBackend({ port: 0, dataDir });
    const owner = await new Client(backend.url).signIn('demo');
    await owner.call('platform userplan/delete', { id });
    const { datas } = await owner.call('platform userplan/list', {});
    found.push((datas.list as JsonMap[]).map((plan) => plan.id));
    await backend.close();
  }
  rmSync(dataDir, { recursive: true });
  const all = PLANS.map(({ id }) => id).reverse();
  expect(found).toEqual([all.filter((id) => id !== '5002'), all.filter((id) => !['5002', '5010'].includes(id))]);
});

/** Starts the editor with a plan or model, without a word to the user. */
async function open(boot: Partial<Flashvars>): Promise<ProjectData> {
  const { alerts, config, prompts } = await server.start(boot);
  // The rest of the product loads beside the open plan, and could find something, too.
  const hasGlass = ({ templates }: SchemeLeafData): boolean => templates.some(({ code }) => code === PartCode.GLASS);
  const product = config.product.data!;
  // every() is also true for an empty list, so leafsSetted must be true as well before the leaves
  // count as loaded.
  await until(() => expect(product.leafsSetted && product.leafs.every(hasGlass)).toBe(true));
  // Looked at after the wait, so that messages raised during loading count too.
  expect([alerts, prompts]).toEqual([[], []]);
  return config.project.data!;
}

/** What parts are made of, where they stand and how they are cut; answers to the order's questions have new ids. */
const partsOf = ({ parts }: JsonMap): JsonMap[] =>
  (parts as JsonMap[]).map(({ bordure: _casing, hangingFeet: _feet, ...part }) => part);

test.each(PLANS)('$name opens as it was stored, and a check finds the same', async ({ id, state }) => {
  const plan = await open({ plan_id: id });
  // A plan stored with state 3 opens with passValidate 3 and nothing to save. One stored with 2
  // opens with 0 and needs saving; the check below has to bring back the 2.
  const valid = state !== 0 && state !== 2;
  expect(plan).toMatchObject({ id, passValidate: valid ? state : 0, needSave: !valid });
  const { areas, edges, vertexes, ...file } = stored(id);
  expect(planValues()).toMatchObject({ areas, edges, vertexes });
  if (state === 0) return;
  await run(new ProjectValidateCommand(plan, false));
  expect(plan.passValidate).toBe(state);
  expect(partsOf(planValues())).toEqual(partsOf(file));
  // Only plans in state 1, 3 or 4 get this far with a price to compare, and it comes from the
  // separate price file.
  if (valid) expect(plan.price!.amount).toBe(read(`prices/${id}.json`).amount);
});

test.each(MODELS)('$name of the window library opens as a new plan', async ({ id }) => {
  const { datas } = await server.call('erp window_library/getone', { id });
  expect(datas.jsondata).toEqual(stored(id));
  expect(await (await fetch(datas.json_file)).json()).toEqual(stored(id));
  const { areas, edges, vertexes } = stored(id);
  // The drawing is the model's, but the id is empty and the plan needs saving: opening a model
  // must not tie the new plan to the stored one.
  expect(await open({ modeling_id: id })).toMatchObject({ id: '', needSave: true });
  expect(planValues()).toMatchObject({ areas, edges, vertexes });
});
