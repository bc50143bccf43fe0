import { Designer } from '@tests/fixtures/Designer';
import { openPage } from '@tests/fixtures/openPage';
import { EDITOR, lastPlan, signInOwner } from '@tests/fixtures/owner';
import { GUARD } from '@tests/fixtures/pointer';
import { control, forgetTries, siteAddress } from '@tests/fixtures/site';
import { takePicture } from '@tests/fixtures/takePicture';
import type { Frame, Page } from 'playwright';
import { expect, test } from 'vitest';

forgetTries();

const button = (page: Page | Frame, name: string) => page.getByRole('button', { name, exact: true });

test('a window from the library is saved for a new customer, found, copied and deleted', async () => {
  const { errors, page } = await Designer.open();
  const dialog = page.getByRole('dialog');
  const rows = page.getByRole('row').filter({ has: page.getByRole('cell') });
  await page.getByRole('treeitem', { name: '平开窗' }).click();
  await page.getByRole('tab', { name: '窗型' }).click();
  await page.getByRole('listitem').filter({ hasText: '客厅两分格窗' }).getByRole('button', { name: '使用' }).click();
  await page.getByRole('button', { name: '保存' }).and(page.locator('[aria-disabled=false]')).click();

  const save = async (): Promise<void> => {
    await dialog.getByRole('button', { name: '保存', exact: true }).last().click();
    await page.waitForTimeout(GUARD);
  };
  await dialog.getByLabel('项目名称').fill('林宅客厅');
  await save();
  await dialog.getByText('顾客姓名不能为空！').waitFor();
  await dialog.getByLabel('顾客姓名').fill('林晓');
  await dialog.getByLabel('顾客手机').fill('1300000015');
  await save();
  await dialog.getByText('顾客手机格式不正确！').waitFor();
  await takePicture(page, 'save-checks');
  await dialog.getByLabel('顾客手机').fill('13000000155');
  await dialog.getByLabel('工程地址').fill('湖畔路8号');

  // What the server refuses stays open and can be saved again.
  await control('faults', {
    match: 'platform userplan/create',
    action: 'code400',
    text: '磁盘已满',
    times: 1,
  });
  await save();
  await page.getByText('磁盘已满').waitFor();
  await page.getByRole('button', { name: '保存' }).and(page.locator('[aria-disabled=false]')).click();
  await dialog.waitFor();
  expect(await dialog.getByLabel('工程地址').inputValue()).toBe('湖畔路8号');
  await save();
  await page.getByText('方案保存成功！').waitFor();
  const { plan_img, topview_img, ...plan } = await lastPlan({ planname: '林宅客厅' });
  expect(plan).toMatchObject({ customername: '林晓', customertel: '13000000155', project_address: '湖畔路8号' });
  for (const picture of [plan_img, topview_img])
    expect((await (await fetch(String(picture))).arrayBuffer()).byteLength).toBeGreaterThan(2000);

  // For a customer who is known: a name, a choice, a press.
  const openMenu = async (entry: string): Promise<void> => {
    await button(page, '文件').click();
    await page.getByRole('menuitem', { name: entry }).click();
    await dialog.waitFor();
  };
  await openMenu('复制方案');
  await dialog.getByLabel('顾客姓名').fill('何');
  await page.getByRole('option', { name: '何婉清' }).click();
  await expect.poll(() => dialog.getByLabel('顾客手机').inputValue()).toBe('13000000103');
  await save();
  await page.getByText('方案保存成功！').waitFor();
  await page.waitForFunction(() => !document.querySelector('.page-loading'));

  await openMenu('打开方案');
  await dialog.getByLabel('方案名称').fill('林宅');
  await button(page, '搜索').click();
  await expect.poll(() => rows.count()).toBe(2);
  await takePicture(page, 'my-plans');
  await rows.filter({ hasText: '何婉清' }).getByRole('button', { name: '删除方案' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: '删除' }).click();
  await page.getByText('方案删除成功！').waitFor();
  await dialog.getByLabel('方案名称').fill('林宅');
  await page.waitForTimeout(GUARD);
  await button(page, '搜索').click();
  await expect.poll(() => rows.count()).toBe(1);
  await rows.getByRole('button', { name: '打开方案' }).click();
  await button(page, '验算通过').waitFor();

  // The keys for a save work wherever the cursor is.
  await page.waitForFunction(() => !document.querySelector('.page-loading'));
  await button(page, '展开订单').click();
  await page.getByText('下单选项').click();
  await page.getByRole('textbox', { name: '备注' }).fill('先装左边');
  await page.keyboard.press('Control+s');
  await page.getByText('方案保存成功！').waitFor();
  const { order_file } = await lastPlan({ planname: '林宅客厅' });
  const answers = (await (await fetch(String(order_file))).json()) as readonly { label: string; value: string }[];
  expect(answers.find(({ label }) => label === '备注')?.value).toBe('先装左边');
  expect(errors).toEqual([]);
});

