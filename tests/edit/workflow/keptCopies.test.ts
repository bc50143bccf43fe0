import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { ProjectClearCommand } from '@edit/edits/plan/ProjectClearCommand';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import type { JsonMap } from '@edit/framework/records/VO';
import { Network } from '@edit/framework/session/Network';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { ProjectExportPriceCommand } from '@edit/quotation/price/ProjectExportPriceCommand';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { restoreDrawing } from '@edit/shell/leaving/restoreDrawing';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { joinWindows } from '@edit/workflow/kept/openElsewhere';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { MemoryPlanTable } from '@shared/plans/KeptPlanTable';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { run as edit } from '@tests/fixtures/edits';
import { addFirstFrame } from '@tests/fixtures/frames';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { saveSlowly, storeWindow } from './planStore';

const server = EditorServer.forTests();
let session: Session;

beforeEach(async () => {
  session = await server.start({ plan_id: (await storeWindow(server)).id });
});
afterEach(async () => {
  Network.isSlow = false;
  for (const { id } of await LocalPlanUtil.list()) await LocalPlanUtil.remove(id);
});

const plan = () => session.config.project.data!;
const settled = (): Promise<void> => until(() => expect(session.presenter.executing).toBe(false));
const answer = (label: string): void =>
  session.alerts.at(-1)!.buttons!.find((button) => button.label === label)!.callback!();

/** A change outside of commands, and what a rest after it does. */
async function draw(install: string): Promise<void> {
  session.logics.orderOption.changeInstall(install);
  await session.logics.project.work.keepUnsaved();
}

const keep = async (): Promise<void> => {
  session.logics.project.saveLocal(undefined, true);
  await until(() => expect(session.prompts.at(-1)).toContain('已保存到本地'));
  session.prompts.length = 0;
};

/** What the device has, the newest first. */
const kept = async (): Promise<unknown[]> =>
  (await LocalPlanUtil.list()).map(({ file, isWanted }) => [
    isWanted,
    file.label,
    ...Object.values(pick(file.record as JsonMap, 'id', 'install')),
  ]);

async function reopen(choose: (isWanted: boolean) => boolean): Promise<void> {
  session = await server.start();
  const chosen = (await LocalPlanUtil.list()).find(({ isWanted }) => choose(isWanted))!;
  await session.logics.project.openKept(chosen);
  await settled();
}

test('what the user gives up leaves the plan as it was kept', async () => {
  const { id, label } = plan();
  await draw('一楼');
  await keep();
  for (const isReopened of [false, true]) {
    if (isReopened) await reopen(() => true);
    await draw('二楼');
    expect(await kept()).toContainEqual([false, label, id, '二楼']); // should the page crash
    session.logics.project.leave(() => {});
    answer('否');
    await until(async () => expect(await kept()).toEqual([[true, label, id, '一楼']]));
  }
});

test('what was in a plan that is emptied is offered again', async () => {
  const { project } = session.logics;
  const parts = plan().parts.length;
  project.invalidateSave();
  project.clear();
  await project.work.keepUnsaved();
  project.work.giveUp(); // as every way out does
  await project.work.keepUnsaved();
  const [left] = await LocalPlanUtil.list();
  expect([left!.isWanted, (left!.file.parts as unknown[]).length]).toEqual([false, parts]);
});

test('what is drawn while a save is on its way stays, and who leaves waits for the answer', async () => {
  const { alerts, logics } = session;
  await draw('一楼');
  await saveSlowly(server, () => void draw('二楼'));
  await until(async () => expect(await kept()).toEqual([[false, plan().label, plan().id, '二楼']]));
  const leave = vi.fn();
  await draw('三楼');
  await saveSlowly(server, () => logics.project.leave(leave));
  await until(() => expect(leave).toHaveBeenCalledOnce());
  await draw('四楼');
  await saveSlowly(server, () => {
    logics.project.work.giveUp(); // the user has had all of it kept
    logics.project.leave(leave);
    expect(leave).toHaveBeenCalledOnce();
  });
  await until(() => expect(leave).toHaveBeenCalledTimes(2));
  expect([alerts, await kept()]).toEqual([[], []]);
});

test('what is drawn right before a save is on this device while the server takes its time', async () => {
  plan().install = '一楼';
  session.logics.project.invalidateSave();
  await saveSlowly(server, async () => expect(await kept()).toEqual([[false, plan().label, plan().id, '一楼']]));
  expect(await kept()).toEqual([]);
});

test('what the user has kept while a save was on its way stays', async () => {
  await draw('一楼');
  await saveSlowly(server, async () => {
    await draw('二楼');
    await keep();
  });
  await session.logics.project.work.keepUnsaved();
  expect(await kept()).toEqual([[true, plan().label, plan().id, '二楼']]);
});

