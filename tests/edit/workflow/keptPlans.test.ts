import { afterEach, expect, test } from 'vitest';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Network } from '@edit/framework/session/Network';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { Base64Util } from '@edit/framework/utils/Base64Util';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { run as edit } from '@tests/fixtures/edits';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { storeWindow } from './planStore';

const server = EditorServer.forTests();
const PHOTO =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

afterEach(async () => {
  Network.note(true);
  for (const { id } of await LocalPlanUtil.list()) await LocalPlanUtil.remove(id);
});

const settled = ({ presenter }: Session): Promise<void> => until(() => expect(presenter.executing).toBe(false));
const listed = async (): Promise<number> =>
  ((await server.call('platform userplan/list', {})).datas as { pagination: { total: number } }).pagination.total;
const linesOf = async (id: string): Promise<JsonMap[]> =>
  ((await server.call('platform orders/getone', { id })).datas as { extend_order_goods: JsonMap[] }).extend_order_goods;

/** The page is closed and opened again, and with it what this device has. */
async function reopen(boot = {}): Promise<Session> {
  const session = await server.start(boot);
  const [kept] = await LocalPlanUtil.list();
  await session.logics.project.openKept(kept!);
  await settled(session);
  return session;
}

/** The work is done, the answer is lost, and then the page is closed. */
const loseAnswer = (match: string): Promise<void> => server.spoil({ match, action: 'drop', after: true, times: 1 });

test('a plan that is kept without a network is one plan, however often its answer gets lost', async () => {
  const { config, logics } = await server.start({ plan_id: (await storeWindow(server)).id });
  const count = await listed();
  const plan = config.project.data!;
  Object.assign(plan, { id: '', label: '林宅客厅' });
  Network.note(false);
  await logics.navigator.uploadHolePhoto(PHOTO);
  logics.project.saveLocal();
  await until(async () => expect(await LocalPlanUtil.list()).toHaveLength(1));
  expect(logics.project.work.isUnsaved).toBe(false);
  Network.note(true);

  for (const install of ['一楼', '二楼']) {
    const { config } = await reopen();
    config.project.data!.install = install;
    await loseAnswer('userplan/create');
    await run(new ProjectSaveCommand(config.project.data!));
  }
  const last = (await reopen()).config.project.data!;
  last.install = '三楼';
  await run(new ProjectSaveCommand(last));
  expect([await listed(), (await LocalPlanUtil.list()).length]).toEqual([count + 1, 0]);
  const { datas } = await server.call('platform userplan/getone', { id: last.id });
  const photos = [expect.stringContaining('http')];
  expect(datas).toMatchObject({ planname: '林宅客厅', install: '三楼', holeList: photos });
});

test('one that was begun for an order joins it once', async () => {
  const order = '7017';
  const { length } = await linesOf(order);
  const session = await server.start({ plan_id: (await storeWindow(server)).id });
  const { config, logics } = session;
  config.project.data!.id = '';
  config.order.orderID = order;
  Network.note(false);
  logics.project.invalidateSave();
  logics.project.save();
  await until(async () => expect(await LocalPlanUtil.list()).toHaveLength(1));
  await until(() => expect([session.alerts, session.prompts.at(-1)]).toEqual([[], '方案已保存到本地！']));

  const offline = await reopen().catch(() => null);
  expect(offline?.config.order.orderID).toBe(order); // it didn't come, and is still the plan's
  Network.note(true);
  for (const call of ['userplan/create', 'orders/addgoods']) {
    await loseAnswer(call);
    const { config } = await reopen();
    await run(new ProjectSaveCommand(config.project.data!));
  }
  expect([(await linesOf(order)).length, (await LocalPlanUtil.list()).length]).toEqual([length + 1, 0]);
});

test('what an earlier version has sent without an answer is one plan, and one line of its order', async () => {
  const order = '7017';
  const { id } = await storeWindow(server);
  const [count, { length }] = [await listed(), await linesOf(order)];
  const { config, logics } = await server.start({ plan_id: id });
  config.project.data!.id = '';
  config.order.orderID = order;
  logics.project.invalidateSave();
  for (const call of ['userplan/create', 'orders/addgoods']) {
    await server.seen();
    await server.spoil({ match: call, action: 'drop', after: true });
    await run(new ProjectSaveCommand(DWConfig.instance.project.data!));
    await server.spoil();
    const sent = (await server.seen()).filter(({ name }) => name.endsWith(call));
    const [kept] = await LocalPlanUtil.list();
    const { unanswered: _ids, ...file } = kept!.file;
    const record = file.record as JsonMap;
    const placing = record.placing && { split: false, others: [] };
    const later = await server.start();
    const calls = sent.map(({ fields }) => [call, fields]);
    later.logics.project.open({ ...file, calls, record: { ...record, placing } }, { local: true });
    await settled(later);
  }
  await run(new ProjectSaveCommand(DWConfig.instance.project.data!));
  expect([await listed(), (await linesOf(order)).length]).toEqual([count + 1, length + 1]);
});

