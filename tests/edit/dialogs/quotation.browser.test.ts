import { expect, onTestFinished, test } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { h } from 'vue';
import BudgetPanel from '@edit/dialogs/quotation/BudgetPanel.vue';
import DiscountPanel from '@edit/dialogs/quotation/DiscountPanel.vue';
import PriceItemPanelERP from '@edit/dialogs/quotation/PriceItemPanelERP.vue';
import PricePanel from '@edit/dialogs/quotation/PricePanel.vue';
import type { Panels } from '@edit/framework/registries/Panels';
import { ProjectExportPriceCommand } from '@edit/quotation/price/ProjectExportPriceCommand';
import { fileOf } from '@edit/workflow/kept/keptFile';
import { showPage, showPanel } from '@tests/fixtures/showPanel';
import { addFormulas } from '../quotation/addFormulas';
import { openDesign } from '../quotation/demoWindow';

const button = (name: string) => page.getByRole('button', { name, exact: true });
const field = (name: string) => page.getByRole('textbox', { name });

/** Type, amount and discount of the last line. */
const lastRow = (): string[] =>
  [...document.querySelectorAll('tbody tr:last-child td')].map((cell) => cell.textContent!.trim());
const total = (): string => document.querySelector('dl strong')!.textContent!;

test('the price sheet: a line of one’s own, discounts, rounding', async () => {
  const { plan, views, alerts, prompts } = openDesign();
  addFormulas(plan);
  new ProjectExportPriceCommand(plan).execute();
  plan.count = 3;
  const panels = { price: PricePanel, priceItemERP: PriceItemPanelERP, discount: DiscountPanel } as const;
  const put = (name: keyof typeof panels) => (view: unknown) =>
    view && views.setPanel(name, view as Panels[typeof name]);
  showPage(() => Object.entries(panels).map(([name, panel]) => h(panel, { ref: put(name as 'price') as never })));
  views.price!.setVisible(true);
  await expect.element(page.getByText('￥5752.20').first()).toBeVisible();

  await button('+新增').click();
  await field('项目名称').fill(' 上门安装 ');
  await field('单 价').fill('60.5元');
  await field('面积/数量').fill('2');
  await userEvent.keyboard('{Tab}');
  await expect.element(field('原金额')).toHaveValue('121');
  await commands.takePicture('body', 'dialog-price-line');
  await field('单 价').fill('60.');
  await button('确定').click();
  expect(alerts.at(-1)).toMatchObject({ msg: '请输入有效的单价！' });
  await field('单 价').fill('60.5');
  await new Promise((resolve) => setTimeout(resolve, 650)); // buttons wait for impatient fingers
  await button('确定').click();
  expect(lastRow()).toEqual(['√', 'K1', '上门安装', '加价部分', '60.5', '2', '121.00', '打折：1', '121.00', '编辑']);
  expect(total()).toBe('￥6115.20');

  await button('打折：1').last().click();
  await field('设置折扣').fill('0.9折');
  await commands.takePicture('body', 'dialog-discount');
  await button('确定').click();
  expect(lastRow().slice(6, 9)).toEqual(['121.00', '打折：0.9', '108.90']);

  await button('批量打折').click();
  await field('设置折扣').fill('95');
  await button('确定').click();
  expect(prompts.at(-1)).toBe('请输入一个大于0，且小于等于1的有效折扣数字！');
  await field('设置折扣').fill('0.95');
  await new Promise((resolve) => setTimeout(resolve, 650));
  await button('确定').click();
  expect([plan.price!.amount, total()]).toEqual([1936.48, '￥5809.44']);
  await commands.takePicture('body', 'dialog-price');

  await userEvent.click(document.querySelector('.rule')!);
  await page.getByRole('option', { name: '抹零' }).click();
  expect(plan.price!.amount).toBe(1933);

  await userEvent.click(document.querySelector('tbody tr:last-child .el-checkbox')!);
  await button('-删除').click();
  expect(plan.price!.itemsInView).toHaveLength(5);
  await button('确认').click();
  await expect.element(page.getByText('一键报价')).not.toBeInTheDocument();

  const press = (name: string) => () => button(name).click();
  const ways = { 取消: press('取消'), 关闭: press('关闭'), Escape: () => userEvent.keyboard('{Escape}') };
  for (const [way, leave] of Object.entries(ways)) {
    alerts.length = 0;
    plan.needSave = false;
    views.price!.setVisible(true);
    await new Promise((resolve) => setTimeout(resolve, 650));
    await button('批量打折').click();
    await field('设置折扣').fill('0.8');
    await button('确定').click();
    expect(plan.price!.amount).toBeLessThan(1819);
    expect(fileOf(plan), 'a page that goes now').toMatchObject({ priceSheets: { price: { amount: 1819 } } });
    await leave();
    expect(alerts).toEqual([]);
    await expect.element(page.getByText('一键报价')).not.toBeInTheDocument();
    expect([plan.price!.amount, plan.needSave], `as it was agreed: ${way}`).toEqual([1819, false]);
  }
  new ProjectExportPriceCommand(plan).execute();
  const { amount } = plan.price!;
  views.price!.setVisible(true);
  expect(plan.price!.amount, 'the shop’s own prices, as the user was told').toBe(amount);
});

test.each([
  [844, 390],
  [1024, 768],
  [1920, 1080],
])('a screen of %i × %i shows every column of the material lists', async (width, height) => {
  onTestFinished(() => page.viewport(1280, 800));
  await page.viewport(width, height);
  showPanel<Panels['budget']>(BudgetPanel).setVisible(true);
  await expect.element(page.getByRole('columnheader', { name: '最终面积' })).toBeVisible();
  const isCut = ({ clientWidth, scrollWidth }: Element): boolean => scrollWidth > clientWidth;
  expect([...document.querySelectorAll('th, .content')].filter(isCut)).toEqual([]);
});
