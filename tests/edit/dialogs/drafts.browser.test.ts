import OrderPanel from '@edit/dialogs/orders/OrderPanel.vue';
import ProjectPanel from '@edit/dialogs/plans/ProjectPanel.vue';
import { OrderData } from '@edit/catalog/business/OrderData';
import { PageHttpClient } from '@edit/kit/PageHttpClient';
import { EventBus } from '@edit/framework/messages/EventBus';
import { assign } from '@edit/framework/records/assign';
import type { Panels } from '@edit/framework/registries/Panels';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { HttpClient } from '@edit/server/http/HttpClient';
import { openSession, type Session } from '@tests/fixtures/session';
import { showPanel } from '@tests/fixtures/showPanel';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';

let session: Session;
beforeEach(() => {
  session = openSession({ runMode: 'cvn' });
  session.config.project.data!.id = '5001';
  session.config.customer.data!.take({ label: '林晓', projectAddress: '滨湖路10号' });
  StorageUtil.keep('clerk_id', '7');
});

function clear(): void {
  StorageUtil.clear();
  StorageUtil.keep('clerk_id', '7'); // they sign in again
}

const address = () => page.getByRole('textbox', { name: '工程地址' });
const remark = () => page.getByRole('textbox', { name: '订单备注' });

/** Other windows are asked first whether they have the form open. */
async function expectOffer(isOffered: boolean): Promise<void> {
  if (isOffered) await expect.poll(() => session.alerts.length).toBe(1);
  else await new Promise((resolve) => setTimeout(resolve, 100));
  const questions = session.alerts.splice(0);
  expect(questions.map(({ msg }) => msg)).toEqual(isOffered ? ['上次填写的内容没有提交，是否恢复？'] : []);
  questions[0]?.buttons[0]!.callback!();
}

/** In a new page: one that has gone before closes nothing. */
async function openForm(isOffered = false): Promise<Panels['order']> {
  const panel = showPanel<Panels['order']>(OrderPanel);
  vi.spyOn(session.logics.order, 'displayView').mockImplementation(panel.setVisible);
  panel.setVisible(true);
  await expect.element(address()).toBeVisible();
  await expectOffer(isOffered);
  return panel;
}

async function type(): Promise<Panels['order']> {
  const panel = await openForm();
  await address().fill('翠苑三区');
  await remark().fill('周六上午');
  return panel;
}

const fields = (): string[] => [address(), remark()].map((field) => (field.element() as HTMLInputElement).value);

test.each<[string, () => unknown, string[] | null]>([
  ['is offered again', () => {}, ['翠苑三区', '周六上午']],
  ['outlives a cleared storage', clear, ['翠苑三区', '周六上午']],
  ['is kept from other plans', () => (session.config.project.data!.id = '5002'), null],
  ['is kept from other members', () => StorageUtil.keep('clerk_id', '8'), null],
  [
    'takes the place of no remark written since',
    () => (session.config.order.data = assign(new OrderData(), { remark: '急' })),
    ['翠苑三区', '急'],
  ],
  [
    'stays beside a telephone that others have corrected',
    () => session.config.customer.data!.take({ tel: '13000000155' }),
    ['翠苑三区', '周六上午'],
  ],
  [
    'goes to no other customer',
    () => session.config.customer.data!.take({ label: '周雅琴', projectAddress: '' }),
    ['', '周六上午'],
  ],
])('what was typed when the page went %s', async (_what, change, expected) => {
  await type();
  change();
  await openForm(expected !== null);
  if (expected) await expect.poll(fields).toEqual(expected);
});

test('a form that was closed, or that only the program has filled in, leaves nothing behind', async () => {
  (await type()).setVisible(false);
  await expect.element(address()).not.toBeInTheDocument();
  await openForm();
  session.config.customer.data!.take({ label: '周雅琴', projectAddress: '东街2号' });
  const panel = await openForm();
  session.config.customer.data!.take({ label: '何平', projectAddress: '西街1号' });
  panel.setCustomerData(); // chosen in the list of customers
  await expect.element(address()).toHaveValue('西街1号');
  await page.getByRole('button', { name: '取消' }).click();
  await expect.element(address()).not.toBeInTheDocument();
  await openForm();
});

test('a draft follows its plan when that is stored, and is for one window at a time', async () => {
  const plan = session.config.project.data!;
  Object.assign(plan, { id: '', localId: 'a' });
  await type();
  plan.id = '5003';
  EventBus.emit('updateBtn');
  await vi.waitFor(() => expect(StorageUtil.names.join()).toContain('order 5003'));
  const lock = vi
    .spyOn(navigator.locks, 'request')
    .mockImplementation((async (...wish: unknown[]) => (wish.at(-1) as (lock: null) => unknown)(null)) as never);
  onTestFinished(() => lock.mockRestore());
  await openForm();
  await remark().fill('另一个窗口');
  lock.mockRestore();
  await openForm(true);
  await expect.poll(fields).toEqual(['翠苑三区', '周六上午']);
});

