import type { Page } from 'playwright';
import { forgetTries } from '@tests/fixtures/site';
import { expect, test } from 'vitest';
import { openPage } from '@tests/fixtures/openPage';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { takePicture } from '@tests/fixtures/takePicture';

forgetTries();

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const fill = (page: Page, name: string, text: string) => page.locator(`.sheet [name=${name}]`).fill(text);

test('a customer is added, found, changed and deleted; a plan is renamed and opened', async () => {
  const { page, errors } = await openPage('/', { width: 390, height: 844 });
  await signInPhone(page);

  await button(page, '顾客管理').click();
  await button(page, '新增').click();
  await fill(page, 'true_name', '何新居');
  await fill(page, 'mob_phone', '1381111222');
  await fill(page, 'project_address', '新街1号');
  await button(page, '确定').click();
  await page.getByText('手机号码错误').waitFor();
  await fill(page, 'mob_phone', '13811112222');
  await button(page, '确定').click();
  await page.getByText('何新居-13811112222').waitFor();
  await takePicture(page, 'phone-customers');
  await button(page, '编辑').first().click();
  await fill(page, 'project_address', '新街2号');
  await button(page, '确定').click();
  await page.getByText('新街2号').waitFor();
  await button(page, '删除').first().click();
  await button(page, '确认').click();
  await page.getByText('删除成功').waitFor();
  await page.getByText('何新居-13811112222').waitFor({ state: 'detached' });
  await button(page, '返回').first().click();

  await button(page, '草稿箱').click();
  await page.getByText('书房三面飘窗').waitFor();
  await button(page, '搜索').click();
  await page.getByLabel('工程名称').fill('书房');
  await page.getByLabel('工程名称').press('Enter');
  await expect.poll(() => page.locator('article').count()).toBe(1);
  await button(page, '编辑').click();
  await page.getByLabel('工程名称').filter({ visible: true }).fill('书房飘窗');
  await button(page, '确定').click();
  await page.getByText('书房飘窗').waitFor();
  await takePicture(page, 'phone-plans');
  await page.getByText('书房飘窗').click();
  await button(page, '设计').first().waitFor();
  expect(errors).toEqual([]);
}, 60_000);
