import { beforeAll, describe, expect, test, vi } from 'vitest';
import { RailPlaceUtil } from '@edit/calculation/follow/RailPlaceUtil';
import { PartCode } from '@edit/codes/PartCode';
import { NoticeLogic } from '@edit/controllers/panels/NoticeLogic';
import { PriceData } from '@edit/document/plan/PriceData';
import { FanAddRailCommand } from '@edit/edits/rails/FanAddRailCommand';
import { GlassTextVisibleChangeCommand } from '@edit/edits/texts/GlassTextVisibleChangeCommand';
import type { JsonMap } from '@edit/framework/records/VO';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { DealerListLoadDataCommand } from '@edit/server/business/DealerListLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';
import { LeafListLoadDataCommand } from '@edit/server/schemes/LeafListLoadDataCommand';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { ProjectOpenCommand } from '@edit/workflow/opening/ProjectOpenCommand';
import { cpuTime } from '@tests/fixtures/cpuTime';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { planValues } from '@tests/fixtures/edits';
import { STORED_PLANS, storedPlan } from '@tests/fixtures/plans';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { buildDemoStore } from '../../../backend/demo/DemoStore';
import { drawingOf } from '../../../backend/state/plans/planFiles';
import { base64 } from '../../backend/client';
import { answersOf, storeOpenPlan, storePlan, storeWindow } from './planStore';

const server = EditorServer.forTests();
/** What a plan without designs of its own was drawn with. */
const MADE_WITH = { brand: ['10'], series: ['11'], product: ['1101'] };

let id: string;
let file: JsonMap;
beforeAll(async () => {
  ({ id, file } = await storeWindow(server));
  // Of the profiles, which come with the validation.
  (file.resources as { frames: JsonMap[] }).frames[0]!.width = 0;
});

const FRAME = { brandID: '10', seriesID: '11', productID: '1101' };

const open = (plan = id, boot = {}): Promise<Session> => server.start({ plan_id: plan, ...boot });
const designOf = ({ vertexes, edges, areas, parts }: JsonMap): object => ({ vertexes, edges, areas, parts });

