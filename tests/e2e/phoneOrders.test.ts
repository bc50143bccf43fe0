import type { Locator, Page } from 'playwright';
import { beforeAll, expect, test } from 'vitest';
import { openPage, type OpenedPage } from '@tests/fixtures/openPage';
import { signInOwner } from '@tests/fixtures/owner';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { control } from '@tests/fixtures/site';
import { takePicture } from '@tests/fixtures/takePicture';
import { type Client, planFields } from '../backend/client';

let owner: Client;
beforeAll(async () => void (owner = await signInOwner()));

/** The next answers to a call. */
const fault = (match: string, action: string, more: object = {}) =>
  control('faults', { match: `platform orders/${match}`, action, times: 1, ...more });

const orders = async (fields: Record<string, string> = {}): Promise<any[]> =>
  (await owner.call('platform orders/list', { currentPage: 1, ...fields })).datas.list;
const countAll = async (): Promise<number> => Number((await owner.call('platform orders/getnum')).datas.all);
const stateOf = async (id: string): Promise<string> =>
  (await owner.call('platform orders/getone', { id })).datas.order_state;

const button = (place: Page | Locator, name: string) => place.getByRole('button', { name, exact: true });

/** Up to the menu. */
async function signIn(name: string): Promise<OpenedPage> {
  const opened = await openPage('/', { width: 390, height: 844 });
  const { page } = opened;
  page.setDefaultTimeout(10_000);
  await signInPhone(page, name);
  if (name !== 'demo') await button(page, '确定').click();
  await button(page, '门窗定制').waitFor();
  return opened;
}

const card = (page: Page, number: string): Locator => page.locator('article', { hasText: number });
const PHOTOS = ['day', 'evening'].map((name) => `backend/demo/pictures/${name}.jpg`);

test('an owner takes an intention from its photos to the store above, and gets it back', async () => {
  const { page, errors } = await signIn('demo');
  await button(page, '门店订单').click();
  await button(page, '新增意向单').click();
  await button(page, '选择顾客').click();
  await page.getByPlaceholder('顾客姓名或顾客手机').fill('13000000105');
  await button(page, '搜索').last().click();
  await page.getByRole('button', { name: '郑嘉怡' }).click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, '添加图片').click();
  await (await chooser).setFiles(PHOTOS);
  await page.getByRole('button', { name: '删除图片' }).nth(1).waitFor();
  await takePicture(page, 'phone-order-new');

  // The order arrives, its answer doesn't. (Where nothing at all comes back, browsers send once more by themselves.)
  const before = await countAll();
  await fault('createPreOrder', 'cut', { after: true });
  await button(page, '确定').click();
  await page.getByRole('alert').getByText('没有收到服务器的回复').waitFor();
  await takePicture(page, 'phone-order-unsure');
  await button(page, '确定').click();
  await page.getByText('意向单创建成功').waitFor();
  const [made] = await orders();
  expect([await countAll(), made.buyer_name]).toEqual([before + 1, '郑嘉怡']);
  expect(made.extend_order_common.house_imgarr).toHaveLength(2);

  // A slow server and an impatient finger.
  const row = card(page, made.order_sn);
  await fault('upedit', 'delay', { ms: 700 });
  await button(row, '提交').click();
  await button(page, '确认').click();
  await expect.poll(() => button(row, '提交').isDisabled()).toBe(true);
  await row.getByText('未量尺').waitFor();
  expect(await stateOf(made.order_id)).toBe('2');

  // Refused, then accepted: the reason is typed once.
  await fault('backedit', 'code400', { text: '系统繁忙' });
  await button(row, '反提交').click();
  await page.getByPlaceholder('请输入驳回留言').fill('尺寸不对');
  await button(page, '确定').click();
  await page.getByText('系统繁忙').waitFor();
  expect(await stateOf(made.order_id)).toBe('2');
  await button(page, '确定').click();
  await row.getByText('意向单').waitFor();
  await row.getByText('尺寸不对').waitFor();
  expect(await stateOf(made.order_id)).toBe('1');
  expect(errors.filter((text) => !text.includes('ERR_CONTENT_LENGTH_MISMATCH'))).toEqual([]);
});

