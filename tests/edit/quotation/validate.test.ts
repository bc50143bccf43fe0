import { afterEach, expect, test, vi } from 'vitest';
import { QuotationLimitData } from '@edit/catalog/quotation/QuotationLimitData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGauzeData } from '@edit/document/fills/PartGauzeData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PriceItemData } from '@edit/document/plan/PriceItemData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { NoticeData } from '@edit/framework/messages/NoticeData';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { GlassHoleAddCommand } from '@edit/edits/fills/GlassHoleAddCommand';
import { PartVisibleChangeCommand } from '@edit/edits/parts/PartVisibleChangeCommand';
import { ProjectExportBudgetCommand } from '@edit/quotation/budget/ProjectExportBudgetCommand';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { MemoryReplyStore } from '@edit/server/http/ReplyStore';
import { ResponseCacheDB } from '@edit/server/http/ResponseCacheDB';
import { runLoads } from '@edit/server/runLoads';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';
import { designPlan } from '@tests/fixtures/designPlan';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { planValues, run as edit } from '@tests/fixtures/edits';
import { addFirstFrame } from '@tests/fixtures/frames';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { type Design, type Opening, PLANS } from '../../../backend/demo/definitions/plans';
import { productLoads } from '../server/productLoads';
import { partOf, WINDOW } from './demoWindow';

const server = EditorServer.forTests();
afterEach(() => server.spoil());

/** A design of the demo store in a session of its own, drawn but not checked yet. */
async function open(design: Design | null = WINDOW) {
  const session = await server.start();
  const { config, logics } = session;
  const product = config.product.list.get(design?.product ?? WINDOW.product)!;
  await runLoads(productLoads(product));
  if (design) designPlan(design);
  const plan = config.project.data!;
  const notices: string[] = [];
  vi.spyOn(logics.notice, 'tip').mockImplementation(
    (notice: NoticeData) => void notices.push(`${notice.type} ${notice.message}`),
  );
  /** @returns the plan's state, and what the user was told */
  const validate = async (tip = true): Promise<unknown[]> => {
    for (const list of [notices, session.prompts, session.alerts]) list.length = 0;
    expect(await run(new ProjectValidateCommand(plan, tip))).toBe(1);
    expect([plan.validating, plan.coords]).toEqual([false, 'flash']);
    return [plan.passValidate, ...session.prompts, ...notices];
  };
  return { ...session, plan, validate };
}
const design = (id: string): Design => PLANS.find((plan) => plan.id === id)!.design;
const sum = ({ price }: ProjectData): number | undefined => price?.amount;
const PASSED = 'K1-数据验证通过！';
const FAILED = 'K1-数据验证没有通过！';
const LOOSE = 'error 在方案中的关联已丢失，不能制作，请删除后重新添加！';

test('a window passes and has its price; without questions nothing is shown', async () => {
  const { plan, validate, config } = await open();
  expect(await validate()).toEqual([1, PASSED]);
  expect([sum(plan), plan.needValidate, plan.needPrice, plan.needSave]).toEqual([1917.4, false, false, true]);
  expect([config.order.rec.check_type, plan.operation.includes('数据验算结果：验证通过')]).toEqual(['1', true]);
  expect(await validate(false)).toEqual([1]);
});

test.each([
  ['5008', [3, 'K1-限制警告！', 'warning 面积较大，请核对抗风压']],
  ['5005', [4, 'K1-限制不通过！', 'warnErr 框宽超过4000，不能制作', 'warning 面积较大，请核对抗风压']],
])('plan %s: limits', async (id, outcome) => {
  const { plan, validate } = await open(design(id));
  expect(await validate()).toEqual(outcome);
  expect(sum(plan)).toBeGreaterThan(1000);
});

