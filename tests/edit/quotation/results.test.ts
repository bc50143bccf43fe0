import { beforeAll, expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { PartVisibleChangeCommand } from '@edit/edits/parts/PartVisibleChangeCommand';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';
import { runLoads } from '@edit/server/runLoads';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { designPlan } from '@tests/fixtures/designPlan';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { run as edit } from '@tests/fixtures/edits';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { addSashBar, loadSashBars, panesOf } from '@tests/fixtures/sashBars';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { buildDemoStore } from '../../../backend/demo/DemoStore';
import { productLoads } from '../server/productLoads';
import { partOf, WINDOW } from './demoWindow';

/** What has to be worked out anew is made from all that it needs, or stays as it was. */
const server = EditorServer.forTests();
/** The window costs 1917.40; half of it was agreed on. */
const [WHOLE, AGREED] = [1917.4, 958.7];

const QUESTION = '数据已修改，是否覆盖已有报价？';

let stored: string;
beforeAll(async () => {
  const { config, logics } = await server.start();
  await runLoads(productLoads(config.product.list.get(WINDOW.product)!));
  designPlan(WINDOW);
  const plan = config.project.data!;
  await run(new ProjectValidateCommand(plan, false));
  for (const line of plan.price!.itemsInView) logics.price.changeDiscount(line, 0.5);
  await run(new ProjectSaveCommand(plan));
  stored = plan.id;
});

/** Its file doesn't come. */
async function loseSheet(action = 'drop'): Promise<void> {
  const { datas } = await server.call('platform userplan/getone', { id: stored });
  const file = new URL((datas as { pricejson_file: string }).pricejson_file).pathname.slice(1);
  await server.spoil({ match: file, action });
}

async function open(): Promise<Session & { plan: ProjectData; settled: () => Promise<unknown> }> {
  const session = await server.start({ plan_id: stored });
  const settled = (): Promise<unknown> => until(() => expect(session.presenter.executing).toBe(false));
  return { ...session, plan: session.config.project.data!, settled };
}

test.each<[string, (session: Session) => void]>([
  ['3D', ({ logics }) => logics.design.switchMode('preview')],
  ['the rails of a sash', ({ logics }) => logics.rail.displayView(true, partOf(PartCode.LEAF))],
  ['the cut list', ({ logics }) => logics.budget.displayView(true)],
  ['the price', ({ logics }) => logics.price.displayView(true)],
])('prices that don’t come while %s is opened make no new one', async (_what, show) => {
  const { plan, settled, ...session } = await open();
  vi.spyOn(session.logics.d3Preview, 'preview').mockReturnValue();
  plan.price!.modified = false; // else the user is asked
  await server.spoil({ match: 'erp sysoffer/list', action: 'drop' });
  show(session);
  await settled();
  expect([plan.price!.amount, plan.needCalculate, session.config.editMode]).toEqual([AGREED, true, 'editor']);
  expect(session.config.notices.length, 'which is told').toBeGreaterThan(0);
  await server.spoil();
  show(session);
  await settled();
  expect([plan.price!.amount, plan.needCalculate]).toEqual([WHOLE, false]);
});

test('what gets lost while the line is gone for a moment is asked for again, and told to nobody', async () => {
  const { config, plan, prompts } = await open();
  plan.price!.modified = false;
  await server.spoil({ match: 'erp sysoffer/list', action: 'drop', times: 2 });
  await run(new ProjectResultsCommand(plan));
  expect([plan.price!.amount, prompts, config.notices]).toEqual([WHOLE, [], []]);
});

test('the rails of a sash can be changed in a plan that fails its check', async () => {
  const { logics, plan, settled, views } = await open();
  const play = vi.fn();
  views.setPanel('rail', mockPanel<'rail'>({ play }));
  partOf<PartGlassData>(PartCode.GLASS).glass = null;
  logics.project.invalidateDesign();
  for (const leaf of [partOf<PartLeafData>(PartCode.LEAF), partOf<PartLeafData>(PartCode.LEAF, 1)]) {
    logics.rail.displayView(true, leaf);
    await settled();
    expect([plan.passValidate, play.mock.lastCall]).toEqual([2, [leaf]]);
  }
});

test.each(['frameinfo/alllist', 'leafall/leafallinfo', 'materiel_packet/getmall'])(
  'what the shop has taken away (%s) isn’t missing in a new price: the plan has to be checked',
  async (call) => {
    await server.spoil({ match: `erp ${call}`, action: 'code400' });
    const { plan, prompts } = await open();
    plan.price!.modified = false;
    await run(new ProjectResultsCommand(plan));
    await server.spoil();
    expect([plan.price!.amount, plan.needValidate, prompts.at(-1)]).toEqual([
      AGREED,
      true,
      '建库数据有更新，请点击数据验证并保存！',
    ]);
  },
);

test('a stored price sheet that can’t be read is made anew, but not one that may come later', async () => {
  await loseSheet('html'); // a proxy has answered
  const { alerts, logics, plan, prompts, settled } = await open();
  const check = async (): Promise<unknown[]> => {
    logics.project.invalidateDesign();
    logics.toolBar.validate();
    await settled();
    return [plan.passValidate, plan.price?.amount];
  };
  expect(await check()).toEqual([0, undefined]);
  await loseSheet('empty');
  expect([await check(), alerts]).toEqual([[1, WHOLE], []]);
  expect(prompts).toContain('已保存的报价单无法读取，已重新报价，请核对折扣！');
});

/** Nobody is asked about a price that was agreed on for the plan as it is. */
test.each<[string, (session: Session & { plan: ProjectData }) => void, string[]]>([
  [
    'the check',
    ({ logics }) => {
      logics.project.invalidateDesign();
      logics.toolBar.validate();
    },
    [],
  ],
  ['the price panel', ({ logics }) => logics.price.displayView(true), []],
  ['3D', ({ logics }) => logics.design.switchMode('preview'), []],
  [
    'a save after a sash was hidden',
    ({ logics, plan }) => {
      edit(new PartVisibleChangeCommand(partOf(PartCode.LEAF, 1), false));
      logics.project.save();
    },
    [QUESTION],
  ],
])('a stored price sheet that has not come is waited for by %s', async (_who, work, questions) => {
  await loseSheet();
  const session = await open();
  const { alerts, logics, plan, prompts, settled } = session;
  vi.spyOn(logics.d3Preview, 'preview').mockReturnValue();
  expect([plan.price, alerts]).toEqual([null, []]);
  work(session);
  await settled();
  expect([plan.price, prompts.at(-1)]).toEqual([null, '报价单加载失败！']);
  await server.spoil();
  alerts.length = 0;
  work(session);
  await until(() => expect(questions.length ? alerts.length : !plan.needCalculate).toBeTruthy());
  expect([plan.price!.amount, ...alerts.map(({ msg }) => msg.split('\n')[0])]).toEqual([AGREED, ...questions]);
  alerts[0]?.buttons[1]!.callback!();
  await settled();
  expect(plan.price!.amount).toBe(AGREED);
});

test('a price that was agreed on for something else is asked about, also when it costs the same', async () => {
  const { alerts, logics, plan } = await open();
  plan.price!.items.find(({ cost }) => cost)!.label = '另一种玻璃';
  logics.project.invalidateDesign();
  logics.toolBar.validate();
  await until(() => expect(alerts.map(({ msg }) => msg.split('\n')[0])).toEqual([QUESTION]));
});

test('a window that was changed without its stored price sheet keeps it', async () => {
  await loseSheet();
  const { plan } = await open();
  edit(new VertexChangeCommand(plan.mainFrame!, 'x', 1600));
  await run(new ProjectSaveCommand(plan));
  expect(plan.price).toBeNull();
  await server.spoil();
  const { plan: later } = await open();
  expect(later.price?.amount).toBe(AGREED);
});

test('a sash with a bar in it is cut as before once its plan was opened again', async () => {
  const { config } = await server.start();
  await runLoads(productLoads(config.product.list.get(WINDOW.product)!));
  designPlan({ ...WINDOW, frames: [{ width: 900, height: 1200, opening: '右内开' }] });
  loadSashBars(buildDemoStore());
  addSashBar(panesOf(partOf<PartFanData>(PartCode.FAN))[0]!, 'line_h', 400);
  const plan = config.project.data!;
  await run(new ProjectValidateCommand(plan, false));
  const beads = (of: ProjectData): number[] => of.partsOf(PartCode.SECTION_BATTEN).map(({ layout }) => layout.length);
  const drawn = beads(plan);
  expect(drawn).toContain(314); // in an opening of 400
  await run(new ProjectSaveCommand(plan));

  const opened = (await server.start({ plan_id: plan.id })).config.project.data!;
  await run(new ProjectResultsCommand(opened));
  expect([opened.passValidate, beads(opened)]).toEqual([1, drawn]);
  opened.needValidate = true;
  await run(new ProjectResultsCommand(opened));
  expect([opened.passValidate, opened.price!.amount]).toEqual([1, plan.price!.amount]);
});