test('three plans make one order, which is found by name and day, copied from and designed', async () => {
  const { page, errors } = await signIn('demo');
  await page.evaluate(() => (location.hash = '#/pages/orderDetailKX/baseDetailKX?type=plan&id=5006'));
  const ticks = page.getByRole('checkbox', { name: '下单' });
  await ticks.nth(2).waitFor();
  await takePicture(page, 'phone-plan-group');
  for (const i of [0, 1, 2]) await ticks.nth(i).click();
  await button(page, '一键下单').click();
  await button(page, '查询').click();
  await page.getByPlaceholder('顾客姓名或顾客手机').fill('郑嘉怡');
  await button(page, '搜索').click();
  await page.getByRole('button', { name: '郑嘉怡' }).click();
  await page.getByLabel('订单类型').click();
  await button(page, '确认').click();
  await takePicture(page, 'phone-order-plans');
  await button(page, '确定').click();
  await page.getByText('下单成功').waitFor();
  const [made] = await orders();
  expect([made.buyer_name, made.extend_order_goods.length]).toEqual(['郑嘉怡', 3]);

  await page.evaluate(() => (location.hash = '#/pages/orderCenter/orderCenterKX'));
  await button(page, '搜索').click();
  await page.getByLabel('顾客姓名').fill('郑嘉怡');
  await button(page, '最近一周').click();
  await button(page, '查询').click();
  await card(page, made.order_sn).waitFor();
  expect(await page.locator('article').count()).toBe((await orders({ buyer_name: '郑嘉怡' })).filter(isRecent).length);
  await card(page, made.order_sn).getByRole('link').click();

  await button(page, '复制').click();
  await page.getByRole('checkbox', { name: `${made.order_sn}-02` }).click();
  await button(page, '确定').click();
  const copy = card(page, `${made.order_sn}-04`);
  await copy.waitFor();
  expect((await orders())[0].extend_order_goods).toHaveLength(4);
  await takePicture(page, 'phone-order-detail');

  await button(copy, '设计').click();
  const frame = page.frameLocator('iframe');
  await frame.locator('canvas').waitFor();
  const line = (await orders())[0].extend_order_goods[3];
  expect(page.frames()[1]!.url()).toContain(`orderid=${made.order_id}&plan_id=${line.plan_id}`);
  // From there the order is handed on.
  await button(page.frameLocator('iframe').locator('aside'), '订单详情').click();
  await button(page, '创建子订单').waitFor();
  for (const route of ['index/index', 'orderDetailKX/baseDetailKX']) {
    await page.goBack();
    await expect.poll(() => page.url()).toContain(route);
  }
  await copy.waitFor();
  expect(errors).toEqual([]);
});

const isRecent = ({ add_time }: { add_time: number }): boolean => add_time > Date.now() / 1000 - 8 * 86_400;

test('an owner looks at an order in 3D, or reads that there is no way to it', async () => {
  const { page } = await signIn('demo');
  const [order] = await orders({ order_state: '2' });
  const { planid } = (await owner.call('platform userplan/create', planFields('客厅'))).datas;
  await owner.call('platform orders/addgoods', { orderid: order.order_id, planid, saveAs: '0', num: 1 });
  await page.evaluate((id) => (location.hash = `#/pages/orderDetailKX/baseDetailKX?type=order_center&id=${id}`), order.order_id); // prettier-ignore
  await fault('order_mobile/orderlist', 'delay', { ms: 500 }); // as on a phone
  await button(page, '预览').click();
  await page.frameLocator('iframe').getByRole('button', { name: '开关' }).waitFor();
  await button(page, '返回').first().click();
  await page.getByText('预览仅含已发布的子订单（1/2）').waitFor();
  await page.route('**/assets/*.js', (route) => route.abort());
  await button(page, '预览').click();
  await button(page, '重试').waitFor();
  await page.unroute('**/assets/*.js');
  await button(page, '重试').click();
  await page.frameLocator('iframe').getByRole('button', { name: '开关' }).waitFor();
});

/** A button takes one press at a time, in ms. */
const PAUSE = 1200;

test('a clerk changes their own orders only', async () => {
  const { page } = await signIn('clerk');
  await button(page, '门店订单').click();
  await page.getByRole('tab', { name: '未量尺' }).click();
  const states = await orders({ order_state: '2' });
  const own = states.find(({ add_userid }) => add_userid === 'c1');
  const other = states.find(({ add_userid }) => add_userid !== 'c1');
  await expect.poll(() => button(card(page, own.order_sn), '编辑').isEnabled()).toBe(true);
  expect(await button(card(page, other.order_sn), '编辑').isEnabled()).toBe(false);

  // Confirming without a change changes nothing.
  await button(card(page, own.order_sn), '编辑').click();
  await button(page, '确定').click();
  await page.getByText('修改成功').waitFor();
  const changed = { changed_time: expect.any(Number), edit_time: expect.any(Number) };
  expect((await orders({ order_sn: own.order_sn }))[0]).toEqual({ ...own, ...changed });
  // From the intention to the factory without another screen.
  for (const [label, tab, state] of [
    ['量尺', '未下单', '3'],
    ['下单', '已下单', '4'],
  ] as const) {
    await page.waitForTimeout(PAUSE);
    await button(card(page, own.order_sn), label).click();
    await button(page, '确认').click();
    await expect.poll(() => stateOf(own.order_id)).toBe(state);
    await page.getByRole('tab', { name: tab }).click();
    await card(page, own.order_sn).waitFor();
  }
});