describe('a stored plan', () => {
  test.each(['cvn', 'erp'])('is opened as it was stored, mode "%s"', async (runMode) => {
    const { alerts, config, presenter, prompts } = await open(id, { runMode, planType: runMode });
    expect(planValues()).toEqual(file);
    const { brand, bom, customer, product, project } = config;
    expect([project.data!.id, project.data!.label, customer.data!.label]).toEqual([id, '客厅', '李先生']);
    expect([brand.data!.id, bom.data!.id, product.data!.id]).toEqual(['10', '11', '1101']);
    expect(project.data).toMatchObject({ passValidate: 1, needValidate: false, needSave: false, needOOValidate: true });
    expect([alerts, prompts, presenter.undoable, presenter.redoable]).toEqual([[], [], false, false]);
  });

  test('waits for designs that the catalog is still loading', async () => {
    const { config } = await server.start();
    await server.spoil({ match: 'erp leafsingle_boli/sysgetall', action: 'delay', ms: 200 });
    const loading = runLoads([new LeafListLoadDataCommand(config.product.list.get('1101')!)]);
    await until(() => expect(config.scheme.leafs.length).toBeGreaterThan(0));
    await run(new ProjectOpenCommand(id));
    expect([planValues(), config.project.data!.schemeOutdated]).toEqual([file, false]);
    await loading;
    await server.spoil();
  });

  test('can be worked on while the catalog still asks what its product offers, and what needs that waits', async () => {
    await server.spoil({ match: 'erp transferinfo/alllist', action: 'delay', ms: 400 });
    const { config, logics, presenter, prompts } = await open();
    const plan = config.project.data!;
    expect([presenter.executing, logics.navigator.isComing, config.product.data!.brights]).toEqual([false, true, []]);
    logics.leaf.delLeaf(plan.partsOf('leaf')[0]);
    logics.toolBar.addleafbrights();
    await until(() => expect([plan.partsOf('leaf').length, logics.navigator.isComing]).toEqual([2, false]));
    expect(prompts).not.toContain('当前产品没有固定亮');
    await server.spoil();
  });

  test.each(STORED_PLANS)(
    'and one that was written by hand stays the same from the first opening on: %s',
    async (name) => {
      await open(await storePlan(server, { ...storedPlan(name), resources: MADE_WITH }));
      const first = planValues();
      await open(await storeOpenPlan(server));
      expect(designOf(planValues())).toEqual(designOf(first));
      expect((first.parts as object[]).length).toBe((storedPlan(name).parts as object[]).length);
    },
  );

  test('keeps the answers that it is ordered with', async () => {
    const first = await open();
    const { mainFrame } = first.config.project.data!;
    const stored = mainFrame!.orderOptions!.map((option) => option.toJSONObject());
    const text = stored.find(({ editType }) => String(editType) === '2') ?? stored[0]!;
    text.value = '客户的回答';
    const other = await storePlan(server, file, { orderJSON: base64(JSON.stringify(stored)) });
    const { config } = await open(other);
    expect(answersOf(config)).toMatchObject({ [String(text.variable)]: '客户的回答' });
  });

  test('kept in this browser without a network loses neither answers nor its price nor its version', async () => {
    const { config, logics } = await open();
    const plan = config.project.data!;
    const option = plan.mainFrame!.orderOptions!.find(({ editType }) => String(editType) === '2')!;
    option.value = '客户的回答';
    const rebate = { isCustom: true, label: '老客户优惠', price: -50, amount: -50 };
    plan.price = new PriceData({ price: 1867.4, amount: 1867.4, items: [{ price: 1917.4, amount: 1917.4 }, rebate] });
    await LocalPlanUtil.keep(plan);
    const [kept] = await LocalPlanUtil.list();
    await LocalPlanUtil.remove(kept!.id);
    logics.project.open(kept!.file, { local: true });
    await until(() => expect(config.project.data).not.toBe(plan));
    await until(() => expect(config.project.data!.mainFrame?.orderOptions?.length).toBeGreaterThan(0));
    expect(answersOf(config)).toMatchObject({ [option.variable]: '客户的回答' });
    const { price } = config.project.data!;
    expect([price!.amount, price!.itemsInView.map(({ amount }) => amount)]).toEqual([1867.4, [1917.4, -50]]);
    expect(config.project.data!.version).toBe(config.version.version);
  });

  test.each([
    [0, { passValidate: 0, needValidate: true, needSave: true }],
    [1, { passValidate: 1, needValidate: false, needSave: false }],
    [2, { passValidate: 0, needValidate: true, needSave: true }],
    [3, { passValidate: 3, needValidate: false, needSave: false }],
    [4, { passValidate: 4, needValidate: false, needSave: false }],
  ])('with the validation state %i', async (check_type, expected) => {
    const { config, logics } = await open(await storePlan(server, file, { check_type }));
    expect(config.project.data).toMatchObject(expected);
    expect(logics.project.work.isUnsaved).toBe(false); // nobody has done anything yet
  });

  test('opens within a moment when the catalog is at hand', async () => {
    const { presenter } = await open();
    await run(new ProjectOpenCommand(id)); // loads the rest of the product beside it
    expect(await cpuTime(() => run(new ProjectOpenCommand(id)))).toBeLessThan(500);
    expect(presenter.executing).toBe(false);
  });

  test('keeps its dealer, whichever lists come later', async () => {
    const { config } = await server.start({ runMode: 'erp' });
    const other = config.dealer.listMap.toArray().at(-1)!;
    const plan = await storePlan(server, file, { service_id: other.storeID, service_name: '周经理' });
    await run(new ProjectOpenCommand(plan));
    const { storeID, storeName, discount } = other;
    const chosen = { storeID, storeName, discount, sellerName: '周经理' };
    expect(config.dealer.data).toMatchObject(chosen);
    await run(new DealerListLoadDataCommand(true));
    expect(config.dealer.data).toMatchObject(chosen);
    expect(config.dealer.list[0]!.storeID).not.toBe(storeID);
  });

  test('of somebody else is saved as a copy', async () => {
    const { config } = await server.start();
    config.yun.isMine = false;
    await run(new ProjectOpenCommand(id));
    expect(config.project.data).toMatchObject({ id: '', needSave: true, emptyParts: false });
  });
});