test('a plan opens as it was drawn last, and as it was kept once that is given up', async () => {
  const { id } = plan();
  await draw('一楼');
  await keep();
  await draw('二楼');
  for (const install of ['二楼', '一楼']) {
    session = await server.start({ plan_id: id }); // as from any list
    await settled();
    expect([plan().id, plan().install, session.alerts]).toEqual([id, install, []]);
    session.logics.project.leave(() => {});
    if (install === '二楼') answer('否');
  }
  await draw('三楼');
  await run(new ProjectSaveCommand(plan(), { tip: false }));
  expect(await kept()).toEqual([]);
});

test('what is given up after a save that has failed leaves the plan as it was kept, and as one plan', async () => {
  assign(plan(), { id: '', label: '甲' });
  await draw('一楼');
  await keep();
  await draw('二楼');
  await server.spoil({ match: 'userplan/create', action: 'drop', after: true, times: 1 });
  await run(new ProjectSaveCommand(plan()));
  session.logics.project.leave(() => {});
  answer('否');
  await until(async () => expect(await kept()).toEqual([[true, '甲', '', '一楼']]));
  await reopen(() => true);
  await run(new ProjectSaveCommand(plan()));
  const { list } = (await server.call('platform userplan/list', { planname: '甲' })).datas as { list: JsonMap[] };
  expect([list.map(({ install }) => install), await kept()]).toEqual([['一楼'], []]);
});

test.each([
  ['gets no answer', true],
  ['is stored', false],
])('a copy that %s leaves alone what the device has of the plan that it was made from', async (_case, isLost) => {
  const { id, label } = plan();
  await draw('一楼');
  await keep();
  await reopen(() => true);
  if (isLost) await server.spoil({ match: 'userplan/create', action: 'drop', after: true, times: 1 });
  session.logics.project.saveAs();
  assign(plan(), { label: '副本' });
  session.logics.project.submit();
  await settled();
  if (isLost) expect(plan()).toMatchObject({ id, label });
  else expect(plan()).toMatchObject({ label: '副本' });
  await session.logics.project.work.keepUnsaved();
  expect(await kept()).toEqual([[true, label, id, '一楼']]);
});

test.each([
  ['was kept as a window begun in its place leaves the device with that', true],
  ['was kept before another window was begun in its place stays', false],
])('what %s', async (_what, isBegun) => {
  const { id, label } = plan();
  const begin = async (): Promise<void> => {
    await until(() => expect(session.config.product.data?.frames).toBeTruthy());
    await run(new ProjectClearCommand());
    addFirstFrame();
  };
  if (isBegun) await begin();
  await draw('一楼');
  await keep();
  await reopen(() => true);
  if (!isBegun) await begin();
  session.logics.project.saveAs();
  answer('是'); // nothing fills it yet
  plan().label = '次卧';
  session.logics.project.submit();
  await settled();
  await session.logics.project.work.keepUnsaved();
  expect([plan().label, await kept()]).toEqual(['次卧', isBegun ? [] : [[true, label, id, '一楼']]]);
});

test('each window that is drawn where the last one was cleared is kept beside it, also when one is stored', async () => {
  await until(() => expect(session.config.product.data?.frames).toBeTruthy());
  const draw = async (label: string): Promise<void> => {
    await run(new ProjectClearCommand());
    addFirstFrame();
    plan().label = label;
  };
  assign(plan(), { id: '', edit_time: '' }); // without a network since it was begun
  for (const label of ['甲窗', '乙窗']) {
    await draw(label);
    await keep();
    session.alerts.length = 0;
  }
  await draw('丙窗');
  await run(new ProjectSaveCommand(plan()));
  await settled();
  const names = new Set((await kept()).map((one) => (one as unknown[])[1]));
  expect([plan().saveSuccess, names]).toEqual([true, new Set(['甲窗', '乙窗'])]);
});

test.each([
  ['left unsaved', false, '卧室窗'],
  ['kept', true, '厨房窗'],
])('a copy without an answer is made once from what was %s on this device', async (_case, isKept, label) => {
  const copy = async (): Promise<void> => {
    session.logics.project.saveAs();
    assign(plan(), { label });
    session.logics.project.submit();
    await settled();
  };
  await draw('一楼');
  if (isKept) await keep();
  await server.spoil({ match: 'userplan/create', action: 'drop', after: true, times: 1 });
  await copy();
  await reopen(() => true);
  await draw('二楼');
  await copy();
  const { list } = (await server.call('platform userplan/list', { planname: label })).datas as { list: JsonMap[] };
  expect(list.map(({ install }) => install)).toEqual(['二楼']);
});

