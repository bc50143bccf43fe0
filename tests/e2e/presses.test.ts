import { Designer } from '@tests/fixtures/Designer';
import { openPage } from '@tests/fixtures/openPage';
import { signInOwner } from '@tests/fixtures/owner';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { control, forgetTries } from '@tests/fixtures/site';
import { expect, test } from 'vitest';

forgetTries();

/**
 * The work is done, and the connection closes before its answer. Chromium then sends the same request again by itself,
 * and the page never knows.
 */
async function dropAnswer(match: string): Promise<() => Promise<unknown[]>> {
  await control('requests', {}, 'DELETE');
  await control('faults', { match: `platform ${match}`, action: 'drop', after: true, times: 1 });
  return async () => {
    const seen = await (await control(`requests?match=${match}`, {}, 'GET')).json();
    return (seen as { fields: Record<string, unknown> }[]).map(({ fields }) => fields.request_id);
  };
}

async function ordersOf(buyer_name: string): Promise<number> {
  const { datas } = await (await signInOwner()).call('platform orders/list', { buyer_name, order_state: 'all' });
  return datas.list.length as number;
}

test('one press makes one order and one plan, although the browser sends it twice', async () => {
  const { errors, page } = await Designer.open('5001');
  const dialog = page.getByRole('dialog');
  await page.getByRole('button', { name: '下单', exact: true }).click();
  await dialog.getByLabel('顾客姓名').fill('林晓');
  await dialog.getByLabel('顾客手机').fill('13000000155');
  const sent = await dropAnswer('orders/addo');
  await page.getByRole('button', { name: '确定下单' }).click();
  await page.getByText('下单成功！').waitFor();
  const ids = await sent();
  expect([ids.length, new Set(ids).size, typeof ids[0]]).toEqual([2, 1, 'string']);
  expect([await ordersOf('林晓'), errors]).toEqual([1, []]);
});

test('one press makes one intention on the phone', async () => {
  const { page } = await openPage('/', { width: 390, height: 844 });
  await signInPhone(page, 'demo');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await button('门店订单').click();
  await button('新增意向单').click();
  await button('选择顾客').click();
  await page.getByPlaceholder('顾客姓名或顾客手机').fill('13000000105');
  await button('搜索').last().click();
  await page.getByRole('button', { name: '郑嘉怡' }).click();
  const before = await ordersOf('郑嘉怡');
  const sent = await dropAnswer('orders/createPreOrder');
  await button('确定').click();
  await page.getByText('意向单创建成功').waitFor();
  const ids = await sent();
  expect([ids.length, new Set(ids).size]).toEqual([2, 1]);
  expect(await ordersOf('郑嘉怡')).toBe(before + 1);
});
