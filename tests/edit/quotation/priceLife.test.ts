import { beforeAll, expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PriceItemData } from '@edit/document/plan/PriceItemData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { GlassYarnCancleCommand } from '@edit/edits/fills/GlassYarnCancleCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { PartVisibleChangeCommand } from '@edit/edits/parts/PartVisibleChangeCommand';
import { ProjectClearCommand } from '@edit/edits/plan/ProjectClearCommand';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { runLoads } from '@edit/server/runLoads';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { ProjectOpenCommand } from '@edit/workflow/opening/ProjectOpenCommand';
import { OrderAddCommand } from '@edit/workflow/orders/OrderAddCommand';
import { ProjectCountChangeCommand } from '@edit/workflow/ProjectCountChangeCommand';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import type { KeptPlan } from '@shared/plans/KeptPlanTable';
import { designPlan } from '@tests/fixtures/designPlan';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { run as edit } from '@tests/fixtures/edits';
import { addBeside } from '@tests/fixtures/frames';
import { mockPanel } from '@tests/fixtures/mockPanel';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { type Design, PLANS } from '../../../backend/demo/definitions/plans';
import { productLoads } from '../server/productLoads';
import { partOf, WINDOW } from './demoWindow';

/** What a plan costs follows it through stores, saves and openings, or the user is told. */
const server = EditorServer.forTests();
const STORE = { runMode: 'erp', planType: 'erp' };
/** The window costs 1917.40; store 126 pays 80 % of it. */
const [WHOLE, REDUCED] = [1917.4, 1533.92];

async function draw(design: Design = WINDOW): Promise<Session & { plan: ProjectData }> {
  const session = await server.start(STORE);
  const { config } = session;
  await runLoads(productLoads(config.product.list.get(design.product)!));
  choose(session, '126');
  designPlan(design);
  const plan = config.project.data!;
  await run(new ProjectValidateCommand(plan, false));
  return { ...session, plan };
}
function choose({ config, logics }: Session, storeID: string, from = 'order'): void {
  logics.dealer.displayView(true, from);
  logics.dealer.changeDealer(config.dealer.listMap.get(storeID)!);
}
const save = (plan: ProjectData): Promise<number> => run(new ProjectSaveCommand(plan));
const storedPrice = async ({ id }: ProjectData): Promise<number | undefined> =>
  (await server.start({ ...STORE, plan_id: id })).config.project.data!.price?.amount;

let stored: string;
beforeAll(async () => {
  const { plan } = await draw();
  await save(plan);
  stored = plan.id;
});

test.each([
  ['covers the sheet', 0, WHOLE],
  ['keeps it', 1, REDUCED],
])('a plan that is saved for another store asks for its price, and the user %s', async (_what, button, price) => {
  const { alerts, logics, plan, ...session } = await draw();
  expect(plan.price!.amount).toBe(REDUCED);
  choose({ alerts, logics, ...session }, '125');
  const saving = save(plan);
  const sums = `原报价￥${REDUCED.toFixed(2)}，按当前方案重新报价￥${WHOLE.toFixed(2)}。`;
  await until(() => expect(alerts[0]?.msg).toContain(`数据已修改，是否覆盖已有报价？\n${sums}`));
  alerts[0]!.buttons![button]!.callback!();
  await saving;
  await save(plan);
  logics.price.showSheet(); // the answer holds
  expect([plan.price!.amount, alerts.length, await storedPrice(plan)]).toEqual([price, 1, price]);
});

test('a sash that is hidden after the check isn’t paid for', async () => {
  const { plan } = await draw();
  edit(new PartVisibleChangeCommand(partOf(PartCode.LEAF, 1), false));
  await save(plan);
  expect(await storedPrice(plan)).toBe(1121.87); // 80 % of frame and fixed light
});