test.each([
  ['that wasn’t stored is offered again', false],
  ['that was stored leaves nothing behind', true],
])('the name of a copy %s', async (_what, isStored) => {
  const { config, logics } = session;
  const plan = config.project.data!;
  config.customer.data!.tel = '13900001234';
  const panel = showPanel<Panels['project']>(ProjectPanel);
  vi.spyOn(logics.project, 'submit').mockImplementation(() => panel.setVisible(false));
  const name = page.getByRole('textbox', { name: '项目名称' });
  const open = async (isOffered: boolean): Promise<void> => {
    Object.assign(plan, { label: '主卧', saveSuccess: false });
    panel.setVisible(true);
    await expect.element(name).toHaveValue('主卧');
    await expectOffer(isOffered);
  };
  await open(false);
  await name.fill('主卧二');
  await page.getByRole('button', { name: '保存' }).last().click();
  await expect.element(name).not.toBeInTheDocument();
  plan.saveSuccess = isStored;
  EventBus.emit('updateBtn');
  await new Promise((resolve) => setTimeout(resolve, 100));
  await open(!isStored);
});

/** What the server says of plans, folders and customers. */
function serve(answer: (url: string) => object): void {
  for (const client of [HttpClient, PageHttpClient])
    vi.spyOn(client, 'post').mockImplementation(async (url: string) => ({ data: answer(url) }));
}

test('who lets go of a chosen plan has the customer again that was typed', async () => {
  const plan = { id: '1', planname: '露台封窗', customername: '郑嘉怡', customertel: '13900000002', street: '云栖' };
  serve((url) => ({ code: 200, datas: { list: url.includes('userplan') ? [plan] : [] } }));
  showPanel<Panels['project']>(ProjectPanel).setVisible(true);
  const customer = page.getByRole('textbox', { name: '顾客姓名' });
  await customer.fill('赵敏');
  await page.getByText('露台封窗').click();
  await expect.element(customer).toHaveValue('郑嘉怡');
  await page.getByText('根目录').click();
  await expect.element(customer).toHaveValue('赵敏');
});

test.each([
  ['joins it', {}, '1'],
  ['doesn’t when it is for somebody else', { 顾客姓名: '赵敏', 顾客手机: '13900000003' }, ''],
])('a window that was begun from a group %s', async (_what, typed, place) => {
  const window = {
    id: '2',
    planname: '主卧',
    customername: '郑嘉怡',
    customertel: '13900000002',
    address: '云栖路1号',
  };
  const group = { ...window, id: '1', planname: '郑宅', same_level_projects: [window] };
  serve(() => ({ code: 200, datas: { list: [group] } }));
  const { config, logics } = session;
  config.project.data!.id = '';
  config.project.groupID = '2';
  const submit = vi.spyOn(logics.project, 'submit').mockImplementation(() => {});
  showPanel<Panels['project']>(ProjectPanel).setVisible(true);
  const field = (name: string) => page.getByRole('textbox', { name });
  await expect.element(field('顾客姓名')).toHaveValue('郑嘉怡');
  for (const [name, text] of Object.entries(typed)) await field(name).fill(text);
  if (!place) await expect.element(page.getByText('“郑嘉怡”的地址')).toBeVisible();
  await page.getByRole('button', { name: '保存' }).last().click();
  await vi.waitFor(() => expect(submit).toHaveBeenCalled());
  expect(config.project.data!.parentId).toBe(place);
});

test('a place that a colleague has deleted is said while the form is still there', async () => {
  const places = [
    { id: '1', planname: '露台封窗', customername: '郑嘉怡', customertel: '13900000002', address: '云栖路1号' },
  ];
  serve((url) =>
    url.endsWith('getone') ? { code: places.length ? 200 : 400 } : { code: 200, datas: { list: [...places] } },
  );
  showPanel<Panels['project']>(ProjectPanel).setVisible(true);
  const submit = vi.spyOn(session.logics.project, 'submit').mockImplementation(() => {});
  const save = page.getByRole('button', { name: '保存' }).last();
  const tile = page.getByText('露台封窗');
  await tile.click();
  await save.click();
  await vi.waitFor(() => expect(submit).toHaveBeenCalledTimes(1));
  expect(session.config.project.data!.parentId).toBe('1');
  places.pop();
  await new Promise((resolve) => setTimeout(resolve, 650)); // it takes no second press before
  await save.click();
  await expect.element(tile).not.toBeInTheDocument();
  expect([submit.mock.calls.length, session.alerts.map(({ msg }) => msg)]).toEqual([
    1,
    [expect.stringContaining('删除')],
  ]);
  await expect.element(page.getByRole('textbox', { name: '顾客姓名' })).toHaveValue('郑嘉怡');
});
