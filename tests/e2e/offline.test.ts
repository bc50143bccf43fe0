/*
 * Takes the network away from the editor at different moments and checks that no plan is lost or
 * sent twice. The network is switched for the whole browser context, and plans kept locally
 * outlive their page because a later page of the same context finds them again. Whatever the
 * editor needs has to be loaded before the switch. Besides the editor on its own, the tests cover
 * the phone app, which shows the editor in an iframe and counts the waiting plans outside it.
 */
import { Designer } from '@tests/fixtures/Designer';
import { EDITOR, signInOwner } from '@tests/fixtures/owner';
import { openPage } from '@tests/fixtures/openPage';
import { GUARD } from '@tests/fixtures/pointer';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { forgetTries, siteAddress } from '@tests/fixtures/site';
import { takePicture } from '@tests/fixtures/takePicture';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';

forgetTries();

const PHOTO = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);
/** The ruler over the first frame of a plan. */
const WIDTH = [10000, 8916] as const;
/**
 * Each room serves as project name and as place of installation, and its position sets the size
 * typed in, so every plan can be told from the others on the server.
 */
const ROOMS = ['客厅', '主卧', '厨房'];

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const rowsOf = (page: Page) => page.getByRole('row').filter({ hasText: '保存在本地' });
/**
 * The pause of GUARD milliseconds keeps the next press from following at once.
 */
const press = async (page: Page, name: string): Promise<void> => {
  await button(page, name).click();
  await page.waitForTimeout(GUARD);
};
const openMenu = async (page: Page, entry: string): Promise<void> => {
  await press(page, '文件');
  await page.getByRole('menuitem', { name: entry }).click();
};

test('a view whose script doesn’t come takes no tools away, and opens when it is pressed again', async () => {
  const { page } = await Designer.open();
  // Only the script of the 3D view is cut off; everything else still loads.
  await page.route('**/Desinger3D*', (route) => route.abort());
  await page.reload(); // it may have been fetched ahead
  await button(page, '新方案').waitFor();
  await page.getByRole('tab', { name: '窗型' }).click();
  await page.getByRole('listitem').first().getByRole('button', { name: '使用' }).click();
  await press(page, '数据验证');
  await button(page, '验算通过').waitFor();
  await press(page, '3D');
  await page.getByText('网络错误').waitFor();
  // Another tool must still open its dialog after the failure.
  await press(page, '包套');
  await page.getByRole('dialog').waitFor();
  await page.keyboard.press('Escape');
  // There is no reload in between, so the page itself has to ask for the script anew.
  await page.unroute('**/Desinger3D*');
  await press(page, '3D');
  await button(page, '爆炸').waitFor();
});

test('three windows that are measured without a network are on the server once, with their photos', async () => {
  const designer = await Designer.open();
  const { page } = designer;
  const dialog = page.getByRole('dialog');
  const context = page.context();
  await designer.start('平开窗');
  await page.waitForLoadState('networkidle'); // with what it takes to go on
  await context.setOffline(true);

  for (const [i, room] of ROOMS.entries()) {
    // The first plan was begun by designer.start; the second and third need a new one from the
    // menu.
    if (i) await openMenu(page, '新建');
    await designer.choose('框梃', '矩形框');
    // Types 1500, 1600 and 1700 in turn, the values of plan_l expected from the server at the end.
    await designer.type(WIDTH, 1500 + 100 * i);
    await designer.choose('框梃', '拱形框');
    await button(page, '右方').waitFor(); // dialogs for drawing are there, too
    await page.keyboard.press('Escape');
    await press(page, '展开订单');
    await page.getByRole('tab', { name: '下单选项' }).click();
    await page.getByLabel('安装位置', { exact: true }).fill(room);
    await press(page, '收起订单');
    await page.getByRole('tab', { name: '照片' }).click();
    // The photo is chosen while offline, so it can't be sent yet, and the page must say that it
    // will go up with the plan.
    await page.locator('input[type=file]').setInputFiles({ name: 'a.png', mimeType: 'image/png', buffer: PHOTO });
    await page.getByText('照片将随方案一起上传').waitFor();
    await press(page, '保存');
    await press(page, '是'); // although nothing fills the frame
    await dialog.getByLabel('项目名称').fill(room);
    await dialog.getByLabel('顾客姓名').fill('林晓');
    await dialog.getByLabel('顾客手机').fill('13000000155');
    await dialog.getByLabel('工程地址').fill('湖畔路8号');
    await dialog.getByRole('button', { name: '保存', exact: true }).last().click();
    // Without a network, the save that has just been confirmed turns into this question.
    await page.getByText('当前没有网络，是否要保存方案到本地？').waitFor();
    await press(page, '确定');
    await page.getByText('方案已保存到本地！').waitFor();
  }
  await openMenu(page, '打开方案');
  await expect.poll(() => rowsOf(page).count()).toBe(3);
  await takePicture(page, 'offline-plans');
  // Closed before the network returns, so that what follows rests on what was stored and not on
  // the memory of this page.
  await page.close();

  await context.setOffline(false);
  const later = await context.newPage();
  // The plans must survive clear=1 in the address: three of them are still expected below.
  await later.goto(`${siteAddress()}${EDITOR}?store_id=125&clear=1#/home`);
  const waiting = rowsOf(later);
  await press(later, '新方案');
  // The number on the file button and the rows marked as local have to agree, and both go down by
  // one with each save: 3, 2, 1.
  for (const left of [3, 2, 1]) {
    await button(later, '文件')
      .filter({ hasText: String(left) })
      .waitFor();
    await takePicture(later, 'offline-told');
    await openMenu(later, '打开方案');
    await expect.poll(() => waiting.count()).toBe(left);
    await waiting.first().getByRole('button', { name: '打开方案' }).click();
    // The save button counts only once it is enabled, so the click waits until the opened plan can
    // be saved.
    await later.getByRole('button', { name: '保存' }).and(later.locator('[aria-disabled=false]')).click();
    await press(later, '是');
    await later.getByRole('dialog').getByRole('button', { name: '保存', exact: true }).last().click();
    await later.getByText('方案保存成功！').waitFor();
    await later.waitForTimeout(2000); // until the message is gone
  }

  const owner = await signInOwner();
  // The list is searched by the customer's name, which all three plans share, and its entries
  // serve only to fetch each plan in full.
  const { datas } = await owner.call('platform userplan/list', { customername: '林晓' });
  const stored = await Promise.all(
    (datas.list as { id: string }[]).map(
      async ({ id }) => (await owner.call('platform userplan/getone', { id })).datas,
    ),
  );
  // Promise.all keeps the order of the list, so the order is compared too, and a plan that had
  // been saved twice would show up as a fourth row.
  expect(stored.map(({ holeList, install, plan_l, planname }) => [planname, install, plan_l, holeList.length])).toEqual(
    [
      ['客厅', '客厅', 1500, 1],
      ['主卧', '主卧', 1600, 1],
      ['厨房', '厨房', 1700, 1],
    ],
  );
});