test.each([
  ['5003', '异形框的包套'],
  ['5009', '转角洞口的包套'],
])('plan %s: boards are cut for a flat rectangular hole, and who wraps another one is told', async (id, text) => {
  const { logics, validate } = await open(design(id));
  const told = async (): Promise<boolean> =>
    (await validate()).some((line) => String(line).startsWith(`notice ${text}`));
  expect(await told()).toBe(false);
  const casing = { useType: 1, borderNum: 4, wrappingPosition: '', material: '包套平板', plate: '扣板40' };
  logics.pocket.choose({ ...casing, type: '双包占中', holeThickness: 240 });
  expect(await told()).toBe(true);
});

test('a line of an order isn’t marked for the windows of other lines', async () => {
  const { plan, validate } = await open({ ...WINDOW, frames: [...design('5008').frames, ...WINDOW.frames] });
  expect((await validate(false))[0]).toBe(3);
  Object.assign(plan, { hasHostIDs: true, hostIDs: [plan.frames[1]!.id] });
  expect((await validate(false))[0]).toBe(1);
});

test('a window can’t be made while a pane has no room, nor while the beads around it have none', async () => {
  const opening = { axis: 'x', parts: [[65, '固定亮'] as const, [935, '固定亮'] as const] } as const;
  const { alerts, plan, validate } = await open({ ...WINDOW, frames: [{ width: 1000, height: 1200, opening }] });
  expect(await validate()).toEqual([4, 'K1-限制不通过！', expect.stringMatching(/^warnErr G1：.*太窄，不能生成！$/)]);
  expect(alerts).toHaveLength(1);
  const lacking = plan.partsOf(PartCode.GLASS, PartCode.SECTION_BATTEN).filter(({ layout }) => !layout.visible);
  expect(lacking.map(({ code }) => code).sort()).toEqual(['glass', 'section_batten', 'section_batten']);
  const pane = lacking.filter(({ code }) => code === PartCode.GLASS);
  for (const [parts, visible, state] of [
    [pane, false, 4],
    [lacking, false, 1],
    [lacking, true, 4],
  ] as const) {
    for (const part of parts) edit(new PartVisibleChangeCommand(part, visible));
    await run(new ProjectResultsCommand(plan));
    expect(plan.passValidate).toBe(state);
  }
});

const LOW: Opening = {
  axis: 'y',
  parts: [
    [1312, '固定亮'],
    [88, '固定亮'],
  ],
};
test.each<[string, string, Opening, number, number, string[], string[]]>([
  ['a light with room for its beads', '1101', '固定亮', 140, 1, [], ['101 140', '121 20']],
  // 88 less the rebates of mullion and frame, 18 and 42: the latter's bead reaches past the middle.
  ['a low light below a mullion', '1101', LOW, 400, 1, [], ['101 400', '102 316', '121 28', '121 280']],
  ['a light as wide as its beads', '1101', '固定亮', 120, 4, ['G1：压线'], ['101 120']],
  ['a light that is narrower', '1101', '固定亮', 100, 4, ['K1：框主料', 'G1：压线'], []],
  ['a sash whose mitres would cross', '1101', '右内开', 180, 4, ['H1：扇主料'], ['101 180']],
  ['sashes that give each other room', '1201', '三扇推拉', 310, 4, [], ['201 310', '211 15.3']],
  ['sashes that have none to give', '1201', '三扇推拉', 235, 4, ['H1：6单玻', 'H3：6单玻'], ['201 235', '211 30.3']],
])('%s: no bar is cut to a length that it can’t have', async (_case, product, opening, width, state, narrow, cuts) => {
  const { plan, validate } = await open({ ...WINDOW, product, frames: [{ width, height: 1400, opening }] });
  for (const check of ['first', 'second']) {
    const [found, , ...told] = await validate();
    const reasons = told.map((text) => /^warnErr (.*)太窄，不能生成！$/.exec(String(text))?.[1]).filter(Boolean);
    const bars = ProjectExportBudgetCommand.list(plan).sections.filter(({ finalSize }) => finalSize <= width);
    const listed = new Set(bars.map((bar) => `${bar.profileID} ${bar.finalSize}`));
    expect([found, reasons, [...listed].sort()], `${check} check`).toEqual([state, narrow, cuts]);
  }
});