test('one whose order was placed meanwhile can still be saved, as a plan of its own', async () => {
  const session = await server.start({ plan_id: (await storeWindow(server)).id });
  const { config, logics } = session;
  const plan = config.project.data!;
  const fields = { planid: plan.id, saveAs: '1', num: '1', buyer_name: '林晓', buyer_phone: '13000000155' };
  const { orderid } = (await server.call('platform orders/addo', fields)).datas as JsonMap;
  const order = String(orderid);
  plan.id = '';
  config.order.orderID = order;
  Network.note(false);
  logics.project.saveLocal();
  await until(async () => expect(await LocalPlanUtil.list()).toHaveLength(1));
  Network.note(true);
  for (const staten of ['2', '3', '4']) await server.call('platform orders/upedit', { editid: order, staten });

  const later = await reopen();
  expect(later.prompts.at(-1)).toContain('已成为独立的方案');
  const left = later.config.project.data!;
  await run(new ProjectSaveCommand(left));
  expect([left.saveSuccess, (await linesOf(order)).length, (await LocalPlanUtil.list()).length]).toEqual([true, 1, 0]);
});

test('one that was ordered meanwhile takes its order along when it is saved', async () => {
  const { id } = await storeWindow(server);
  const { config, logics } = await server.start({ plan_id: id });
  edit(new VertexChangeCommand(config.project.data!.mainFrame!, 'x', 1700));
  await logics.project.work.keepUnsaved();
  const { datas } = await server.call('platform orders/batchOrder', { id, buyer_name: '林晓', order_type: 21 });
  const later = await server.start({ plan_id: id, orderid: String(datas) }); // as from the list of orders
  await settled(later);
  expect([later.config.order.data!.id, later.config.order.recID]).toEqual([String(datas), expect.stringMatching(/\d/)]);
  const plan = later.config.project.data!;
  await run(new ProjectSaveCommand(plan));
  const [line] = await linesOf(later.config.order.orderID);
  expect([line!.plan_id, Number(line!.goods_l)]).toEqual([id, 1700]);
});

test('one that is being opened when its page goes stays as it was', async () => {
  const { logics } = await server.start({ plan_id: (await storeWindow(server)).id });
  logics.project.invalidateSave();
  await logics.project.work.keepUnsaved();
  const later = await server.start();
  const [kept] = await LocalPlanUtil.list();
  await later.logics.project.openKept(kept!);
  const isThere: unknown[] = [];
  for (let isOpening = true; isOpening; isOpening = later.presenter.executing) {
    await new Promise((resolve) => setTimeout(resolve));
    await later.logics.project.work.keepUnsaved();
    isThere.push((await LocalPlanUtil.list()).map(({ id }) => id));
  }
  expect(isThere.length).toBeGreaterThan(1);
  expect(isThere).toEqual(isThere.map(() => [kept!.id]));
});

test('a copy whose answer got lost is one plan under its own name, and leaves the plan that it was made from alone', async () => {
  const { config, logics, ...session } = await server.start({ plan_id: (await storeWindow(server)).id });
  const count = await listed();
  const plan = config.project.data!;
  const own = pick(plan, 'id', 'label', 'user');
  const buyer = config.customer.data!.projectAddress;
  await loseAnswer('userplan/create');
  logics.project.saveAs();
  assign(plan, { label: '副本', user: '林晓' }); // as the plan panel does
  config.customer.data!.projectAddress = '湖畔路8号';
  logics.project.submit();
  await until(() => expect(session.alerts.at(-1)?.msg).toContain('方案没有保存成功'));
  await until(() => expect(session.presenter.executing).toBe(false));
  expect([pick(plan, 'id', 'label', 'user'), config.customer.data!.projectAddress]).toEqual([own, buyer]);

  session.alerts.at(-1)!.buttons![0]!.callback!();
  await until(async () => expect(await LocalPlanUtil.list()).toHaveLength(1));
  const copy = (await reopen()).config.project.data!;
  expect(copy).toMatchObject({ id: '', label: '副本', user: '林晓' });
  await run(new ProjectSaveCommand(copy));
  expect([await listed(), (await LocalPlanUtil.list()).length]).toEqual([count + 1, 0]);
  const names = [own.id, copy.id].map(
    async (id) => ((await server.call('platform userplan/getone', { id })).datas as JsonMap).planname,
  );
  expect(await Promise.all(names)).toEqual([own.label, '副本']);
});

test('a save that has failed offers this device only where something would get lost', async () => {
  const { alerts, config, logics } = await server.start({ plan_id: (await storeWindow(server)).id });
  for (const isChanged of [false, true]) {
    if (isChanged) logics.project.invalidateSave();
    await loseAnswer('userplan/create');
    await run(new ProjectSaveCommand(config.project.data!));
  }
  expect(alerts.map(({ buttons }) => buttons?.length ?? 0)).toEqual([0, 2]);
});

test('plans that an earlier version has kept are found, also when the cache is cleared', async () => {
  const { file } = await storeWindow(server);
  const data = Base64Util.encode(JSON.stringify({ ...file, label: '旧方案', localId: 'a1' }));
  const session = await server.start();
  StorageUtil.local.setItem(
    'local',
    JSON.stringify([
      { key: 'a1', data },
      { key: 'b2', data: '' },
    ]),
  );
  StorageUtil.clear();
  const [found, ...others] = await LocalPlanUtil.list();
  expect(others).toEqual([]);
  await session.logics.project.openKept(found!);
  await settled(session);
  expect(session.config.project.data).toMatchObject({ label: '旧方案', localId: 'a1', needSave: true });
  expect(StorageUtil.local.getItem('local')).toBeNull();
});