test('a copy that is kept here first takes along what was unsaved of the plan that it was made from', async () => {
  await draw('一楼');
  await server.spoil({ match: 'userplan/create', action: 'drop', times: 1 });
  session.logics.project.saveAs();
  plan().label = '副本';
  session.logics.project.submit();
  await settled();
  answer('保存到本地');
  await until(() => expect(session.prompts.at(-1)).toContain('已保存到本地'));
  expect(await kept()).toEqual([[true, '副本', '', '一楼']]);
  await run(new ProjectSaveCommand(plan()));
  expect(await kept()).toEqual([]);
});

test.each([
  ['is opened again', true],
  ['is saved', false],
])('a line whose order was placed before it %s leaves the device once it is stored apart', async (_case, isOpened) => {
  const buyer = { buyer_name: '林晓', buyer_phone: '13000000155' };
  const added = await server.call('platform orders/addo', { planid: plan().id, saveAs: '1', num: '1', ...buyer });
  const id = String((added.datas as JsonMap).orderid);
  const order = (await server.call('platform orders/getone', { id })).datas as { extend_order_goods: JsonMap[] };
  session = await server.start({ orderid: id, plan_id: String(order.extend_order_goods[0]!.plan_id) });
  edit(new VertexChangeCommand(plan().mainFrame!, 'x', 3000));
  await run(new ProjectCalculateCommand(plan()));
  await draw('一楼');
  if (!isOpened) await keep().then(() => draw('二楼'));
  for (const staten of ['2', '3', '4']) await server.call('platform orders/upedit', { editid: id, staten });

  if (isOpened) {
    const { id: planid } = plan();
    session = await server.start({ plan_id: planid });
    await settled();
    expect([plan().id, plan().install]).toEqual([planid, '']);
    expect(session.prompts.at(-1)).toBe('已下单，不能修改。您未保存的修改在“打开方案”中！');
    await reopen(() => true); // from the list of plans
  } else await run(new ProjectSaveCommand(plan()));
  await session.logics.project.work.keepUnsaved();
  const drawn = isOpened ? '一楼' : '二楼';
  expect(await kept()).toEqual([[false, plan().label, plan().id, drawn]]);
  if (isOpened) session.logics.project.save();
  else answer('另存');
  plan().label = '另存件';
  session.logics.project.submit();
  await settled();
  expect([plan().label, plan().install, await kept()]).toEqual(['另存件', drawn, []]);
  expect(new ProjectExportPriceCommand(plan()).compare().isSame, 'its own price').toBe(true);
});

test('a copy of a plan that nobody knows to be stored is another one', async () => {
  assign(plan(), { id: '', label: '甲' });
  await draw('一楼');
  await keep();
  await server.spoil({ match: 'userplan/create', action: 'drop', after: true, times: 1 });
  await run(new ProjectSaveCommand(plan()));
  session.logics.project.saveAs();
  plan().label = '乙';
  session.logics.project.submit();
  await settled();
  await reopen(() => true);
  await run(new ProjectSaveCommand(plan()));
  const { list } = (await server.call('platform userplan/list', {})).datas as { list: JsonMap[] };
  expect([list.slice(0, 2).map(({ planname }) => planname), await kept()]).toEqual([['乙', '甲'], []]);
});

test('a line that is copied before it is saved stays on the device as it was kept', async () => {
  const { id, label } = plan();
  session.config.order.orderID = '7017';
  await draw('一楼');
  await keep();
  await session.logics.orderMain.copyLine();
  expect(session.alerts.at(-1)!.msg).toContain('复制前是否先保存');
  answer('否');
  await until(() => expect(![id, ''].includes(plan().id)).toBe(true));
  await settled();
  expect(await kept()).toEqual([[true, label, id, '一楼']]);
});

test('a page that comes back has what it drew on, and a new one what no other window has', async () => {
  const { id } = plan();
  await draw('一楼');
  const { localId: first } = plan();
  session = await server.start({ plan_id: (await storeWindow(server)).id });
  plan().id = '';
  await draw('二楼');
  const { localId: second } = plan();
  const other = new BroadcastChannel('plans');
  const visit = vi.spyOn(performance, 'getEntriesByType');
  for (const [type, own, taken, boot, expected] of [
    ['reload', first, '', {}, '一楼'],
    ['reload', '', '', {}, ''], // another window comes back, too
    ['navigate', '', '', {}, '二楼'],
    ['navigate', '', second, {}, '一楼'],
    ['reload', second, '', { plan_id: id }, '一楼'],
    ['reload', second, '', { orderid: '7017' }, ''],
  ] as const) {
    visit.mockReturnValue([{ type } as PerformanceNavigationTiming]);
    session = await server.start(boot);
    joinWindows();
    StorageUtil.ownPlan = own;
    other.onmessage = ({ data }) => void (taken && data.ask === taken && other.postMessage({ open: taken }));
    await restoreDrawing();
    await settled();
    expect([session.config.project.data?.install ?? '', session.alerts]).toEqual([expected, []]);
  }
  visit.mockRestore();
  other.close();
});

