import { control, siteAddress } from '@tests/fixtures/site';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright';
import { beforeAll, describe, expect, test } from 'vitest';
import { DEMO_PASSWORD } from '../../backend/accounts';
import { expectPicture } from '@tests/fixtures/pictures/expectPicture';
import { openPage, type OpenedPage } from '@tests/fixtures/openPage';
import { EDITOR, openEditor, signInOwner } from '@tests/fixtures/owner';
import { GUARD } from '@tests/fixtures/pointer';
import { takePicture } from '@tests/fixtures/takePicture';
import type { Client } from '../backend/client';
import { savePlans } from './savePlans';

const button = (page: Page, name: string) => page.getByRole('button', { name });

async function fill(page: Page, name: string, password = DEMO_PASSWORD): Promise<void> {
  await page.getByPlaceholder('请输入账户').fill(name);
  await page.getByPlaceholder('请输入密码').fill(password);
  await button(page, '登 录').click();
}

/** Up to the welcome page. */
async function signIn(name = 'demo'): Promise<OpenedPage> {
  const opened = await openPage(EDITOR);
  if (name === 'clerk') await opened.page.getByRole('tab', { name: '店员登录' }).click();
  await fill(opened.page, name);
  await button(opened.page, '门窗定制').waitFor();
  return opened;
}

const stored = (page: Page): Promise<Record<string, string>> =>
  page.evaluate(() => Object.fromEntries(Object.keys(localStorage).map((name) => [name, localStorage.getItem(name)!])));

describe('signing in', () => {
  test.each(['demo', 'clerk'])('%s reaches the welcome page, and the key stays out of sight', async (name) => {
    const { page, errors } = await signIn(name);
    await page.getByText('栎岸演示门店').waitFor();
    const { key, store_id, erpHost, is_clerk } = await stored(page);
    expect({ store_id, erpHost, is_clerk }).toEqual({
      store_id: '125',
      erpHost: `${siteAddress()}/`,
      is_clerk: name === 'demo' ? '1' : '2',
    });
    expect(key).toMatch(/^\w{20,}$/);
    expect(page.url()).toContain('#/welcomePage');
    expect(page.url()).not.toContain(key);
    expect(await page.content()).not.toContain(key);
    await takePicture(page, `welcome-${name}`);

    await page.route('**/index/currentUser*', async (route) => {
      const reply = await route.fetch();
      const body = (await reply.text()).replace(/("is_f_order"):"\d"/, '$1:"1"'); // the owner has withdrawn the right
      await route.fulfill({ response: reply, body });
    });
    await page.reload();
    await button(page, '门窗定制').waitFor();
    await button(page, '工厂订单').click();
    await page.getByText(name === 'demo' ? '404' : '您没有查看权限').waitFor();

    await page.evaluate(() => (location.hash = '#/user'));
    await page.getByText(`当前账户 ${name}`).waitFor();
    await button(page, '退出登录').click();
    await page.getByRole('tab', { name: name === 'demo' ? '用户登录' : '店员登录', selected: true }).waitFor();
    expect((await stored(page)).key).toBeUndefined();
    expect(errors).toEqual([]);
  });

  test('a wrong password can be mended', async () => {
    const { page } = await openPage(EDITOR);
    await fill(page, 'demo', '');
    expect(await page.getByRole('alert').textContent()).toBe('请输入密码');
    await page.waitForTimeout(GUARD);
    await fill(page, 'demo', 'wrong');
    await page.getByText('用户名或密码错误').waitFor();
    expect((await stored(page)).key).toBeUndefined();
    await page.waitForTimeout(GUARD);
    await fill(page, 'demo');
    await button(page, '门窗定制').waitFor();
  });

  test.each([
    [
      'the account may not use the app',
      'member_index',
      { code: 200, datas: { member_info: { is_allowapp: '0' } } },
      '权限不足，无法登录!',
    ],
    ['the platform refuses', 'member_index', { code: 400, datas: { error: '<b>账户已停用</b>' } }, '<b>账户已停用</b>'],
    ['something else answers', 'member_index', '<html></html>', '网络错误'],
    ['no server is named', 'login/account', { code: 200, ukey: 'abc', store_id: 125, datas: '登录成功' }, '网络错误'],
  ])('nothing is stored when %s', async (_what, asked, reply, message) => {
    const { page } = await openPage(EDITOR);
    await page.route(new RegExp(asked), (route) =>
      route.fulfill({ body: typeof reply === 'string' ? reply : JSON.stringify(reply) }),
    );
    await fill(page, 'demo');
    expect(await page.getByRole('alert').textContent()).toBe(message);
    await page.goto(`${siteAddress()}${EDITOR}#/welcomePage`);
    await page.reload();
    await page.getByPlaceholder('请输入密码').waitFor();
    expect(Object.keys(await stored(page)).filter((name) => ['key', 'store_id'].includes(name))).toEqual([]);
  });

  test.each(['#/home', '#/welcomePage', '#/home?x=/demo', '#/windoorPlan'])('%s does not skip it', async (hash) => {
    const { page } = await openPage(`${EDITOR}${hash}`);
    await page.getByPlaceholder('请输入密码').waitFor();
    await page.evaluate((next) => (location.hash = next), hash);
    await page.waitForTimeout(100);
    expect(await button(page, '登 录').isVisible()).toBe(true);
  });

  test('little is loaded before it', async () => {
    const { page } = await openPage(EDITOR);
    await page.getByPlaceholder('请输入密码').waitFor();
    const scripts = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name));
    const sizes = scripts
      .filter((name) => name.endsWith('.js'))
      .map(async (name) => gzipSync(await (await fetch(name)).arrayBuffer()).length);
    const sum = (await Promise.all(sizes)).reduce((total, size) => total + size, 0);
    expect(sum).toBeGreaterThan(20_000);
    expect(sum).toBeLessThan(200_000);
  });
});