test('opening a plan leaves its price alone, whoever asked for a store before', async () => {
  const session = await server.start(STORE);
  const { config, presenter } = session;
  choose(session, '125', 'price');
  await run(new ProjectOpenCommand(stored));
  await until(() => expect(presenter.executing).toBe(false));
  const { needSave, price } = config.project.data!;
  expect([price!.amount, needSave, config.dealer.data!.storeID]).toEqual([REDUCED, false, '126']);
});

test('the user learns when an unchanged plan costs something else than before', async () => {
  const { alerts, config, logics, presenter } = await server.start({ ...STORE, plan_id: stored });
  const plan = config.project.data!;
  const show = async (discount = '0.8'): Promise<unknown[]> => {
    config.dealer.data!.discount = discount;
    plan.needCalculate = true; // as after it was opened
    logics.price.showSheet();
    await until(() => expect([presenter.executing, plan.needCalculate]).toEqual([false, false]));
    return [plan.price!.amount, plan.needSave, ...alerts.map(({ msg }) => msg)];
  };
  expect(await show()).toEqual([REDUCED, false]);
  expect(await show('0.9')).toEqual([1725.66, true, '价格数据有更新，结算金额由￥1533.92变为￥1725.66！']);
  expect(logics.project.work.isUnsaved, 'nobody is asked about what the shop has changed').toBe(false);

  alerts.length = 0;
  logics.price.changeDiscount(null, 0.5);
  expect(await show('0.9'), 'agreed on, and the shop’s prices are the same').toEqual([958.7, true]);
  expect([...(await show('1')), logics.price.news], 'and the sheet says so').toEqual([958.7, true, WHOLE]);
});

test('a line of one’s own is for the selected frame', async () => {
  const { config, logics, plan, views } = await draw();
  const setData = vi.fn();
  views.setPanel('priceItemERP', mockPanel<'priceItemERP'>({ setVisible: () => {}, setData }));
  const other = addBeside(plan.mainFrame!, DockUtil.RIGHT);
  for (const items of [[], [other]]) {
    config.select.selectedItems = items;
    logics.price.addPriceItem();
  }
  const lines = setData.mock.calls.map(([line]) => line as PriceItemData);
  expect(lines.map(({ hostID }) => hostID)).toEqual([plan.mainFrame!.id, other.id]);
});

test('a price that is only tried isn’t kept on the device, a confirmed one is', async () => {
  const { logics, plan } = await draw();
  const kept = async (): Promise<unknown> => {
    await logics.project.work.keepUnsaved();
    const [{ file }] = (await LocalPlanUtil.list()) as [KeptPlan];
    return (file.priceSheets as { price: { amount: number } }).price.amount;
  };
  logics.price.trial.begin(plan.price!);
  logics.price.changeDiscount(null, 0.5);
  expect(await kept()).toBe(REDUCED);
  logics.price.trial.confirm();
  expect(await kept()).toBe(958.7);
  await LocalPlanUtil.remove(plan.localId);
});

test('another count asks for no agreed price, and what the shop has changed meanwhile is told before it is stored', async () => {
  const { plan: own } = await draw();
  await save(own);
  const open = async (): Promise<Session & { plan: ProjectData; told: () => string[] }> => {
    const session = await server.start({ ...STORE, plan_id: own.id });
    session.config.dealer.data!.discount = '0.9';
    const plan = session.config.project.data!;
    plan.cuts = { ...plan.cuts, 'T1 梃主料 T_0': '1400 90-90' }; // by the profile of that time
    edit(new ProjectCountChangeCommand(plan.count + 1));
    return { ...session, plan, told: () => session.alerts.map(({ msg }) => msg) };
  };
  const { logics, plan, told } = await open();
  logics.price.changeDiscount(null, 0.5);
  await save(plan);
  expect([plan.price!.amount, ...told()]).toEqual([958.7]);
  expect(plan.cuts!['T1 梃主料 T_0']).not.toContain('1400');

  const later = await open();
  later.plan.price!.modified = false;
  await save(later.plan);
  expect(later.told()).toEqual([expect.stringContaining('结算金额由￥958.70变为￥1725.66')]);
});