test('a pane that is smaller than its hole can’t be drilled', async () => {
  const { validate } = await open();
  const glass = partOf<PartGlassData>(PartCode.GLASS);
  edit(new GlassHoleAddCommand(glass, { type: 0, r: 400 }));
  expect(await validate()).toEqual([
    4,
    'K1-限制不通过！',
    expect.stringMatching(/^warnErr G1：.*小于其中的孔，不能加工！$/),
  ]);
});

test('the level of a plan is that of its worst part', async () => {
  const { validate } = await open(design('5009'));
  const limits = [
    { formula: 'swth>100', is_allow: 2, notice_words: '警告' },
    { formula: "'1'", is_allow: 1, notice_words: '提醒' },
    { formula: '2', is_allow: 0, notice_words: '没有' },
    { formula: 'nix>1', is_allow: 0, notice_words: '没有' },
    { formula: '//true', is_allow: 0, notice_words: '没有' },
  ];
  const template = partOf(PartCode.CORNER).template!;
  await validate();
  partOf(PartCode.FAN).template!.quotationLimits = limits.map((raw) => new QuotationLimitData(raw));
  template.quotationLimits = [new QuotationLimitData({ formula: 'zzjjd==90', is_allow: 0, notice_words: '太大' })];
  const [state, report, ...told] = await validate();
  expect([state, ...String(report).split('\n')]).toEqual([
    4,
    'K1-限制警告！',
    'Z1-限制不通过！',
    'K2-数据验证通过！',
    'Z2-限制不通过！',
    'K3-数据验证通过！',
  ]);
  expect(told).toEqual([
    'warning 警告',
    'notice 提醒',
    'error 表达式nix>1中变量“nix”不可在单扇使用！',
    'warnErr 太大',
    'warnErr 太大',
  ]);
});

test('what fails is named, and once mended the plan passes', async () => {
  const { plan, validate, config, logics, views } = await open();
  /** Marks on the drawing: kind and track of a missing edge material, or the bar without a profile. */
  const marks = (): unknown[] => {
    const tips: unknown[] = [];
    const edgeView = {
      removeChildren: () => {},
      drawTip: (...[, , , , , track, kind]: unknown[]) => tips.push([kind, track]),
      drawProfileTip: (...[, , , bar]: unknown[]) => tips.push(bar),
    };
    Object.defineProperty(views, 'sketch', { value: { edgeView }, configurable: true });
    logics.sapwood.showSapwoodTips();
    delete (views as { sketch?: unknown }).sketch;
    return tips;
  };
  const frame = partOf<PartFrameData>(PartCode.FRAME);
  const failed = [2, 'K1-数据验证没有通过！'];
  await validate();
  plan.price!.itemsInView.push(new PriceItemData({ isCustom: true, price: 50, amount: 50 }));

  const glass = partOf<PartGlassData>(PartCode.GLASS);
  const { glass: scheme } = glass;
  glass.glass = null;
  expect((await validate()).slice(0, 2)).toEqual(failed);
  expect([sum(plan), plan.price!.items]).toEqual([50, []]);
  glass.glass = scheme;

  const bar = partOf<PartSectionData>(PartCode.SECTION_STICK);
  const { defaultID } = bar.temSection!;
  bar.temSection!.defaultID = '999';
  expect(await validate()).toEqual([...failed, 'error 没有型材！']);
  expect(frame.passValidate).toBe(2);
  bar.temSection!.defaultID = defaultID;

  bar.temSection!.defaultID = '171'; // no edge material has it
  const reason = expect.stringMatching(/^error 没有找到框扇边材，厂家没有这种型材组合：.+、.+！$/);
  expect(await validate()).toEqual([...failed, reason, reason]);
  expect(marks(), 'the sashes on both sides').toEqual([
    [2, 1],
    [2, 1],
  ]);
  bar.temSection!.defaultID = defaultID;

  expect(await validate()).toEqual([1, PASSED]);
  expect([sum(plan), marks()]).toEqual([1967.4, []]);
  expect(config.menu.quick?.enabled ?? true).toBe(true);
});

