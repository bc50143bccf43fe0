/*
 * Plays two stretches of work from the first step to the ordered price, one at a desk and one on a
 * phone. A `Day` runs beside each script: it answers questions whenever they appear, notes them in
 * `asked` and takes numbered pictures. At the end each test compares `asked` with the questions it
 * allows, so a new one fails the test although it was answered. Prices are read from the backend
 * by `sumOf`, not from the page alone.
 */
import { Designer } from '@tests/fixtures/Designer';
import { openPage } from '@tests/fixtures/openPage';
import { signInOwner } from '@tests/fixtures/owner';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { forgetTries } from '@tests/fixtures/site';
import { takePicture } from '@tests/fixtures/takePicture';
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';

forgetTries();

const button = (place: Page | Locator, name: string) => place.getByRole('button', { name, exact: true });

/** Somebody at a screen, who answers whatever asks and goes on. */
class Day {
  /** All that had to be answered or pressed away. */
  readonly asked: string[] = [];
  private stations = 0;

  constructor(
    private readonly screen: string,
    private readonly page: Page,
  ) {
    // Dialogs of the browser itself, such as the one before a page is left. With a listener in
    // place, Playwright leaves them open until they are answered, and the page would hang.
    page.on('dialog', (dialog) => {
      this.asked.push(dialog.type());
      void dialog.accept();
    });
    this.answer().catch(() => {}); // it ends with the page
  }

  /**
   * Goes on beside the test without being awaited. Each round waits for a question, notes its text
   * with white space drawn together, takes a picture and presses a button.
   */
  private async answer(): Promise<void> {
    const question = this.page.locator('[role=alertdialog]:has(button), .van-dialog').last();
    for (;;) {
      // No time limit, as there may be no question for the whole test.
      await question.waitFor({ timeout: 0 });
      // Holds on to this very box. The locator would find the next question as well, and waiting
      // for it to hide could then miss that this one has gone.
      const box = (await question.elementHandle())!;
      this.asked.push((await question.innerText()).replaceAll(/\s+/g, ' '));
      await this.look('asked');
      const addition = button(question, '新建子订单');
      // Where a further order can be added, that is taken; else the last button, whichever it is.
      await ((await addition.count()) ? addition : question.getByRole('button').last()).click();
      await box.waitForElementState('hidden');
    }
  }

  async look(station: string): Promise<void> {
    await this.page.waitForTimeout(400); // panels have come to rest
    await takePicture(this.page, `day-${this.screen}-${++this.stations}-${station}`);
  }
}

/** What an order of the customer comes to. */
async function sumOf(buyer_name: string): Promise<number> {
  // Takes the first order that the list gives for this name and turns its price into a number, so
  // 4940.40 compares as 4940.4.
  const owner = await signInOwner();
  const { list } = (await owner.call('platform orders/list', { buyer_name, order_state: 'all' })).datas;
  return Number(list[0].sell_price);
}

