import { ProjectData } from '@edit/document/plan/ProjectData';
import ProjectPanel from '@edit/dialogs/plans/ProjectPanel.vue';
import { PageHttpClient } from '@edit/kit/PageHttpClient';
import type { Panels } from '@edit/framework/registries/Panels';
import { HttpClient } from '@edit/server/http/HttpClient';
import { openSession, type Session } from '@tests/fixtures/session';
import { showPanel } from '@tests/fixtures/showPanel';
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';

let session: Session;
beforeEach(() => {
  session = openSession({ runMode: 'cvn' });
  session.config.project.data!.id = '5001';
  session.config.customer.data!.take({ label: '林晓', projectAddress: '滨湖路10号' });
});

test.each<[string, () => unknown, string[]]>([
  ['is there again', () => {}, ['主卧', '翠苑三区']],
  [
    'goes to no other plan',
    () => (session.config.project.data = new ProjectData({ id: '5001' })),
    ['客厅', '滨湖路10号'],
  ],
  [
    'gives way to a plan that was stored since',
    () => (session.config.project.data!.id = '5002'),
    ['客厅', '滨湖路10号'],
  ],
])('what was typed before the form was closed %s', async (_what, change, expected) => {
  const panel = showPanel<Panels['project']>(ProjectPanel);
  const [name, address] = ['项目名称', '工程地址'].map((label) => page.getByRole('textbox', { name: label }));
  const open = async (): Promise<void> => {
    session.config.project.data!.label = '客厅';
    panel.setVisible(true);
    await expect.element(address!).toBeVisible();
  };
  await open();
  await name!.fill('主卧');
  await address!.fill('翠苑三区');
  await page.getByRole('button', { name: '取消' }).click();
  await expect.element(address!).not.toBeInTheDocument();
  change();
  await open();
  expect([name, address].map((field) => (field!.element() as HTMLInputElement).value)).toEqual(expected);
  expect(session.alerts).toEqual([]);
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