test('what was ordered keeps its price, whatever the shop asks today', async () => {
  const { alerts, config, logics, presenter } = await server.start({ plan_id: '5011' });
  const plan = config.project.data!;
  plan.price!.amount = 2000;
  logics.price.displayView(true);
  await until(() => expect([presenter.executing, plan.needCalculate]).toEqual([false, false]));
  expect([plan.price!.amount, alerts]).toEqual([2000, []]);
});

test('the sheet of a plan that was just opened can be made anew, and its discounts go', async () => {
  const session = await server.start({ ...STORE, plan_id: stored });
  const { alerts, config, logics } = session;
  const plan = config.project.data!;
  const lines = plan.price!.itemsInView.length;
  let isVeiled = false;
  session.views.setPanel('loading', mockPanel<'loading'>({ setVisible: (visible) => void (isVeiled = visible) }));
  const renew = async (ask = () => logics.price.exportPrice()): Promise<unknown[]> => {
    const former = plan.price;
    ask();
    expect(isVeiled, 'nobody changes a line that is about to go').toBe(true);
    await until(() => expect(plan.price).not.toBe(former));
    return [plan.price!.amount, plan.price!.itemsInView.length, plan.needSave];
  };
  expect(await renew()).toEqual([REDUCED, lines, false]);
  logics.price.changeDiscount(null, 0.5);
  plan.needSave = false; // as after a save
  logics.price.renew();
  await until(() => expect(alerts).toHaveLength(1));
  const [{ buttons, msg }] = alerts as [(typeof alerts)[0]];
  expect(msg).toBe('是否重新计算报价数据？');
  expect(await renew(() => buttons[0]!.callback!())).toEqual([REDUCED, lines, true]);
  expect(await renew(() => choose(session, '125', 'price')), 'for another store').toEqual([WHOLE, lines, true]);
});

test.each([
  ['is open all the time', false],
  ['is stored and opened meanwhile', true],
])('an agreed discount outlives a failed check of a plan that %s', async (_how, isStored) => {
  const first = await draw();
  first.logics.price.changeDiscount(null, 0.5);
  const fail = async (plan: ProjectData): Promise<void> => {
    partOf<PartGlassData>(PartCode.GLASS).glass = null;
    for (let i = 0; i < 2; i++) await run(new ProjectValidateCommand(plan, false));
    expect([plan.passValidate, plan.price!.amount, plan.price!.items]).toEqual([2, 0, []]);
  };
  await fail(first.plan);
  if (isStored) await save(first.plan);
  const { alerts, config } = isStored ? await server.start({ ...STORE, plan_id: first.plan.id }) : first;
  const plan = config.project.data!;
  alerts.length = 0; // opening it has said that the catalog has changed
  const pass = async (): Promise<unknown[]> => {
    const pane = partOf<PartGlassData>(PartCode.GLASS);
    pane.glass = pane.temGlass!.glassDefault;
    await run(new ProjectValidateCommand(plan, false));
    return [plan.price!.amount, plan.totalPrice, plan.price!.former, ...alerts.splice(0).map(({ msg }) => msg)];
  };
  expect(await pass(), 'the shop asks the same').toEqual([958.7, 958.7, null]);

  await fail(plan);
  plan.price!.itemsInView.push(new PriceItemData({ isCustom: true, label: '安装', price: 50, amount: 50 }));
  edit(new PartVisibleChangeCommand(partOf(PartCode.LEAF, 1), false));
  const passing = pass();
  await until(() => expect(alerts).toHaveLength(1));
  expect(alerts[0]!.msg).toContain('数据已修改，是否覆盖已有报价？\n原报价￥1008.70，');
  expect(alerts[0]!.msg).toContain('打折');
  alerts[0]!.buttons![0]!.callback!();
  expect((await passing).slice(0, 3)).toEqual([1171.87, 1171.87, null]);
});

