import { expect, test } from 'vitest';
import { openPage } from '@tests/fixtures/openPage';
import { takePicture } from '@tests/fixtures/takePicture';

test('what the app keeps in its database is there after a restart, and its keys are masked', async () => {
  const { page, errors } = await openPage('/#/pages/sql/sql', { width: 390, height: 844 });
  const press = async (name: string, answer: string): Promise<void> => {
    await page.getByRole('button', { name }).click();
    await page.getByText(answer).waitFor();
  };
  await press('连接数据库', '连接数据库成功');
  await press('创建表', '创建表成功');
  await page.getByRole('button', { name: '插入数据' }).click();
  await page.getByRole('dialog').locator('textarea').first().fill("it's?key=abcd1234");
  await press('确 定', '插入表成功');
  await page.reload();
  await press('连接数据库', '连接数据库成功');
  await press('展示数据', '查询表成功');
  await page.getByText("it's?key=****1234").waitFor();
  await takePicture(page, 'phone-sql');
  expect(errors).toEqual([]);
});

test('four taps on the version tell support what runs here', async () => {
  const { page } = await openPage('/', { width: 390, height: 844 });
  await page.getByText('v1.0.75').click({ clickCount: 4 });
  await page.getByRole('switch', { name: 'alpha' }).click();
  await page.getByText('当前已经切换为alpha, 重新运行后生效').waitFor();
  await page.getByRole('button', { name: '确认' }).click();
  await page.reload();
  await page.getByText('v1.0.75(alpha)').waitFor();
});