test.each([
  ['a reload', (page: Page) => page.reload()],
  ['the list of plans', (page: Page) => button(page, '网络方案').click()],
])('an expired session leads back to signing in at %s', async (_where, goOn) => {
  const { page } = await signIn('clerk');
  await control('expire', { member: 'clerk' });
  await goOn(page);
  await page.getByText('登录过期，请重新登录').waitFor();
  expect((await stored(page)).key).toBeUndefined();
});

describe('the plans of the store', () => {
  let owner: Client;
  beforeAll(async () => void (owner = await signInOwner()));

  const listPlans = async () =>
    (await owner.call('platform userplan/list')).datas.list as { id: string; planname: string }[];
  const deletePlans = async (): Promise<void> => {
    for (const { id } of await listPlans()) await owner.call('platform userplan/delete', { id });
  };

  /** Has signed in some time ago. */
  async function openPlans(): Promise<OpenedPage> {
    const opened = await openEditor('#/welcomePage', undefined, owner);
    await button(opened.page, '网络方案').click();
    return opened;
  }

  const rows = (page: Page) => page.getByRole('row').filter({ has: page.getByRole('cell') });

  test('are drawn in a window of their own, and again after a reload', async () => {
    const [first, ...others] = await listPlans();
    expect(others.length).toBeGreaterThan(5);
    const { page } = await openPlans();
    const opening = page.waitForEvent('popup');
    await rows(page).first().getByRole('button', { name: '打开方案' }).click();
    const design = await opening;
    expect((await stored(page)).autoPlay).toBe('0');
    expect(design.url()).toContain(`plan_id=${first!.id}`);
    expect(design.url()).not.toContain(owner.key);
    // While it is being loaded, a veil lies over all.
    const expectDrawn = async (): Promise<void> => {
      await button(design, '数据验证').waitFor();
      await design.waitForFunction(() => !document.querySelector('.page-loading'));
      await expectPicture(design, 'design');
    };
    await expectDrawn();
    await design.reload();
    await expectDrawn();
    expect(await design.getByRole('alertdialog').count()).toBe(0);
    // The list shows what has become of the plans once that window is closed.
    await owner.call('platform userplan/delete', { id: first!.id });
    await design.close();
    await page.getByText(first!.planname).waitFor({ state: 'detached' });
  });

  test('are searched, leafed through and deleted', async () => {
    await deletePlans();
    await savePlans(owner, 12);
    const { page, errors } = await openPlans();
    await rows(page).first().waitFor();
    expect(await rows(page).count()).toBe(10);
    expect(await rows(page).first().innerText()).toMatch(
      /客厅两分格窗[^]+LA70 平开系列 - 平开窗[^]+1500 \* 1200[^]+演示客户01[^]+验算成功/,
    );
    await takePicture(page, 'plans');

    await page.getByRole('listitem', { name: '2' }).click();
    await page.getByText('演示客户12').waitFor();
    expect(await rows(page).count()).toBe(2);

    await page.getByPlaceholder('手机号码').fill('１３０ 0000 0105');
    await page.keyboard.press('Enter');
    await expect.poll(() => rows(page).count()).toBe(1);
    await button(page, '删除方案').click();
    await page.getByRole('dialog').getByText('（演示客户05） 不可恢复').waitFor();
    await button(page, '确定').click();
    await page.getByText('删除成功').waitFor();
    await page.getByText('暂无方案').waitFor();

    await button(page, '重置').click();
    await expect.poll(() => rows(page).count()).toBe(10);
    await button(page, '返回').click();
    await button(page, '门窗定制').waitFor();
    expect(errors).toEqual([]);
  });

  test('a failed list can be asked for again', async () => {
    await deletePlans();
    const { page } = await openPlans();
    await page.getByText('暂无方案').waitFor();
    await page.route('**/yunapi/mapi/index', (route) => route.abort(), { times: 1 });
    await page.reload();
    await page.getByText('网络错误').waitFor();
    await button(page, '重试').click();
    await page.getByText('暂无方案').waitFor();

    // One that fails after the next has come is of no interest.
    let fail!: () => void;
    const late = new Promise<void>((resolve) => (fail = resolve));
    await page.route('**/yunapi/mapi/index', (route) => late.then(() => route.abort()), { times: 1 });
    await page.getByPlaceholder('手机号码').press('Enter');
    const next = page.waitForResponse('**/yunapi/mapi/index');
    const closed = { key: 'autoPlay', newValue: '1' }; // a design in another window
    await page.evaluate((change) => window.dispatchEvent(new StorageEvent('storage', change)), closed);
    await next;
    const failed = page.waitForEvent('requestfailed');
    fail();
    await failed;
    await page.waitForTimeout(100);
    expect(await page.getByText('网络错误').count()).toBe(0);
  });
});