test('the lines that a failed plan was split into each have their own share of its agreed price', async () => {
  const one = { width: 900, height: 1200, opening: '固定亮' };
  const { config, logics, plan: whole } = await draw({ product: '1101', frames: [one, one] });
  logics.price.changeDiscount(null, 0.5);
  const { amount } = whole.price!;
  partOf<PartGlassData>(PartCode.GLASS).glass = null;
  await run(new ProjectValidateCommand(whole, false));
  await save(whole);
  await run(new OrderAddCommand({ num: 1, projectName: '', orderTypeID: '21', pro_type: '20', remark: '' }));
  await until(() => expect(config.order.data?.goodsList.length).toBe(2));
  const { plan_id } = config.order.data!.goodsList[0]!;
  const { alerts, ...session } = await server.start({ ...STORE, plan_id });
  const plan = session.config.project.data!;
  alerts.length = 0;
  for (const pane of plan.partsOf(PartCode.GLASS)) pane.glass ??= pane.temGlass!.glassDefault;
  const checking = run(new ProjectValidateCommand(plan, false));
  await until(() => expect(alerts[0]?.msg).toContain(`原报价￥${(amount / 2).toFixed(2)}，`));
  alerts[0]!.buttons![1]!.callback!();
  await checking;
  expect(plan.price!.amount).toBe(amount / 2);
});

test('a discount for all lines belongs to the sale: it is on every price of the plan, and nobody is asked', async () => {
  const session = await server.start({ runMode: 'cvn' });
  const { logics, presenter } = session;
  await runLoads(productLoads(session.config.product.list.get(WINDOW.product)!));
  designPlan(WINDOW);
  const plan = session.config.project.data!;
  const check = async (of: Session = session): Promise<number> => {
    await run(new ProjectValidateCommand(of.config.project.data, false));
    expect(of.alerts).toEqual([]);
    return of.config.project.data!.price!.amount;
  };
  const [whole, store] = [await check(), plan.priceForStore!.amount];
  logics.price.changeDiscount(null, 0.95);
  const line = new PriceItemData({ isCustom: true, isSale: true });
  const own = { label: '安装', univalent: null, count: null, price: 180 };
  logics.price.changePriceItem(line, own);
  expect(plan.price!.amount).toBe(2001.53);
  logics.price.removePriceItems([line]);
  const REST = 1332.22; // 1265.40 and 66.82, without the sash
  const agreed = plan.price!.amount;
  expect([whole, agreed, plan.priceForStore!.amount]).toEqual([1917.4, 1821.53, store]);

  edit(new PartVisibleChangeCommand(partOf(PartCode.LEAF, 1), false));
  expect(await check()).toBe(REST);
  presenter.undo();
  expect(await check()).toBe(agreed);
  edit(new ProjectClearCommand());
  expect(await check()).toBe(0);
  presenter.undo();
  expect(await check()).toBe(agreed);
  const pane = partOf<PartGlassData>(PartCode.GLASS);
  pane.glass = null;
  expect(await check()).toBe(0);
  await save(plan);
  const later = await server.start({ plan_id: plan.id });
  const opened = later.config.project.data!;
  later.alerts.length = 0; // opening it has said that it failed
  for (const each of opened.partsOf(PartCode.GLASS)) each.glass ??= each.temGlass!.glassDefault;
  expect(await check(later)).toBe(agreed);

  edit(new PartVisibleChangeCommand(partOf(PartCode.LEAF, 1), false));
  await check(later);
  const { price } = later.logics;
  const renew = async (): Promise<void> => {
    price.renew();
    later.alerts.pop()!.buttons[0]!.callback!();
    await until(() => expect(opened.price!.amount).toBe(1402.34));
  };
  price.trial.begin(opened.price!);
  await renew();
  price.trial.takeBack();
  expect(opened.price!.amount).toBe(REST);
  await renew();
  later.presenter.undo();
  expect(await check(later), 'taken back is taken back').toBe(whole);
});

