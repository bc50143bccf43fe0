import { beforeEach, expect, test, vi } from 'vitest';
import { ModelingData } from '@edit/catalog/products/ModelingData';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import type { JsonMap } from '@edit/framework/records/VO';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { ModelingLoadDataCommand } from '@edit/server/products/ModelingLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';
import { ProjectOpenCommand } from '@edit/workflow/opening/ProjectOpenCommand';
import { PublishModelCommand } from '@edit/workflow/publishing/PublishModelCommand';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { packModel } from '../../backend/client';
import { answersOf, storeAnew, storeWindow } from './planStore';

const PUBLISH = 'platform model_zone/doorwin_save';
const server = EditorServer.forTests();

let session: Session;
let id: string;
beforeEach(async () => {
  ({ id } = await storeWindow(server));
  session = await server.start({ plan_id: id });
  const { config, logics } = session;
  const size = { length: 1999.6, width: 70.2, height: 1500.5 };
  const model = { ...size, data: {}, ready: Promise.resolve(), fetchMetals: () => Promise.resolve(true) };
  config.threed.project = { ...model, free: () => {} } as never;
  vi.spyOn(logics.d3Export, 'export4CVN').mockImplementation((_model, _thumb, record) => {
    Object.assign(record, packModel('glTF'));
    return Promise.resolve(true);
  });
  await server.seen();
});

const publish = (): Promise<void> => runLoads([new PublishModelCommand()]);
const sent = async () => (await server.seen()).filter(({ name }) => name === PUBLISH).map(({ fields }) => fields);
const modelOfPlan = async () => ((await server.call('platform userplan/getone', { id })).datas as any).yun3d_id;

test('a window whose handles are still on their way isn’t published', async () => {
  const { config, prompts } = session;
  Object.assign(config.threed.project!, { fetchMetals: () => Promise.resolve(false) });
  await publish();
  expect([await sent(), prompts]).toEqual([[], ['五金模型没有加载完整，请检查网络后重新发布！']]);
});

test('the first model of a plan is a new one, the next takes its place', async () => {
  const success = vi.spyOn(session.logics.d3Preview, 'displaySuccess').mockReturnValue();
  await publish();
  await publish();
  const model = await modelOfPlan();
  expect(session.config.project.data!.yun3d_id).toBe(model);
  const [first, second] = await sent();
  expect(first).toMatchObject({
    type_id: '20',
    gc_id: '-999',
    planid: id,
    hasCorner: '1',
    m_unit: '1',
    m_length: '2000',
    m_width: '70',
    m_height: '1501',
  });
  expect(first).not.toHaveProperty('yun3d_id');
  expect(second).toMatchObject({ yun3d_id: model });
  expect(second).not.toHaveProperty('type_id');
  expect(success.mock.calls).toEqual([1, 2].map(() => [true, expect.stringMatching(/model\.glb$/)]));
  expect(session.config.yun.modelChanged).toBe(true);
});

test('a model whose answer was lost is found again, not published twice', async () => {
  await server.spoil({ match: PUBLISH, action: 'drop', after: true });
  await publish();
  expect(session.alerts.splice(0)).toHaveLength(1);
  expect(session.config.project.data!.yun3d_id).toBe('');
  const stored = await modelOfPlan();
  expect(stored).toMatch(/^\d+$/);

  await server.spoil({ match: 'platform userplan/getone', action: 'drop' });
  await publish();
  expect(session.alerts.splice(0)).toHaveLength(1);
  expect(await sent()).toHaveLength(1); // nobody knows yet whether there is one

  await server.spoil();
  await publish();
  expect(await sent()).toMatchObject([{ yun3d_id: stored }]);
  expect(await modelOfPlan()).toBe(stored);
});

test('a plan that another window has published keeps its model, and one that it has changed is opened first', async () => {
  await publish();
  const plan = session.config.project.data!;
  const { yun3d_id: model } = plan;
  plan.yun3d_id = ''; // as a window knows it that was opened before
  await publish();
  expect([plan.yun3d_id, (await sent()).at(-1)]).toMatchObject([model, { yun3d_id: model }]);

  await server.call('platform userplan/updatePlans', { id, planname: '书房' });
  await publish();
  expect([session.prompts.at(-1), await sent()]).toEqual([expect.stringContaining('现在显示的是最新的方案'), []]);
});

test('who takes the place of a colleague’s plan publishes their own', async () => {
  await storeAnew(server, id);
  session.logics.project.invalidateSave();
  const publishing = publish();
  await until(() => expect(session.alerts).toHaveLength(1));
  session.alerts[0]!.buttons!.find(({ label }) => label === '覆盖')!.callback!();
  await publishing;
  expect(await sent()).toHaveLength(1);
});

test('a plan that could not be saved is not published', async () => {
  const { config, logics } = session;
  logics.project.invalidateSave();
  await server.spoil({ match: 'platform userplan/create', action: 'drop' });
  await publish();
  expect([config.project.data!.needSave, await sent()]).toEqual([true, []]);
  expect(session.alerts.length).toBeGreaterThan(0);

  await server.spoil();
  await publish();
  expect([config.project.data!.needSave, (await sent()).length]).toEqual([false, 1]);
});

test('a model is of today until its window is drawn anew, not just saved', async () => {
  const { config, logics } = session;
  const isOutdated = async () => ((await server.call('platform userplan/getone', { id })).datas as any).vr_outdated;
  const save = async (): Promise<unknown> => {
    logics.project.invalidateDesign();
    await runLoads([new ProjectSaveCommand(config.project.data!)]);
    return isOutdated();
  };
  await save(); // checked now, which completes it
  await publish();
  expect(await save()).toBe(0);
  session.presenter.execute(new VertexChangeCommand(config.project.data!.mainFrame!, 'x', 1800));
  expect(await save()).toBe(1);
  await publish();
  expect(await isOutdated()).toBe(0);
});

test('a window from a model has the casing and what else was chosen for it, but nothing that was typed', async () => {
  const { alerts, config, logics } = session;
  vi.spyOn(logics.pocket, 'screenshot').mockReturnValue(null); // needs a page
  const choice = { type: '双包占中', material: '包套平板', plate: '扣板60', holeThickness: 240 };
  logics.pocket.choose({ ...choice, useType: 1, borderNum: 3, wrappingPosition: '左右上' });
  const answer = (variable: string, value: string): void => {
    config.project.data!.mainFrame!.orderOptions!.find((option) => option.variable === variable)!.value = value;
  };
  answer('azfs', '湿法');
  answer('bzsm', '左边有空调管');
  await publish();
  const model = new ModelingData({ id: await modelOfPlan() });
  await run(new ModelingLoadDataCommand(model));
  await run(new ProjectOpenCommand(model));
  const chosen = { btlx: '双包占中', btcl: '包套平板', btkb: '扣板60', azfs: '湿法' };
  expect(answersOf(config)).toMatchObject({ ...chosen, bzsm: '' });
  expect(logics.pocket.bordure).toMatchObject({ holeThickness: 240, borderNum: 3, gussetNum: 4 });
  expect(alerts).toEqual([]);

  // Another line of the same opening doesn't have the casing's record, and only knows what was chosen.
  delete (model.json!.parts as JsonMap[]).find(({ code }) => code === 'frame')!.bordure;
  await run(new ProjectOpenCommand(model));
  await run(new ProjectValidateCommand(config.project.data!, false));
  expect(logics.pocket.bordure).toMatchObject({ bordureProfileName: '包套平板', gussetNum: 4 });
});
