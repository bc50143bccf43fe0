import { openEditor, signInOwner } from '@tests/fixtures/owner';
import { GUARD } from '@tests/fixtures/pointer';
import { takePicture } from '@tests/fixtures/takePicture';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

// A window of 700 x 1000 mm: 740 a m², glass for 50.21, 320 for the sash and 161 for its hardware.
test('a plan is checked, priced and saved, and costs the same when it is opened again', async () => {
  const owner = await signInOwner();
  const { datas } = await owner.call('platform userplan/list');
  const { id } = (datas.list as { id: string; planname: string }[]).find(
    ({ planname }) => planname === '卫生间上悬窗',
  )!;
  const { page, errors } = await openEditor(`&plan_id=${id}#/home`);
  await page.locator('canvas').waitFor();
  const price = async (): Promise<string> => {
    await button(page, '料单报价').click();
    await page.getByRole('menuitem', { name: '快速报价' }).click();
    await page.getByText('总结算金额').waitFor();
    return page.locator('dl').innerText();
  };

  await button(page, '数据验证').click();
  await button(page, '验算通过').waitFor();
  expect(await price()).toContain('总结算金额：￥1049.21');
  await takePicture(page, 'price');

  await button(page, '批量打折').click();
  await page.getByLabel('设置折扣').fill('0.95');
  await button(page, '确定').click();
  await button(page, '+新增').click();
  await page.getByLabel('项目名称').fill('上门安装');
  await page.getByLabel('原金额').fill('180');
  await button(page, '确定').click();
  const changed = await page.locator('dl').innerText();
  expect(changed).toContain('总结算金额：￥1176.75'); // 5 % off, and the line of one's own without
  await button(page, '确认').click();
  expect(await price()).toBe(changed);
  await page.waitForTimeout(GUARD);
  await button(page, '确认').click();

  await button(page, '保存').click();
  await page.getByText('保存成功').waitFor();
  await page.reload();
  await button(page, '验算通过').waitFor();
  expect(await price()).toBe(changed);
  expect(errors).toEqual([]);
});