test('who tries a new sheet before the check, and takes it back, is still asked about the price of the other window', async () => {
  const { alerts, logics, plan } = await draw();
  logics.price.changeDiscount(plan.price!.itemsInView[0]!, 0.5);
  const agreed = plan.price!;
  edit(new GlassYarnCancleCommand(plan.partsOf(PartCode.GLASS), true));
  logics.price.trial.begin(agreed);
  logics.price.exportPrice(true);
  await until(() => expect(plan.price).not.toBe(agreed));
  logics.price.trial.takeBack();
  const checking = run(new ProjectValidateCommand(plan, false));
  await until(() => expect(alerts[0]?.msg).toContain('数据已修改，是否覆盖已有报价？'));
  alerts[0]!.buttons![0]!.callback!();
  await checking;
});

test('a profile that was chosen by hand is still there after the next opening and check', async () => {
  const { plan } = await draw(PLANS.find(({ id }) => id === '5004')!.design);
  const state = (): unknown[] => [partOf<PartSectionData>(PartCode.SECTION_FRAME, 3).profileID, plan.passValidate];
  expect(state()).toEqual(['103', 2]);
  await save(plan);
  const opened = (await server.start({ ...STORE, plan_id: plan.id })).config.project.data!;
  await run(new ProjectValidateCommand(opened, false));
  expect([partOf<PartSectionData>(PartCode.SECTION_FRAME, 3).profileID, opened.passValidate]).toEqual(['103', 2]);
});

test('the frames of a plan that are ordered apart cost together what the plan does', async () => {
  const one = { width: 900, height: 1200, opening: '固定亮' };
  const { alerts, config, plan } = await draw({ product: '1101', frames: [one, one, one] });
  const { hostID, hostBale } = plan.price!.itemsInView.at(-1)!;
  plan.price!.itemsInView.push(new PriceItemData({ isCustom: true, label: '安装', price: 99.95, hostID, hostBale }));
  edit(new FrameDelCommand(plan.frames.at(-1)!));
  await run(new ProjectValidateCommand(plan, false));
  expect(plan.price!.itemsInView.at(-1)).toMatchObject({ label: '安装', hostBale: 'K1' });
  const { amount } = plan.price!;
  await save(plan);
  await run(new OrderAddCommand({ num: 1, projectName: '', orderTypeID: '21', pro_type: '20', remark: '' }));
  await until(() => expect(config.order.data?.goodsList.length).toBe(2));
  const total = config.order.data!.goodsList.reduce((sum, line) => sum + Number(line.sell_price), 0);
  expect([total.toFixed(2), alerts]).toEqual([amount.toFixed(2), []]);
});

test('after a failed check, the customer’s sheet says nothing of what the store itself pays', async () => {
  const { config, logics } = await server.start({ runMode: 'cvn' });
  await runLoads(productLoads(config.product.list.get(WINDOW.product)!));
  designPlan(WINDOW);
  const plan = config.project.data!;
  await run(new ProjectValidateCommand(plan, false));
  for (const line of plan.price!.itemsInView) logics.price.changeDiscount(line, 0.5);
  const amounts = (): unknown[] => [plan.price!.amount, plan.priceForStore!.amount];
  const agreed = amounts();
  partOf<PartGlassData>(PartCode.GLASS).glass = null;
  await run(new ProjectValidateCommand(plan, false));
  const { price, priceForStore } = plan;
  expect([price!.former!.amount, priceForStore!.former!.amount]).toEqual(agreed);
  expect(JSON.stringify(price!.toJSONObject())).not.toContain('priceForStore');
  const pane = partOf<PartGlassData>(PartCode.GLASS);
  pane.glass = pane.temGlass!.glassDefault;
  await run(new ProjectValidateCommand(plan, false));
  expect(amounts()).toEqual(agreed);
});
