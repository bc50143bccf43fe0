import { Designer } from '@tests/fixtures/Designer';
import { signInOwner } from '@tests/fixtures/owner';
import { GUARD } from '@tests/fixtures/pointer';
import { control, forgetTries } from '@tests/fixtures/site';
import { takePicture } from '@tests/fixtures/takePicture';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';

forgetTries();

interface Line {
  readonly goods_num: number | string;
  readonly goods_sn: string;
  readonly remark: string;
}
interface Order {
  readonly order_id: string;
  readonly buyer_name: string;
  readonly buyer_phone: string;
  readonly extend_order_common: { readonly order_message: string };
  readonly extend_order_goods: readonly Line[];
}

const fail = (match: string, action: string): Promise<Response> =>
  control('faults', { match: `platform orders/${match}`, action, text: '订单已锁定', times: 1 });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** The customer's order as the back end has it. */
async function orderOf(name: string): Promise<Order> {
  const owner = await signInOwner();
  const { datas } = await owner.call('platform orders/list', { buyer_name: name, order_state: 'all' });
  const orders = datas.list as Order[];
  expect(orders.length).toBe(1);
  return (await owner.call('platform orders/getone', { id: orders[0]!.order_id })).datas as Order;
}
const linesOf = async (name: string): Promise<unknown[]> =>
  (await orderOf(name)).extend_order_goods.map(({ goods_num, remark }) => [Number(goods_num), remark]);

test('two windows are ordered for a new customer, changed, joined by a third, and found again', async () => {
  const designer = await Designer.open('5001');
  const { errors, page } = designer;
  const dialog = page.getByRole('dialog');
  const answer = (name: string): Promise<void> =>
    button(page, name).and(page.getByRole('alertdialog').getByRole('button')).click();
  const rows = page.getByRole('complementary', { name: '订单' }).getByRole('listitem');
  await designer.choose('框梃', '矩形框');
  await button(page, '右方').click();
  await designer.settle();
  await button(page, '数据验证').click();
  await button(page, '验算通过').waitFor();

  await button(page, '下单').click();
  await answer('是'); // each window a line of its own
  await dialog.getByLabel('顾客姓名').fill('林晓');
  await dialog.getByLabel('顾客手机').fill('13000000155');
  await dialog.getByLabel('订单备注').fill('二楼先装');
  await dialog.getByRole('button', { name: '保存' }).click();
  await page.getByText('保存成功！').waitFor();
  await fail('addo', 'code400');
  await button(page, '确定下单').click();
  await dialog.getByText('订单已锁定').waitFor();
  await page.waitForTimeout(GUARD);
  await fail('addo', 'empty');
  await button(page, '确定下单').click();
  await dialog.getByText('订单可能已经生成').waitFor();
  await takePicture(page, 'order-unsure');
  await page.waitForTimeout(GUARD);
  await button(page, '确定下单').click();
  await page.getByText('多框方案已拆分下单成功！').waitFor();
  await expect.poll(() => rows.count()).toBe(2);
  await designer.settle();
  expect(await orderOf('林晓')).toMatchObject({
    buyer_phone: '13000000155',
    extend_order_common: { order_message: '二楼先装' },
  });

  await rows.nth(1).getByRole('button').first().click();
  await answer('确定');
  await button(page, '编辑').and(rows.nth(1).getByRole('button')).click();
  await dialog.getByLabel('数量').fill('4');
  await dialog.getByLabel('子订单备注').fill('左边先装');
  await takePicture(page, 'order-edit');
  await button(page, '确认').click();
  await fail('updategoods', 'code400');
  const save = page.getByRole('button', { name: '保存' }).and(page.locator('[aria-disabled=false]'));
  await save.click();
  await answer('是'); // the second window is still empty
  await page.getByText('但订单没有更新').waitFor();
  await answer('确定');
  expect(await rows.nth(1).innerText(), 'what was typed stays').toContain('X4/');
  await page.waitForTimeout(GUARD);
  await save.click();
  await page.getByText('方案保存成功！').waitFor();
  expect(await linesOf('林晓')).toEqual([
    [1, ''],
    [4, '左边先装'],
  ]);
  expect(await rows.nth(1).innerText()).toContain('X4/');

  // Another plan joins them.
  const other = await Designer.open('5003');
  const { page: next } = other;
  const nextRows = next.getByRole('complementary', { name: '订单' }).getByRole('listitem');
  await button(next, '文件').click();
  await next.getByRole('menuitem', { name: '绑定订单' }).click();
  const order = next.getByRole('rowgroup').filter({ hasText: '林晓' });
  await fail('addgoods', 'code400');
  await order.getByRole('button', { name: '绑定此订单' }).click();
  await next.getByText('订单已锁定').waitFor();
  await takePicture(next, 'order-bind');
  await next.waitForTimeout(GUARD);
  await order.getByRole('button', { name: '绑定此订单' }).click();
  await next.getByText('订单绑定成功！').waitFor();
  await expect.poll(() => nextRows.count()).toBe(3);
  await nextRows.first().getByRole('button', { name: '删除' }).click();
  await next.getByRole('alertdialog').getByRole('button', { name: '确定' }).click();
  await next.getByText('子订单删除成功！').waitFor();
  await expect.poll(() => nextRows.count()).toBe(2);
  expect((await linesOf('林晓')).length).toBe(2);

  // A remark changes nothing of the window, its price or its check.
  const checked = next.getByTitle('方案没有需要验算的修改');
  await checked.waitFor();
  await nextRows.last().getByRole('button', { name: '编辑' }).click();
  await next.getByRole('dialog').getByLabel('子订单备注').fill('从阳台吊装');
  await button(next, '确认').click();
  await next.getByRole('dialog').waitFor({ state: 'detached' });
  await next.getByRole('button', { name: '保存' }).and(next.locator('[aria-disabled=false]')).waitFor();
  expect(await checked.isVisible()).toBe(true);
  await next.getByRole('button', { name: '保存' }).click();
  await next.getByText('方案保存成功！').waitFor();
  expect((await linesOf('林晓')).at(-1)).toEqual([1, '从阳台吊装']);

  // Found by the customer's name, a plan of it is opened again.
  await button(next, '文件').click();
  await next.getByRole('menuitem', { name: '打开订单' }).click();
  await next.getByRole('dialog', { name: '订单管理' }).getByLabel('顾客姓名').click();
  await next.getByRole('dialog', { name: '选择顾客' }).getByRole('row', { name: '林晓' }).dblclick();
  await next.waitForTimeout(GUARD);
  await button(next, '搜索').click();
  await expect.poll(() => next.getByRole('rowgroup').count()).toBe(1);
  await takePicture(next, 'order-found');
  await next.getByRole('button', { name: '打开', exact: true }).first().click();
  await nextRows.first().getByRole('button', { name: '编辑' }).waitFor();
  expect([...errors, ...other.errors].filter((error) => !/orders|ERR_EMPTY_RESPONSE|mapi/.test(error))).toEqual([]);
}, 180_000);