test('a window that was begun from a group still is when its page comes back', async () => {
  plan().id = '';
  session.config.project.groupID = '7';
  await draw('一楼');
  await reopen(() => true);
  expect([plan().id, plan().install, session.config.project.groupID]).toEqual(['', '一楼', '7']);
  await run(new ProjectSaveCommand(plan()));
  expect([plan().saveSuccess, session.config.project.groupID], 'the next one isn’t').toEqual([true, '']);
});

test('when the network goes, only what is unsaved is offered to be kept', async () => {
  const { alerts, logics } = session;
  logics.project.keeping.offerToKeep();
  expect(alerts).toEqual([]);
  await draw('一楼');
  logics.project.keeping.offerToKeep();
  logics.project.keeping.offerToKeep(); // it comes and goes
  expect(alerts.map(({ msg }) => msg)).toEqual(['当前没有网络，是否要保存方案到本地？']);
});

test('the open plan is unsaved once what was kept of it is deleted', async () => {
  await draw('一楼');
  await keep();
  const { project } = session.logics;
  expect(project.work.isUnsaved).toBe(false);
  await project.removeKept((await LocalPlanUtil.list())[0]!);
  expect(project.work.isUnsaved).toBe(true);
  await project.work.keepUnsaved();
  expect(await kept()).toEqual([[false, plan().label, plan().id, '一楼']]);
});

test('what is to be kept here stays here when the server refuses it', async () => {
  plan().edit_time = '1'; // somebody else has stored the plan since
  session.logics.project.invalidateSave();
  const then = vi.fn();
  session.logics.project.saveLocal(then, false);
  await until(() => expect(then).toHaveBeenCalledOnce());
  expect(session.prompts).toEqual(['方案已保存到本地！']);
  expect(await kept()).toHaveLength(1);
});

test('who leaves over a slow network gets to where they wanted once the plan is kept here', async () => {
  const { project } = session.logics;
  const go = vi.fn();
  plan().id = '';
  project.invalidateSave();
  Network.isSlow = true;
  // A browser's own takes its time.
  const slow = vi
    .spyOn(session.logics.sketch, 'updateThumb')
    .mockImplementation(() => new Promise((go) => setTimeout(go, 20)));
  await server.spoil({ match: 'userplan/create', action: 'drop', times: 1 });
  project.leave(go);
  answer('是');
  project.submit();
  answer('确定');
  await until(async () => expect(await kept()).toHaveLength(1));
  await settled();
  await until(() => expect(session.prompts.at(-1)).toContain('已保存到本地'));
  expect(go).toHaveBeenCalledOnce();
  slow.mockRestore();
});

test('a plan that there was no room for is no kept one', async () => {
  await draw('一楼');
  const full = vi.spyOn(MemoryPlanTable.prototype, 'put').mockRejectedValueOnce(new Error('full'));
  await expect(LocalPlanUtil.keep(plan())).rejects.toThrow('full');
  full.mockRestore();
  session.logics.project.leave(() => {});
  answer('否');
  await until(async () => expect(await kept()).toEqual([]));
});

test('who leaves during a save goes once it went well, and stays with what it says when it failed', async () => {
  const { project } = session.logics;
  const [first, go, stay] = [vi.fn(), vi.fn(), vi.fn()];
  project.invalidateSave();
  project.leave(first);
  answer('是');
  await until(() => expect(first).toHaveBeenCalledOnce());
  await settled();
  // Another save, long after.
  project.invalidateSave();
  await saveSlowly(server, () => project.leave(go, stay));
  await until(() => expect(go).toHaveBeenCalledOnce());
  expect(stay).not.toHaveBeenCalled();

  for (const [label, times] of [
    ['取消', 1],
    ['覆盖', 2],
  ] as const) {
    plan().edit_time = '1'; // somebody else has stored the plan since
    project.invalidateSave();
    session.alerts.length = 0;
    const saving = saveSlowly(server, () => project.leave(go, stay));
    await until(() => expect(session.alerts[0]?.msg).toContain('覆盖'));
    answer(label);
    await saving;
    await until(() => expect(go.mock.calls.length + stay.mock.calls.length).toBe(times + 1));
    expect([session.alerts.length, go.mock.calls.length]).toEqual([1, times]);
  }
});