describe('what surrounds the design', () => {
  const surround = async (resources: JsonMap): Promise<Session> =>
    open(await storePlan(server, { ...file, resources: { ...(file.resources as JsonMap), ...resources } }));

  test('pictures keep their place, drawing and address', async () => {
    const place = { a: 2, b: 0, c: 0, d: 2, tx: 30, ty: 40 };
    const drawing = { id: 'd', type: 'svg', sourceType: '1', ...place, imageUrl: '', content: base64('<svg>门</svg>') };
    const photo = { id: 'p', type: 'image', sourceType: '2', ...place, imageUrl: 'https://x/a.png' };
    await surround({ images: [photo, drawing, null, 7] });
    expect((planValues().resources as JsonMap).images).toEqual([photo, drawing]);
  });

  test('moved names of glass stay where they are, and glass without one gets it', async () => {
    const { glassTexts } = file.resources as { glassTexts: JsonMap[] };
    const [moved, ...others] = glassTexts.map((text) => ({ ...text }));
    Object.assign(moved!, { x: 11, y: 12 });
    const { config } = await surround({ glassTexts: [moved] });
    const texts = config.project.data!.glassTexts.toArray();
    expect(texts[0]).toMatchObject({ glassID: moved!.glassID, x: 11, y: 12 });
    expect(texts.slice(1).map(({ glassID, x, y }) => ({ glassID, x, y }))).toEqual(
      others.map(({ glassID, x, y }) => ({ glassID, x, y })),
    );
    expect((await surround({ glassTexts: [] })).config.project.data!.glassTexts.length).toBe(0);
  });

  test('rails stay in their places, and names that were hidden between them stay so', async () => {
    const { config } = await open();
    const [fan] = config.project.data!.partsOf(PartCode.FAN);
    await run(new FanAddRailCommand(fan!, config.rails[0]!));
    await run(new GlassTextVisibleChangeCommand(false));
    await run(new ProjectValidateCommand(config.project.data!, false));
    const { project } = (await open(await storeOpenPlan(server))).config;
    const names = project.data!.fillRailTexts.toArray();
    expect(names.map(({ visible }) => visible)).toEqual(fan!.fillRails!.map(() => false));
    // Their places are those in the pane as it is cut: 47 mm behind the frame, and 23 mm beside the middle of the mullion.
    expect(RailPlaceUtil.bounds(project.data!.partsOf(PartCode.FAN)[0]!)).toMatchObject({ width: 530, height: 1106 });
  });

  test('measured walls keep their outline, and one that doesn’t close is left out with a notice', async () => {
    const corners = [0, 1200].flatMap((x) => (x ? [1500, 0] : [0, 1500]).map((y) => ({ x, y })));
    const wall = corners.map((corner, i) => [corner, corners[(i + 1) % 4]]);
    const tip = vi.spyOn(NoticeLogic.prototype, 'tip');
    const { config } = await surround({ walls: [wall, wall.slice(0, 2)] });
    expect(config.project.data!.walls.toArray().map(({ height, width }) => [width, height])).toEqual([[1200, 1500]]);
    expect((planValues().resources as JsonMap).walls).toEqual([wall]);
    expect(tip.mock.lastCall![0].message).toBe('方案中的墙体数据无法识别！');
    tip.mockRestore();
  });

  test.each([
    ['50 mm', 50, 100],
    ['800 mm', 800, 500],
  ])('the wall under the frames is drawn within limits, %s', async (_name, sillHeight, drawn) => {
    const wall = { left: 7, top: 1200, type: 'frame' };
    const resources = { ...(file.resources as JsonMap), frameWalls: [wall] };
    const { config } = await open(await storePlan(server, { ...file, sillWidth: 900, sillHeight, resources }));
    const { left, right, height, realHeight } = config.project.data!.frameWall;
    expect([left, right, height, realHeight]).toEqual([7, 907, drawn, sillHeight]);
  });
});

