import { describe, expect, test } from 'vitest';
import { PriceItemData } from '@edit/document/plan/PriceItemData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { FrameSillHeightChangeCommand } from '@edit/edits/frames/FrameSillHeightChangeCommand';
import { LeafAllAddCommand } from '@edit/edits/leaves/LeafAllAddCommand';
import type { JsonMap } from '@edit/framework/records/VO';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { runLoads } from '@edit/server/runLoads';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { OrderAddCommand } from '@edit/workflow/orders/OrderAddCommand';
import { subOrders } from '@edit/workflow/orders/subOrders';
import { decideFinish, decideSave, type SaveSituation } from '@edit/workflow/saving/decideSave';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { planValues } from '@tests/fixtures/edits';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { saveSlowly, storePlan, storeWindow } from './planStore';

const server = EditorServer.forTests();

const usual: SaveSituation = {
  isOffline: false,
  isEditable: true,
  lock: '',
  isPlacable: true,
  hasID: true,
  isOwn: true,
  isStoreMode: false,
  isStorePlan: false,
  isChanged: true,
  isEmpty: false,
  modules: 1,
  splitSetting: 3,
};
const store = { isStoreMode: true, isStorePlan: true };
const newInOrder = { isPlacable: false, hasID: false };

test.each<[string, Partial<SaveSituation>, object, object | null]>([
  ['an own plan', {}, { do: 'save' }, { do: 'save' }],
  ['an own plan without changes', { isChanged: false }, { do: 'nothing' }, { do: 'leave' }],
  ['somebody else’s plan', { isOwn: false }, { do: 'askName', type: 'save' }, { do: 'askName', type: 'finish' }],
  ['a new plan', { hasID: false }, { do: 'askName', type: 'save' }, { do: 'askName', type: 'finish' }],
  ['a plan of another server', { isEditable: false }, { do: 'nothing' }, null],
  ['a plan that was placed', { isEditable: false, lock: '已下单，不能修改' }, { text: '已下单，不能修改' }, null],
  ['an own plan without a network', { isOffline: true }, { do: 'keep' }, { do: 'keep' }],
  ['a new plan without a network', { isOffline: true, hasID: false }, { do: 'askName' }, { do: 'askName' }],
  ['a window for an order without a network', { ...newInOrder, isOffline: true }, { do: 'keep' }, null],
  [
    'a platform plan in the store',
    { isStoreMode: true },
    { text: '不能修改订单池的方案！' },
    { text: '不能修改订单池的方案！' },
  ],
  [
    'a store plan without changes',
    { ...store, isChanged: false },
    { text: '方案未修改，不需要保存！' },
    { do: 'leave' },
  ],
  ['an empty plan in an order', { ...newInOrder, isEmpty: true }, { text: '方案内容为空！' }, null],
  ['a window for an order', newInOrder, { do: 'addToOrder', split: false }, null],
  ['two windows for an order', { ...newInOrder, modules: 2 }, { do: 'askSplit' }, null],
  [
    'two windows, always split',
    { ...newInOrder, modules: 2, splitSetting: 2 },
    { do: 'addToOrder', split: true },
    null,
  ],
  [
    'two windows, never split',
    { ...newInOrder, modules: 2, splitSetting: 1 },
    { do: 'addToOrder', split: false },
    null,
  ],
])('saving and finishing %s', (_what, now, saved, finished) => {
  expect(decideSave({ ...usual, ...now })).toMatchObject(saved);
  if (finished) expect(decideFinish({ ...usual, ...now })).toMatchObject(finished);
});