test('without a connection a plan is kept on the phone, and saved when it is handed back', async () => {
  const owner = await signInOwner();
  const { page } = await openPage(EDITOR);
  // The test is the phone: it shows the editor, and tells it about the connection.
  await page.addInitScript(() => {
    const connection = Object.assign(new EventTarget(), { effectiveType: '4g' });
    Object.defineProperty(navigator, 'connection', { value: connection });
  });
  await page.reload();
  await page.evaluate(
    ([key, url]) => {
      for (const name of ['key', 'phone.key']) localStorage.setItem(name, key!);
      document.body.innerHTML = `<iframe src="${url}" style="position:fixed;inset:0;width:100%;height:100%;border:0">`;
    },
    [owner.key, `${EDITOR}?app=1&store_id=125&plan_id=5001#/home`],
  );
  await page.locator('iframe').waitFor();
  const editor = page.frames()[1]!;
  await button(editor, '验算通过').waitFor();
  await editor.waitForFunction(() => !document.querySelector('.page-loading'));
  await button(editor, '展开订单').click();
  await editor.getByText('下单选项').click();
  await editor.getByLabel('安装位置').fill('主卧');
  await editor.getByLabel('安装位置').press('Tab');

  await control('faults', { match: '*', action: 'drop' });
  await editor.evaluate(() => {
    const { connection } = navigator as unknown as { connection: EventTarget & { effectiveType: string } };
    connection.effectiveType = '2g';
    connection.dispatchEvent(new Event('change'));
  });
  await editor.getByText('当前没有网络，是否要保存方案到本地？').waitFor();
  await button(editor, '确定').click();
  await editor.getByText('方案已保存到本地！').waitFor();
  await control('faults', {}, 'DELETE');

  await page.evaluate(async () => {
    const settled = (request: IDBRequest): Promise<any> =>
      new Promise((resolve) => (request.onsuccess = () => resolve(request.result)));
    const database = (await settled(indexedDB.open('plans'))) as IDBDatabase;
    const [{ file }] = await settled(database.transaction('kept').objectStore('kept').getAll());
    localStorage.setItem('local_plan', JSON.stringify({ ...file, record: null }));
  });
  await page.goto(`${siteAddress()}${EDITOR}?store_id=125#/home`);
  await page.getByRole('button', { name: '保存' }).and(page.locator('[aria-disabled=false]')).click();
  const dialog = page.getByRole('dialog');
  expect(await dialog.getByLabel('顾客姓名').inputValue()).toBe('周雅琴');
  await dialog.getByLabel('项目名称').fill('手机带回的方案');
  await dialog.getByLabel('工程地址').fill('滨湖路10号');
  await dialog.getByRole('button', { name: '保存', exact: true }).last().click();
  await page.getByText('方案保存成功！').waitFor();
  expect(await lastPlan({ planname: '手机带回的方案' })).toMatchObject({
    plan_l: 1500,
    plan_h: 1500,
    customername: '周雅琴',
  });
});