test('at a desk, two neighbours get their windows, and hardly a question comes between', async () => {
  const designer = await Designer.enter();
  const { errors, page } = designer;
  const day = new Day('desk', page);
  const form = page.getByRole('dialog');
  const lines = page.getByRole('complementary', { name: '订单' }).getByRole('listitem');

  /** @param width in mm */
  const draw = async (width?: number): Promise<void> => {
    // A frame with a post at 10000 in its middle: fixed glass on the left, at 9500, and a sash on
    // the right, at 10500. Without a width, it keeps the size it gets from the drawing.
    await designer.choose('框梃', '矩形框');
    await designer.choose('框梃', '竖梃');
    await designer.drag([[10000, 9900], [10000, 10100], [10000, 10400]]); // prettier-ignore
    await designer.choose('框梃', '固定亮');
    await designer.click([9500, 10000]);
    await designer.choose('开扇', '左内开');
    await designer.click([10500, 10000]);
    if (width) await designer.type([10000, 8760], width);
  };
  const check = async (): Promise<void> => {
    await button(page, '数据验证').click();
    await button(page, '验算通过').waitFor();
  };
  // Finds the button only in the state asked for. Clicking it with `true` waits until there is
  // something to save, and `saved` uses `false` to wait until nothing is left.
  const saveButton = (isReady: boolean) =>
    page.getByRole('button', { name: '保存' }).and(page.locator(`[aria-disabled=${!isReady}]`));
  const save = () => saveButton(true).click();
  const saved = async (): Promise<void> => {
    await saveButton(false).waitFor();
    await designer.settle();
  };
  const saveFor = async (name: string): Promise<void> => {
    // Types the first character and takes the customer from the list. The address is then filled
    // in by the form, and both neighbours live at the same one.
    await form.getByLabel('顾客姓名').fill(name[0]!);
    await page.getByRole('option', { name }).click();
    await expect.poll(() => form.getByLabel('工程地址').inputValue()).toBe('东岸路8号');
    await day.look('save');
    await button(form, '保存').last().click();
    await saved();
  };
  const order = async (): Promise<void> => {
    await button(page, '下单').click();
    await day.look('order');
    await button(page, '确定下单').click();
    await page.getByText('下单成功').waitFor();
    await designer.settle();
    await day.look('ordered');
  };
  const openQuote = async (): Promise<void> => {
    await button(page, '料单报价').click();
    await page.getByRole('menuitem', { name: '快速报价' }).click();
  };

  await designer.start();
  await draw();
  await check();
  await save();
  await form.getByLabel('项目名称').fill('客厅窗');
  await saveFor('黄启明');
  await openQuote();
  await button(page, '批量打折').click();
  await page.getByLabel('设置折扣').fill('0.95');
  await button(page, '确定').click();
  // 3782.54 * 0.95 = 3593.413, shown as 3593.41.
  await page.getByText('￥3593.41').first().waitFor(); // of 3782.54
  await button(page, '确认').click();

  // The price follows the new width and the discount stays with the plan: 3441.66 * 0.95 =
  // 3269.577, shown as 3269.58.
  await designer.type([10000, 8760], 1800);
  await check();
  await openQuote();
  await day.look('quote');
  await page.getByText('￥3269.58').first().waitFor(); // of 3441.66
  await button(page, '确认').click();
  await save();
  await saved();
  await order();
  await button(lines, '编辑').click();
  await form.getByLabel('数量').fill('2');
  await day.look('line');
  await button(page, '确认').click();
  await save();
  await saved();
  // Two pieces at the discounted price: 2 * 3269.58 = 6539.16.
  expect(await sumOf('黄启明')).toBe(6539.16);

  // The neighbour wants one like it, and another one, but has no discount.
  await button(page, '文件').click();
  await page.getByRole('menuitem', { name: '复制方案' }).click();
  await saveFor('罗文博');
  await order();
  await button(page, '清空').click();
  await draw(1500);
  await check();
  await save();
  await saved();
  // The second window joins the order that is open instead of starting another one, so the sum
  // below covers both.
  await expect.poll(() => lines.count()).toBe(2);
  expect(await sumOf('罗文博')).toBe(6372); // 3441.66 and 2930.34

  // Left unsaved on purpose. The reload then brings the browser's question, which `Day` accepts,
  // and the change must be restored afterwards.
  await designer.type([9750, 8760], 1600);
  await page.reload();
  await page.getByText('已恢复未保存的修改').waitFor();
  await day.look('reloaded');
  // Two in all, in this order: that saving overwrites the plan, and the browser's before the
  // reload.
  expect(day.asked).toEqual([expect.stringContaining('保存将覆盖方案'), 'beforeunload']);
  expect(errors).toEqual([]);
});

test('on the phone, an intention is corrected and two plans are ordered without a question', async () => {
  const { errors, page } = await openPage('/', { width: 390, height: 844, touch: true });
  const day = new Day('phone', page);
  await signInPhone(page);
  await button(page, '门店订单').click();
  await button(page, '新增意向单').click();
  await button(page, '选择顾客').click();
  await page.getByPlaceholder('顾客姓名或顾客手机').fill('郑嘉怡');
  await button(page, '搜索').last().click();
  await page.getByRole('button', { name: '郑嘉怡' }).click();
  await day.look('intention');
  await button(page, '确定').click();
  await page.getByText('意向单创建成功').waitFor();
  await button(page.locator('article').first(), '编辑').click();
  await page.getByLabel('工程名称').last().fill('郑宅');
  await page.getByLabel('订单备注').last().fill('周末上门');
  await day.look('correction');
  await button(page, '确定').click();
  await page.getByText('修改成功').waitFor();
  await button(page, '返回').first().click();

  await button(page, '草稿箱').click();
  for (const [plan, customer, price] of [
    ['楼梯间半圆窗', '吴志远', 1553.74],
    ['阳台四扇推拉窗', '陈建明', 4940.4],
  ] as const) {
    await page.getByText(plan).click();
    await page.getByRole('checkbox', { name: '下单' }).click();
    await day.look('plan');
    await button(page, '一键下单').click();
    await page.getByLabel('订单类型').click();
    await button(page, '确认').click();
    await day.look('order');
    await button(page, '确定').click();
    // The details have to be gone before the next round looks for its plan in the list.
    await page.getByText('方案详情').waitFor({ state: 'hidden' });
    // Asked again until the price is right, as the order may reach the backend after the page has
    // moved on.
    await expect.poll(() => sumOf(customer)).toBe(price);
  }
  // On the phone, nothing at all may have been asked.
  expect([day.asked, errors]).toEqual([[], []]);
});