describe('a window', () => {
  async function openWindow(): Promise<Session & { plan: ProjectData }> {
    const session = await server.start({ plan_id: (await storeWindow(server)).id });
    const plan = session.config.project.data!;
    session.logics.project.invalidateDesign();
    await runLoads([new ProjectValidateCommand(plan)]);
    return { ...session, plan };
  }

  test('is the same after it was saved and opened again', async () => {
    const { plan, prompts } = await openWindow();
    plan.label = '主卧 & 客厅+1';
    plan.install = '二楼';
    const file = planValues();
    expect(await run(new ProjectSaveCommand(plan))).toBe(1);
    expect([plan.saveSuccess, plan.needSave, prompts.at(-1)]).toEqual([true, false, '方案保存成功！']);
    const opened = (await server.start({ plan_id: plan.id })).config.project.data!;
    expect(opened.id).toBe(plan.id);
    expect([opened.label, opened.install, opened.user]).toEqual(['主卧 & 客厅+1', '二楼', plan.user]);
    const sheetsOf = ({ price, priceForStore }: ProjectData) => [price?.amount, priceForStore?.amount];
    expect(sheetsOf(opened)).toEqual(sheetsOf(plan));
    expect(opened.price!.amount).toBeGreaterThan(0);
    // The depth of frames is that of their profiles' drawings, which nothing has needed yet.
    for (const frame of (file.resources as { frames: JsonMap[] }).frames) frame.width = 0;
    expect(planValues()).toEqual(file);
  });

  test('that was checked before it was opened gets its price sheet with the save', async () => {
    const { file } = await storeWindow(server);
    const { config } = await server.start({ plan_id: await storePlan(server, file, { check_type: 1 }) });
    const plan = config.project.data!;
    Object.assign(plan, { needValidate: false, passValidate: 1, price: null });
    await run(new ProjectSaveCommand(plan));
    expect([plan.saveSuccess, plan.price!.amount > 0]).toEqual([true, true]);
  });

  test.each(['code400', 'drop'])('whose order doesn’t take it (%s) joins it with the next save', async (action) => {
    const { alerts, config, logics, plan } = await openWindow();
    await run(new OrderAddCommand({ num: 1, projectName: '', orderTypeID: '21', pro_type: '20', remark: '' }));
    await until(() => expect(config.order.data?.goodsList.length).toBe(1));
    logics.orderMain.selectRec(null);
    plan.id = '';
    await server.spoil({ match: 'platform orders/addgoods', action });
    await run(new ProjectSaveCommand(plan, { tip: false }));
    await server.spoil();
    expect([plan.saveSuccess, plan.needSave, plan.id !== '', config.order.recID]).toEqual([false, true, true, '']);
    expect(alerts.at(-1)!.msg).toContain('方案已保存，但');
    await run(new ProjectSaveCommand(plan, { tip: false }));
    const order = (await server.call('platform orders/getone', { id: config.order.orderID })).datas;
    const lines = [(order as JsonMap).extend_order_goods].flat() as JsonMap[];
    expect([plan.saveSuccess, lines.length, String(lines[1]!.plan_id)]).toEqual([true, 2, plan.id]);
  });

  test.each(['deleted', 'placed'])('drawn for an order that was %s meanwhile is a plan of its own', async (event) => {
    const { alerts, config, logics, plan } = await openWindow();
    await run(new OrderAddCommand({ num: 1, projectName: '', orderTypeID: '21', pro_type: '20', remark: '' }));
    await until(() => expect(config.order.data?.goodsList.length).toBe(1));
    logics.orderMain.selectRec(null);
    plan.id = '';
    const { orderID: editid } = config.order;
    if (event === 'deleted') await server.call('platform orders/delete', { id: editid });
    else for (const staten of [2, 3, 4]) await server.call('platform orders/upedit', { editid, staten });
    await run(new ProjectSaveCommand(plan, { tip: false }));
    expect(alerts.at(-1)!.msg).toMatch(/^方案已保存，但不在订单 D\d+ 中/);
    expect([plan.saveSuccess, plan.needSave, config.order.orderID]).toEqual([true, false, '']);
  });

  test('opened for one of its frames is checked, priced and stored whole as a copy', async () => {
    const { plan, presenter } = await openWindow();
    const frame = plan.frames[0]!;
    presenter.execute(new FrameAddCommand(frame.product!.frames![0]!, frame, 2));
    presenter.execute(new LeafAllAddCommand(null, [plan.frames[1]!.area!]));
    Object.assign(plan, { hasHostIDs: true, hostIDs: [frame.id] });
    ProjectUtil.calculateSize(plan);
    await run(new ProjectSaveCommand(plan));
    const { holeWidth: width, price } = plan;
    expect(subOrders(plan)).toBeNull(); // the other frame has no price here

    await server.spoil({ match: 'userplan/create', action: 'code400' });
    await run(new ProjectSaveCommand(plan, { saveAs: true }));
    await server.spoil();
    expect([plan.hostIDs, plan.holeWidth, plan.price]).toEqual([[frame.id], width, price]);

    await run(new ProjectSaveCommand(plan, { saveAs: true }));
    const { datas } = await server.call('platform userplan/getone', { id: plan.id });
    const { plan_l, price: all } = datas as JsonMap;
    expect([width, price!.amount, Number(plan_l), Number(all)]).toEqual([1500, 1917.4, 2500, 2925.64]);
  });

  test('whose only frame was deleted isn’t saved with those of other lines', async () => {
    const { plan, presenter, prompts } = await openWindow();
    const frame = plan.frames[0]!;
    presenter.execute(new FrameAddCommand(frame.product!.frames![0]!, frame, 2));
    Object.assign(plan, { hasHostIDs: true, hostIDs: [frame.id] });
    presenter.execute(new FrameDelCommand(frame));
    await run(new ProjectSaveCommand(plan));
    expect([plan.saveSuccess, plan.needSave]).toEqual([false, true]);
    expect(prompts.at(-1)).toContain('请添加新框');
  });

  test.each([
    ['somebody else', { tel: '13000000188', user: '新客' }, 2097.4, 1],
    ['the same customer, whose name is corrected', { user: '新客' }, 1887.66, 2],
  ])('copied for %s has the count and the discount of the first one, or not', async (_who, buyer, price, count) => {
    const { logics, plan, presenter } = await openWindow();
    logics.property.changeCount(2);
    const own = { label: '安装', univalent: null, count: null, price: 180 };
    logics.price.changePriceItem(new PriceItemData({ isCustom: true, isSale: true }), own);
    logics.price.changeDiscount(null, 0.9);
    await run(new ProjectSaveCommand(plan));
    const { id } = plan;
    logics.project.saveAs();
    Object.assign(plan, buyer);
    await server.spoil({ match: 'userplan/create', action: 'code400' });
    logics.project.submit();
    await until(() => expect([plan.saveSuccess, presenter.executing]).toEqual([false, false]));
    await server.spoil();
    expect([plan.price!.amount, plan.count], 'the open plan is still the first one').toEqual([1887.66, 2]);
    logics.project.saveAs();
    Object.assign(plan, buyer);
    logics.project.submit();
    await until(() => expect([plan.saveSuccess, plan.id === id]).toEqual([true, false]));
    const { datas } = await server.call('platform userplan/getone', { id: plan.id });
    expect(datas).toMatchObject({ plan_num: count, price });
  });

  test('what is drawn while it is being saved stays unsaved', async () => {
    const { logics, plan } = await openWindow();
    await server.spoil({ match: 'userplan/create', action: 'delay', ms: 100 });
    const saving = run(new ProjectSaveCommand(plan));
    await new Promise((resolve) => setTimeout(resolve, 30));
    logics.project.invalidateSave();
    await saving;
    await server.spoil();
    expect([plan.saveSuccess, plan.needSave]).toEqual([true, true]);
    await LocalPlanUtil.remove(plan.localId);
  });

  test.each([false, true])('whose change is undone after it was sent is unsaved (answer lost: %s)', async (isLost) => {
    const session = await server.start({ plan_id: (await storeWindow(server)).id });
    const { config, presenter } = session;
    const plan = config.project.data!;
    presenter.execute(new FrameSillHeightChangeCommand(plan, 'sillHeight', 500));
    const undo = (): void => presenter.undo();
    if (!isLost) await saveSlowly(server, undo);
    else {
      await server.spoil({ match: 'userplan/create', action: 'drop', after: true, times: 1 });
      await run(new ProjectSaveCommand(plan));
      undo();
    }
    const { datas } = await server.call('platform userplan/getone', { id: plan.id });
    expect((datas as JsonMap).jsondata).toMatchObject({ sillHeight: 500 });
    expect([plan.sillHeight, session.logics.project.work.isUnsaved]).toEqual([0, true]);
  });

  test.each(['code400', 'drop', 'code401', 'empty', 'html'])(
    'that couldn’t be saved (%s) stays open and unsaved',
    async (action) => {
      const { alerts, plan, prompts } = await openWindow();
      const before = planValues();
      plan.saveSuccess = true;
      await server.spoil({ match: 'userplan/create', action });
      expect(await run(new ProjectSaveCommand(plan, { saveAs: true }))).toBe(1);
      await server.spoil();
      expect([plan.saveSuccess, plan.needSave, planValues()]).toEqual([false, true, before]);
      expect(alerts.length + prompts.length).toBeGreaterThan(0);
      expect(prompts).not.toContain('方案保存成功！');
      // Whoever answers in place of the server leaves this device to the user.
      const ways = alerts.flatMap(({ buttons }) => buttons.map(({ label }) => label));
      expect(ways.includes('保存到本地')).toBe(!action.startsWith('code'));
    },
  );
});