test('who draws when the network goes isn’t disturbed; a save asks, until there is one again', async () => {
  const designer = await Designer.open();
  const { page } = designer;
  await designer.start();
  await designer.choose('框梃', '矩形框');
  await designer.doubleClick(WIDTH);
  await page.getByRole('dialog', { name: '输入尺寸' }).waitFor();
  // Half of the number is typed before the network goes and half after it. The field must keep its
  // focus and its text for 1450 to come out.
  await page.keyboard.type('14');
  await page.context().setOffline(true);
  // Waits until the page itself has noticed the loss. The pattern accepts a lone 0, not the 0
  // within a number such as 10.
  await page.locator('.net', { hasText: /^\s*0\s*$/ }).waitFor();
  await page.keyboard.type('50');
  await page.keyboard.press('Enter');
  // The ruler's number has moved with the new width: half of 1450 beyond 9000 is 9725.
  await designer.doubleClick([9000 + 1450 / 2, WIDTH[1]]);
  await page.getByRole('dialog', { name: '输入尺寸' }).getByText('1450').waitFor();
  await page.keyboard.press('Escape');
  const question = page.getByText('当前没有网络，是否要保存方案到本地？');
  // Nobody has pressed save yet, so the question must not have come up.
  expect(await question.count()).toBe(0);
  await press(page, '保存');
  await press(page, '是'); // although nothing fills the frame
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('顾客姓名').fill('林晓');
  await dialog.getByLabel('顾客手机').fill('13000000155');
  await dialog.getByLabel('工程地址').fill('湖畔路8号');
  await dialog.getByRole('button', { name: '保存', exact: true }).last().click();
  await question.waitFor();
  // Nobody answers the question; the return of the network alone has to close it.
  await page.context().setOffline(false);
  await question.waitFor({ state: 'hidden' });
});

test('the app says that a plan waits, also when the editor was left without a network', async () => {
  const { page } = await openPage('/', { width: 844, height: 390 });
  await signInPhone(page);
  await press(page, '门窗定制');
  const editor = page.frameLocator('iframe');
  // Works inside the iframe, which press can't reach, as that looks in the page around it.
  const choose = (name: string): Promise<void> => editor.getByRole('button', { name, exact: true }).click();
  await choose('新方案');
  await choose('矩形框');
  // An enabled undo button shows that the frame has been drawn and there is something to keep.
  await editor.locator('[aria-disabled=false]', { hasText: '撤销' }).waitFor();
  await page.context().setOffline(true);
  // Here the question comes without a press on save.
  await editor.getByText('当前没有网络，是否要保存方案到本地？').waitFor();
  await choose('确定');
  await editor.getByText('方案已保存到本地！').waitFor();
  await page.goBack();
  const design = page.getByRole('button', { name: '门窗定制' });
  // The count stands on the app's own button, outside the editor, while the network is still away.
  await design.filter({ hasText: '1 个待上传' }).waitFor();
  await takePicture(page, 'offline-app');
  await page.context().setOffline(false);
  await design.click();
  await choose('新方案');
  await choose('文件');
  await editor.getByRole('menuitem', { name: '打开方案' }).click();
  const row = editor.getByRole('row').filter({ hasText: '保存在本地' });
  await row.waitFor();
  await takePicture(page, 'offline-app-plans');
  await row.getByRole('button', { name: '打开方案' }).click();
  await editor.getByText('已打开本地未上传的修改').waitFor();
});