test.each([
  [PartCode.FRAME, 'number'],
  [PartCode.STICK, 'number'],
  [PartCode.LEAF, 'number'],
  [PartCode.FAN, 'templateID'],
] as const)(
  'a %s that the shop has made anew costs what it did, once the plan has its new design',
  async (code, key) => {
    const { logics, plan, presenter, validate } = await open();
    await validate();
    plan.partsOf(code).at(-1)!.setProperty(key, '999');
    expect(await validate()).toEqual([2, FAILED, 'error 建库方案已更新，请点击数据验证换用新的方案！']);
    logics.toolBar.validate();
    await until(() => expect([presenter.executing, plan.passValidate, sum(plan)]).toEqual([false, 1, 1917.4]));
  },
);

test.each([
  [PartCode.FAN, 'parentID'],
  [PartCode.FAN, 'areaID'],
  [PartCode.GLASS, 'parentID'],
  [PartCode.GLASS, 'areaID'],
  [PartCode.LEAF, 'parentID'],
  [PartCode.SECTION_FAN, 'edgeID'],
])('a %s without its %s fails the plan', async (code, link) => {
  const { validate } = await open();
  partOf(code, -1).setProperty(link, undefined);
  expect((await validate()).slice(0, 3)).toEqual([2, expect.any(String), LOOSE]);
});

test('a security mesh that the shop no longer has fails the plan', async () => {
  const { validate } = await open(design('5007'));
  partOf<PartGauzeData>(PartCode.GAUZE).profileID = '999';
  expect(await validate()).toEqual([2, FAILED, 'error ID：999的防盗网已被停用，请重新选择！']);
});

test('an opening without a leaf counts where the shop wants it filled', async () => {
  const { validate, config } = await open(null);
  addFirstFrame();
  config.setting.boli_auto = 2;
  expect(await validate()).toEqual([2, 'K1-数据未验证！', 'error 有分隔未填充固定亮或扇！']);
  config.setting.boli_auto = 3;
  expect(await validate()).toEqual([1, PASSED]);
  config.setting.boli_auto = 2;
  expect((await validate())[1], 'what was found before no longer counts').toBe('K1-数据未验证！');
});

test('a frame that is thicker than its wall is told once', async () => {
  const { logics, plan, prompts, validate } = await open();
  plan.mainFrame!.orderOptions!.find(({ variable }) => variable === 'btlx')!.value = '双包占内';
  plan.holeThickness = 50;
  logics.pocket.update();
  expect(await validate()).toEqual([1, '框厚不能超过墙厚', PASSED]);
  expect(prompts).toHaveLength(2);
});

test('an empty plan fails without a question to the server', async () => {
  const { plan, validate } = await open(null);
  await server.seen();
  expect(await validate()).toEqual([2, '方案内容为空，数据验证没有通过！']);
  expect([await server.seen(), plan.needPrice, sum(plan), plan.priceForStore?.amount]).toEqual([[], false, 0, 0]);
  expect(await validate(false)).toEqual([2]);
});

test('a required question without an answer stops the check', async () => {
  const { plan, validate } = await open();
  const option = plan.mainFrame!.orderOptions!.find(({ variable }) => variable === 'azfs')!;
  option.value = '';
  expect(await validate()).toEqual([0, '\n下单选项安装方式值为空，编号为：K1']);
  expect(plan.needValidate).toBe(true);
  option.value = '湿法';
  expect((await validate())[0]).toBe(1);
});

test('a frame that nobody was asked about is asked about', async () => {
  const { plan, validate } = await open();
  const frame = plan.mainFrame!;
  const { template } = frame.orderOptions!.find(({ variable }) => variable === 'azfs')!;
  const choices = vi.spyOn(template!, 'valueOptions', 'get').mockReturnValue([]);
  frame.orderOptions = [];
  expect(await validate()).toEqual([0, '\n下单选项安装方式值为空，编号为：K1']);
  choices.mockRestore();
  frame.orderOptions = [];
  expect(await validate()).toEqual([1, PASSED]);
});

