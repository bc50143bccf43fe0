import { openPage } from '@tests/fixtures/openPage';
import { GUARD } from '@tests/fixtures/pointer';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { takePicture } from '@tests/fixtures/takePicture';
import { cpSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Frame, FrameLocator, Locator, Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type RunningBackend, startBackend } from '../../backend/server';
import { run, testSettings } from '../../tools/steps.mjs';
import { Client } from '../backend/client';

/** Where the pages are deployed. */
const pages = mkdtempSync(join(tmpdir(), 'pages-'));
const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148';

const servers: RunningBackend[] = [];
/** Pages of the phone app, those of the editor, and all else. */
let [app, editor, store] = ['', '', ''];

const button = (page: Page | Frame | FrameLocator | Locator, name: string) =>
  page.getByRole('button', { name, exact: true });

beforeAll(async () => {
  cpSync('dist', pages, { recursive: true });
  const serve = async (): Promise<string> => {
    const frameHosts = servers.map(({ port }) => `http://127.0.0.1:${port}`);
    const server = await startBackend({ port: 0, dataDir: ':memory:', staticDir: pages, frameHosts, testMode: true });
    servers.push(server);
    return server.url;
  };
  app = await serve();
  editor = await serve();
  store = await serve();
});
afterAll(async () => {
  await Promise.all(servers.map((server) => server.close()));
  rmSync(pages, { recursive: true });
});

/** A build for three servers, as somebody may write their settings. */
async function deploy(): Promise<void> {
  const settings = {
    ...testSettings(),
    VITE_LOGIN_HOST: store,
    VITE_CVN_HOST: store.slice(0, -1),
    VITE_ERP_HOST: store,
    VITE_MODEL_HOST: store,
    VITE_WEB_HOST: editor,
    VITE_OTHER_HOSTS: `https://other.example/, ${app}`,
  };
  const { ok, output } = await run(`vite build --logLevel warn --outDir ${pages}`, undefined, settings);
  if (!ok) throw new Error(output);
}

test('a design that was begun before a new version is saved after it', async () => {
  const { key } = await new Client(store).signIn('demo');
  const { page } = await openPage(`${store}static/edit/index.html?key=${key}&store_id=125&plan_id=5001#/home`);
  const { page: phone } = await openPage(store, { width: 390, height: 844 });
  for (const each of [page, phone]) {
    // One that is always busy fetches nothing ahead.
    await each.addInitScript(() => Object.assign(window, { requestIdleCallback: () => 0 }));
    await each.reload();
  }
  await button(page, '验算通过').waitFor();
  await signInPhone(phone);
  await button(phone, '顾客管理').waitFor();
  await deploy();
  await button(page, '文件').click();
  await page.getByRole('menuitem', { name: '复制方案' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('项目名称').fill('旧版本的方案');
  await dialog.getByRole('button', { name: '保存', exact: true }).last().click();
  await page.getByText('方案保存成功！').waitFor();

  await button(page, '矩形框').click();
  await button(page, '右方').click();
  await page.locator('[aria-disabled=false]', { hasText: '撤销' }).waitFor();
  await page.waitForTimeout(GUARD);

  // Weeks later its scripts are gone.
  for (const file of Object.keys(JSON.parse(readFileSync(join(pages, '.earlier.json'), 'utf8')) as object))
    rmSync(join(pages, file));
  await button(page, '包套').click();
  await page.getByText('系统已更新到新版本').waitFor();
  await takePicture(page, 'new-version');
  await button(page, '重新加载').click();
  await page.getByText('已恢复未保存的修改').waitFor();

  await button(phone, '顾客管理').click();
  await phone.getByText('系统已更新到新版本').waitFor();
  await takePicture(phone, 'new-version-phone');
  await button(phone, '确认').click();
  await button(phone, '顾客管理').click();
  await button(phone, '新增').waitFor();
});

test('app, editor and files work on three servers, and whoever signs out is signed out of all', async () => {
  const { page } = await openPage(app, { width: 1180, height: 820, userAgent: IPHONE });
  await signInPhone(page);
  await button(page, '门窗定制').click();
  const frame = page.frameLocator('#screen iframe');
  const press = (name: string): Promise<void> => button(frame, name).click();
  const choose = async (entry: string): Promise<void> => {
    await press('文件');
    await frame.getByRole('menuitem', { name: entry }).click();
  };
  const dialog = frame.getByRole('dialog');
  await press('新方案');
  await choose('打开方案');
  const plan = dialog.getByRole('row').filter({ hasText: '儿童房防护窗' });
  await button(plan, '打开方案').click();
  await button(frame, '验算通过').waitFor();
  await choose('复制方案');
  await dialog.getByLabel('项目名称').fill('三台服务器');
  await button(dialog, '保存').last().click();
  await frame.getByText('方案保存成功！').waitFor();
  await page.waitForTimeout(GUARD);

  await press('下单');
  await press('确定下单');
  await press('订单详情'); // a page of the app
  await button(page, '创建子订单').waitFor();
  await page.goBack();

  // The session ends, and goes on with the next sign-in.
  await fetch(`${store}__test/expire`, { method: 'POST', body: JSON.stringify({ member: 'demo' }) });
  await button(frame, '文件').dispatchEvent('click'); // the question may lie over it already
  await frame.getByRole('menuitem', { name: '打开方案' }).dispatchEvent('click');
  await button(page, '确认').click();
  await signInPhone(page);
  await plan.waitFor();
  await button(dialog, '关闭').click();

  await frame.locator('.toolbar button', { hasText: '3D' }).click();
  await press('发布');
  await press('预览分享');
  await frame.frameLocator('iframe').getByRole('button', { name: '开关' }).waitFor();
  await takePicture(page, 'three-servers');
  await button(frame, '关闭').last().click();
  await press('继续设计');
  await button(frame, '返回').last().click(); // to the drawing
  await page.waitForTimeout(GUARD);
  await press('返回');
  const key = (): string | null => localStorage.getItem('key');
  expect(await page.frames()[1]!.evaluate(key)).toBeTruthy();
  await press('是');

  await button(page, '个人中心').click();
  await button(page, '退出登录').click();
  await button(page, '确认').click();
  await button(page, '登 录').waitFor();
  await expect.poll(() => page.frames().length).toBe(1); // the editor's server has answered
  await page.goto(`${editor}static/edit/index.html#/welcomePage`);
  await button(page, '登 录').waitFor();
  expect(await page.evaluate(key)).toBeNull();
});
