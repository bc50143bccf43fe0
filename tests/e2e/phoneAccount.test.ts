/*
 * Covers what people do with their own account on the phone: reset a forgotten password, rename
 * the account, sign out, and apply with a new store. The first test is one long chain in which
 * each step needs the one before, as the password set at the start is used for the sign-in and
 * again for the change of name. Codes that would go to a mobile phone are fetched from an address
 * of the test server.
 */
import { forgetTries, siteAddress } from '@tests/fixtures/site';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openPage } from '@tests/fixtures/openPage';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { takePicture } from '@tests/fixtures/takePicture';

forgetTries();

const PHONE = '13000000014';
const UPRIGHT = { width: 390, height: 844 };
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * The countdown shows that a code has been requested, so the server is asked for it after that.
 * Asked earlier, it might not have one yet.
 */
async function fillCode(page: Page, mobile: string): Promise<void> {
  await button(page, '获取验证码').click();
  await page.getByText('秒重新获取').waitFor();
  const reply = await fetch(`${siteAddress()}/__test/codes?mobile=${mobile}`);
  await page.getByPlaceholder('验证码').fill(((await reply.json()) as { code: string }).code);
}

test('a clerk who has forgotten the password comes in again, puts the account in order and leaves', async () => {
  const { page, errors } = await openPage('/', UPRIGHT);
  await page.getByRole('tab', { name: '店员登录' }).click();
  await button(page, '重置密码').click();
  await page.getByRole('radio', { name: '手机号' }).click();
  await page.getByPlaceholder('手机号').fill(PHONE);
  // The code must belong to the number just typed into the form, hence the same constant for both.
  await fillCode(page, PHONE);
  await takePicture(page, 'phone-reset');
  await button(page, '验证手机号').click();
  await page.getByPlaceholder('新密码').fill('better2027');
  await page.getByPlaceholder('确认密码').fill('better2027');
  await button(page, '确认重置').click();
  await page.getByText('密码重置成功').waitFor();

  // The reset went by phone number alone; that trainee gets in with the new password shows that it
  // reached the right account.
  await signInPhone(page, 'trainee', { password: 'better2027' });
  await button(page, '确定').click();
  await button(page, '个人中心').click();

  await button(page, '修改').click();
  await page.getByLabel('用户账号').fill('zhao');
  await page.getByLabel('用户密码').fill('better2027');
  await button(page, '确定').click();
  await page.getByText('zhao', { exact: true }).waitFor();
  await takePicture(page, 'phone-account');

  await button(page, '学习中心').click();
  await page.getByText('新建方案').click();
  // Above 0 means that the browser has at least read the video's metadata. While there is no video
  // element the value is undefined, which fails the comparison, and the poll tries again.
  await expect.poll(() => page.evaluate(() => document.querySelector('video')?.readyState)).toBeGreaterThan(0);
  await button(page, '关闭').click();
  await button(page, '我的').click();
  await button(page, '退出登录').click();
  await button(page, '确认').click();
  await button(page, '登 录').waitFor();
  // Signing out has to remove the key from storage, not just change the screen.
  expect(await page.evaluate(() => localStorage.getItem('phone.key'))).toBeNull();
  expect(errors).toEqual([]);
}, 60_000);

test('a new store asks to join', async () => {
  const { page } = await openPage('/', { width: 844, height: 390 });
  const name = page.getByPlaceholder('用户名', { exact: true });
  // Done twice because the form and the way back must work again after the form was closed once.
  for (let times = 0; times < 2; times++) {
    await button(page, '注册申请').click();
    await name.waitFor();
    await page.goBack(); // closes the form, not the app
    await name.waitFor({ state: 'hidden' });
  }
  await button(page, '注册申请').click();
  // The keys are the placeholders of the fields, so the loop below finds each field by its key.
  const fields = { 用户名: 'newshop', 真实姓名: '新店主', 手机号: '13700000007', 门店名称: '新店' };
  for (const [name, text] of Object.entries(fields)) await page.getByPlaceholder(name, { exact: true }).fill(text);
  // Confirms the region that the picker offers at first, without choosing another.
  await page.getByPlaceholder('所属地区').click();
  await button(page, '确认').click();
  // Needs the exact match, as the first placeholder is also the end of the second.
  for (const name of ['密码', '确认密码']) await page.getByPlaceholder(name, { exact: true }).fill('secret#1');
  await takePicture(page, 'phone-register');
  await button(page, '确定').click();
  await page.getByText('申请已提交').waitFor();
  // The same button now answers with the state of the application instead of leading to a second
  // one.
  await button(page, '注册申请').click();
  await page.getByText('账号正在审核中,请您耐心等待').waitFor();
});