test('questions follow the catalog; changed ones of the plan’s own frame are looked at first', async () => {
  const { plan, validate, alerts, config } = await open();
  const frame = plan.mainFrame!;
  const names = (): string[] => frame.orderOptions!.map(({ variable }) => variable);
  const [first, second, ...others] = frame.orderOptions!;
  first!.value = '双包占内';
  plan.holeThickness = 240; // a casing needs a wall that is thicker than the frame
  const all = names();
  frame.orderOptions = [first!, ...others];
  plan.needOOValidate = true;
  const unanswered = [0, '\n下单选项包套材料值为空，编号为：K1'];
  expect(await validate()).toEqual(unanswered);
  expect([names(), first!.value]).toEqual([[all[0], ...all.slice(2), second!.variable], '双包占内']);

  frame.orderOptions = [first!, ...others];
  plan.needOOValidate = true;
  vi.spyOn(plan, 'hosts', 'get').mockReturnValue([frame]);
  expect(await validate()).toEqual([0]);
  expect([alerts.length, plan.needValidate, plan.needOOValidate]).toEqual([1, true, false]);
  expect(await validate()).toEqual(unanswered);
  frame.orderOptions!.at(-1)!.value = '包套线条';
  expect((await validate())[0]).toBe(1);

  // A lost list is no empty one: the answers stay.
  plan.needOOValidate = true;
  config.bom.data!.orderOptionsSetted = false;
  ResponseCacheDB.instance = new ResponseCacheDB(new MemoryReplyStore());
  await server.spoil({ match: 'order_options/list', action: 'drop' });
  expect((await validate())[0]).toBe(0);
  expect([names().length, plan.needValidate]).toEqual([all.length, true]);
});

test('without prices no plan passes, and what has cost something keeps its price', async () => {
  const { plan, validate } = await open();
  await server.spoil({ match: 'sysoffer/list', action: 'drop' });
  expect((await validate())[0]).toBe(0);
  expect([plan.needValidate, plan.price]).toEqual([true, null]);
  await server.spoil();
  expect((await validate())[0]).toBe(1);
});

test('a cancelled check ends at once, and what comes later changes nothing', async () => {
  const { plan, prompts } = await open();
  const check = new ProjectValidateCommand(plan);
  const ended = run(check);
  check.cancelVali();
  expect([await ended, check.executing, plan.validating, plan.needValidate, plan.passValidate]).toEqual([
    1,
    false,
    false,
    true,
    0,
  ]);
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect([prompts, plan.price, plan.passValidate]).toEqual([['已取消数据验证！'], null, 0]);
});

test('the price sheet is brought up to date when it is opened, and changed ones only if the user wants it', async () => {
  const { plan, validate, alerts, config, logics, presenter } = await open();
  const show = async (): Promise<unknown[]> => {
    alerts.length = 0;
    logics.price.displayView(true);
    await until(() => expect(presenter.executing).toBe(false));
    return [sum(plan), plan.needPrice, ...alerts.map(({ msg }) => msg)];
  };
  expect(await show(), 'of a plan that was never checked').toEqual([undefined, true]);
  await validate();
  plan.price!.itemsInView[0]!.discount = 0.5;
  plan.needPrice = true;
  expect(await show()).toEqual([1917.4, false]);
  expect(plan.price!.itemsInView[0]!.discount).toBe(1);

  for (const line of plan.price!.itemsInView) logics.price.changeDiscount(line, 0.5);
  const question = '方案报价已经修改，是否覆盖已修改的报价？\n原报价￥958.70，按当前方案重新报价￥1917.40。\n';
  expect(await show()).toEqual([958.7, true, `${question}覆盖后以下调整将失效：打折。`]);
  const [reset, keep] = alerts[0]!.buttons!;
  keep!.callback!();
  expect(await show()).toEqual([958.7, false]);
  reset!.callback!();
  await until(() => expect(sum(plan)).toBe(1917.4));

  // Without all prices a new sheet would be too cheap.
  plan.needPrice = true;
  partOf(PartCode.FRAME).template!.quotationPricesSetted = false;
  ResponseCacheDB.instance = new ResponseCacheDB(new MemoryReplyStore());
  await server.spoil({ match: 'sysoffer/list', action: 'drop' });
  expect((await show()).slice(0, 2)).toEqual([1917.4, true]);

  const choose = vi.spyOn(logics.dealer, 'displayView').mockReturnValue();
  config.runMode = 'erp';
  config.dealer.data!.storeID = '';
  await show();
  expect(choose).toHaveBeenCalledWith(true, 'price');
});