describe('when something is missing', () => {
  const faults = ['drop', 'empty', 'code400', 'code401', 'html'];
  const catalog = [
    'brands/list',
    'syscolor/syslist',
    'order_options/list',
    'frameinfo/alllist',
    'leafall/leafallinfo',
    'stickinfo/alllist',
    'metal/list',
    'glass/list',
    'leafsingle_boli/sysgetall',
  ].map((call) => `erp ${call}`);

  test.each(faults)('the plan itself: the user gets a new one, and the next opening works; %s', async (action) => {
    await server.spoil({ match: 'platform userplan/getone', action });
    const { alerts, config, logics, presenter, prompts } = await open();
    await server.spoil();
    expect(config.project.data).toMatchObject({ id: '', empty: true, needSave: false });
    expect([alerts.length + prompts.length, presenter.executing, presenter.undoable]).toEqual([1, false, false]);
    logics.project.open(id);
    await until(() => expect(presenter.executing).toBe(false));
    expect(config.project.data!.id).toBe(id);
    expect(planValues()).toEqual(file);
  });

  test.each(['drop', 'html'])('the network: who presses 重试 has the plan; %s', async (action) => {
    await server.spoil({ match: 'platform userplan/getone', action });
    const { alerts, config, presenter } = await open();
    await server.spoil();
    expect(alerts[0]!.buttons[0]!.label).toBe('重试');
    alerts[0]!.buttons[0]!.callback!();
    await until(() => expect([presenter.executing, config.project.data!.id]).toEqual([false, id]));
    expect(planValues()).toEqual(file);
  });

  test('a plan that was deleted: the user reads it, and comes to the library', async () => {
    const { alerts, logics } = await open('404404');
    expect(alerts).toMatchObject([{ title: '提示', msg: expect.stringContaining('方案') }]);
    const library = vi.spyOn(logics.modeling, 'displayView').mockReturnValue();
    alerts[0]!.buttons[0]!.callback!();
    expect(library).toHaveBeenCalledOnce();
  });

  test.each(catalog)('%s: the plan opens, and nothing of it is lost', async (match) => {
    for (const action of faults) {
      await server.spoil({ match, action });
      const { alerts, config, presenter, prompts } = await open();
      await server.spoil();
      expect(config.project.data!.id).toBe(id);
      expect(alerts.length + prompts.length).toBeGreaterThan(0);
      // What got lost on its way says nothing of the catalog.
      if (action === 'drop')
        expect(alerts.map(({ msg }) => msg)).not.toContain('建库数据有更新，请点击数据验证并保存！');
      expect(presenter.executing).toBe(false);
      const { areas, edges, parts, vertexes, resources } = planValues();
      expect({ areas, edges, parts, vertexes }).toMatchObject(designOf(file));
      expect((resources as JsonMap).frames).toMatchObject([FRAME]); // without it the plan couldn't be opened again
    }
  });

  test.each([
    ['lost on their way: nothing else takes their place', 'drop', '方案打开失败', ''],
    ['damaged: the user is told that they are others now', 'empty', '订单选项加载失败，已改用系列的默认选项', 'opens'],
  ])('the answers it is ordered with, %s', async (_what, action, msg, opens) => {
    const { data } = (await open()).config.project;
    const path = new URL(data!.orderOptionURL).pathname.slice(1);
    await server.spoil({ match: path, action });
    const { alerts, config } = await open();
    await server.spoil();
    expect(alerts).toMatchObject([{ msg: expect.stringContaining(msg) }]);
    expect(config.project.data!.id).toBe(opens && id);
    if (opens) return;
    alerts[0]!.buttons[0]!.callback!(); // 重试
    await until(() => expect(config.project.data).toMatchObject({ id, needSave: false }));
    expect(alerts).toHaveLength(1);
  });

  test.each([
    ['product', { productID: '9' }, 'ID为“9”的产品已下线，方案不能打开！'],
    ['series', { seriesID: '9' }, 'ID为“9”的系列已下线或移至其他渠道，方案不能打开！'],
    ['brand', { brandID: '9' }, 'ID为“9”的品牌已下线或移至其他渠道！'],
  ])('a %s that is no longer offered', async (_name, ids, msg) => {
    const resources = { ...(file.resources as JsonMap), frames: [{ main: true, ...FRAME, ...ids }] };
    const { alerts, config, presenter } = await open(await storePlan(server, { ...file, resources }));
    expect(alerts).toMatchObject([{ msg, buttons: [{ label: '确定并返回' }] }]);
    expect(config.project.data).toMatchObject({ id: '', empty: true });
    expect(presenter.executing).toBe(false);
  });

  test.each([
    ['an empty file', {}, '方案数据无效，缺少品牌,系列,产品参数！'],
    ['no series', { resources: { ...MADE_WITH, series: ['0'] } }, '方案数据无效，缺少系列参数！'],
  ])('%s', async (_name, plan, msg) => {
    const { alerts, config } = await open(await storePlan(server, plan));
    expect([alerts.map((alert) => alert.msg), config.project.data!.id]).toEqual([[msg], '']);
  });
});

test.each(buildDemoStore().plans.map(({ id: demo, scheme }) => [demo, scheme] as const))(
  'demo plan %s is drawn as it was stored, so that its published model stays true',
  async (demo, scheme) => {
    await open(demo);
    expect(drawingOf(planValues())).toBe(drawingOf(JSON.parse(scheme)));
  },
);

test('of a partial plan the other frames are dimmed', async () => {
  const corner = { ...storedPlan('corner'), resources: MADE_WITH };
  const dimmed = async (hosts: string): Promise<boolean[]> =>
    (await open(await storePlan(server, { ...corner, hosts }))).config.project.data!.modules.map(
      (each) => each.disabled,
    );
  const { id: host } = (await open(await storePlan(server, corner))).config.project.data!.modules[0]!;
  expect([await dimmed(host), await dimmed('gone')]).toEqual([
    [false, true, true],
    [false, false, false],
  ]);
});