test('a phone on its side hands an order to the factory, which asks for the store’s word', async () => {
  const { page } = await signIn('demo');
  await page.setViewportSize({ width: 844, height: 390 });
  await page.evaluate(() => (location.hash = '#/pages/orderCenter/orderCenter'));
  const [order] = await orders({ order_state: '2' });
  const row = card(page, order.order_sn);
  await row.waitFor();
  await takePicture(page, 'phone-orders-side');
  await row.click();

  // Nothing typed is lost with the answer.
  await fault('update', 'cut');
  await button(page, '编辑').first().click();
  const remark = page.getByLabel('备注', { exact: true });
  await remark.fill('门口有台阶');
  await button(page, '确 定').click();
  await page.getByText('网络连接失败').waitFor();
  expect(await remark.inputValue()).toBe('门口有台阶');
  await page.waitForTimeout(PAUSE);
  await button(page, '确 定').click();
  await page.getByRole('definition').filter({ hasText: '门口有台阶' }).waitFor();
  await takePicture(page, 'phone-order-side');

  for (const [label, state] of [
    ['确认量尺', '3'],
    ['下单厂家', '4'],
  ] as const) {
    await page.waitForTimeout(PAUSE);
    await button(page, label).click();
    await button(page, '确 定').click();
    await button(page, label).waitFor({ state: 'detached' });
    expect(await stateOf(order.order_id)).toBe(state);
  }
  await button(page, '返回').click();
  await row.waitFor({ state: 'detached' }); // the list has heard of it
  await button(page, '返回').click();

  await page.setViewportSize({ width: 390, height: 844 });
  await page.evaluate(() => (location.hash = '#/pages/orderFactory/orderFactoryKX'));
  await page.getByText(order.order_sn).waitFor();
  await page.getByRole('tab', { name: '门店待确定' }).click();
  const waiting = async () => (await owner.call('erp orders/list', { storeConfirm_order: '1' })).datas.list;
  const before = (await waiting()).length;
  await expect.poll(() => page.locator('article').count()).toBe(before);
  await button(page, '确认').first().click();
  await page.getByLabel('确认留言').fill('执手用黑色');
  await button(page, '确定').click();
  await expect.poll(() => page.locator('article').count()).toBe(before - 1);
  expect(await waiting()).toHaveLength(before - 1);
});

test('a list shows the same orders when the phone is turned, and stands where it stood when it is turned back', async () => {
  const { page } = await signIn('demo');
  await button(page, '门店订单').click();
  const order = page.locator('article').nth(6);
  await order.evaluate((element) => element.scrollIntoView());
  const list = page.locator('.rows');
  const height = () => list.evaluate(({ scrollTop }) => scrollTop);
  const before = await height();
  const isSeen = () => order.evaluate((element) => element.getBoundingClientRect().top >= 0);
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(height).toBeLessThan(before);
  await expect.poll(isSeen).toBe(true);
  await page.setViewportSize({ width: 390, height: 844 });
  await expect.poll(height).toBe(before);
});

test('who got no answer to the order of one window orders the next one of its group', async () => {
  const { page } = await signIn('demo');
  await page.evaluate(() => (location.hash = '#/pages/orderDetailKX/baseDetailKX?type=plan&id=5006'));
  const ticks = page.getByRole('checkbox', { name: '下单' });
  const order = async (): Promise<void> => {
    await button(page, '一键下单').click();
    await page.getByLabel('订单类型').click();
    await button(page, '确认').click();
    await button(page, '确定').click();
  };
  const before = await countAll();
  await ticks.first().click();
  await fault('batchOrder', 'cut', { after: true });
  await order();
  await page.getByRole('alert').getByText('没有收到服务器的回复').waitFor();
  await button(page, '取消').last().click();
  await ticks.first().click();
  await ticks.nth(1).click();
  await order();
  await page.getByText('下单成功').waitFor();
  expect(await countAll()).toBe(before + 2);
});