test('a cleared drawing quotes nothing, until it is back', async () => {
  const { logics, plan, presenter, validate } = await open();
  await validate();
  logics.project.work.giveUp(); // nothing is kept on the device
  logics.project.clear();
  expect([plan.emptyParts, logics.price.sheet]).toEqual([true, null]);
  presenter.undo();
  expect(logics.price.sheet!.amount).toBe(1917.4);
});

test('the question about a changed sheet names both sums and all that would go, and touches nothing', async () => {
  const { alerts, logics, plan, presenter, validate } = await open();
  await validate();
  plan.price!.itemsInView.push(new PriceItemData({ isCustom: true, price: 50, amount: 50, hostID: 'gone' }));
  const sheet = plan.price!;
  logics.price.removePriceItems([sheet.itemsInView[0]!]);
  const [line] = sheet.itemsInView;
  const { count, label, univalent } = line!;
  logics.price.changePriceItem(line!, { label, univalent, count, price: 300 });
  logics.price.orderCombox(2);
  const { amount } = sheet;
  const lines = (): unknown => [plan.price === sheet, sheet.amount, sheet.itemsInView.map((line) => line.toJSON())];
  const before = lines();
  edit(new VertexChangeCommand(plan.mainFrame!, 'x', 1800));
  logics.toolBar.validate();
  await until(() => expect(alerts).toHaveLength(1));
  const [, sums, gone] = alerts[0]!.msg.split('\n');
  expect([lines(), gone]).toEqual([before, '覆盖后以下调整将失效：修改金额、删除项目、金额取整。']);
  alerts[0]!.buttons![0]!.callback!();
  await until(() => expect(presenter.executing).toBe(false));
  expect(sums).toBe(`原报价￥${amount.toFixed(2)}，按当前方案重新报价￥${sum(plan)!.toFixed(2)}。`);
});

test('without the limits nobody knows whether a plan can be made: it passes with the next check that has them', async () => {
  const { plan, validate } = await open(design('5005'));
  await server.spoil({ match: 'object_limit/list', action: 'drop' });
  const lost = await validate();
  expect(lost.slice(0, 2)).toEqual([3, 'K1-限制警告！']);
  expect([lost.at(-1), plan.needValidate]).toEqual(['warning 限制数据没有加载成功，请重新进行数据验证！', true]);
  await server.spoil();
  expect([(await validate())[0], plan.needValidate]).toEqual([4, false]);
});

test.each(['5008', '5005'])('plan %s tells again why it has its state', async (id) => {
  const told = async ({ logics, config }: Pick<Session, 'config' | 'logics'>): Promise<string[]> => {
    logics.toolBar.validate();
    await until(() => expect(config.notices).not.toEqual([]));
    return config.notices.map(({ message }) => message);
  };
  const session = await server.start({ plan_id: id });
  const { config, logics } = session;
  const plan = config.project.data!;
  const state = (): unknown => {
    const { parts, vertexes } = planValues();
    return [parts, vertexes, plan.passValidate, plan.price?.amount, plan.needCalculate, plan.needSave];
  };
  const before = state();
  const reasons = await told(session);
  expect(reasons).toContain('面积较大，请核对抗风压');
  expect(state()).toEqual(before);
  logics.design.displayPreview(false); // back from 3D
  expect(await told(session)).toEqual(reasons);
});
