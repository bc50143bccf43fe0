import { ProjectData } from '@edit/document/plan/ProjectData';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { Designer } from '@tests/fixtures/Designer';
import { lastPlan } from '@tests/fixtures/owner';
import { openSession } from '@tests/fixtures/session';
import { takePicture } from '@tests/fixtures/takePicture';
import { describe, expect, test } from 'vitest';
import { bars, calculate, glasses, WINDOW } from '../edit/calculation/layout/calculated';

describe.each([
  ['mouse', undefined],
  ['finger', { width: 1180, height: 820, touch: true }],
] as const)('drawn with a %s', (pointer, size) => {
  test('a window with a mullion, a fixed light and a sash', async () => {
    const designer = await Designer.open('', size);
    const { errors, page } = designer;
    await designer.start();
    await designer.choose('框梃', '矩形框');
    await designer.type([10000, 8920], 1500);
    await designer.type([8920, 10000], 1200);
    await designer.choose('框梃', '竖梃');
    await designer.drag([[9700, 9500], [9710, 9700]]); // prettier-ignore
    await designer.choose('框梃', '固定亮');
    await designer.click([9300, 9600]);
    await designer.choose('开扇', '右内开');
    await designer.click([10100, 9600]);
    await designer.click([11000, 10700]);
    await designer.type([9350, 8920], 600);
    await takePicture(page, `drawn-${pointer}`);

    await page.getByRole('button', { name: '数据验证' }).click();
    await page.getByRole('button', { name: '验算通过' }).waitFor();
    await page.getByRole('button', { name: '保存' }).click();
    await page.getByLabel('顾客姓名').fill('演示客户');
    await page.getByLabel('顾客手机').fill('13000000101');
    await page.getByLabel('工程地址').fill('滨湖路12号');
    await page.getByRole('dialog').getByRole('button', { name: '保存' }).last().click();
    await page.getByText('保存成功').waitFor();
    const { jsondata, price } = await lastPlan();
    const { config } = openSession();
    loadDemoCatalog();
    const plan = (config.project.data = new ProjectData(jsondata));
    calculate(plan);
    const cut = bars(plan).filter((bar) => !bar.includes('WS_')); // without the wall that stands for the opening
    expect({ price, bars: cut, glasses: glasses(plan) }).toEqual({ price: 1917.4, ...WINDOW });

    expect(await designer.undoAll()).toBe(7);
    expect(errors).toEqual([]);
  });

  test('frames of any shape, corner posts and sliders', async () => {
    const designer = await Designer.open('', size);
    const { errors, page } = designer;
    await designer.start();
    await designer.choose('框梃', '自由框');
    await page.getByRole('button', { name: '确定' }).click();
    await designer.settle();
    await designer.drag([[9000, 10500], [9000, 9500]]); // prettier-ignore
    for (const place of [
      [9500, 9200],
      [10000, 9200],
      [10500, 9500],
      [10500, 10500],
      [9000, 10500],
    ] as const)
      // prettier-ignore
      await designer.click(place);
    await designer.settle();
    await takePicture(page, `drawn-free-${pointer}`);
    expect(await designer.undoAll()).toBe(1);
    await designer.choose('框梃', '拱形框');
    await takePicture(page, `drawn-arch-${pointer}`);
    expect(await designer.undoAll()).toBe(1);
    await designer.choose('框梃', '矩形框');
    await designer.choose('转角', '90°转角');
    await page.getByRole('button', { name: '右方' }).click();
    await designer.choose('框梃', '矩形框');
    await page.getByRole('button', { name: '右方' }).click();
    await designer.settle();
    await takePicture(page, `drawn-corner-${pointer}`);
    expect(await designer.undoAll()).toBe(3);
    expect(errors).toEqual([]);
  });

  test('a slider', async () => {
    const designer = await Designer.open('', size);
    await designer.start('LT120', '推拉窗');
    await designer.choose('框梃', '矩形框');
    await designer.choose('开扇', '四扇推拉带纱');
    await designer.drag([[10000, 10000], [10000, 10300]]); // prettier-ignore
    expect(await designer.undoAll()).toBe(1); // that has moved the view, and filled nothing
    await designer.choose('框梃', '矩形框');
    await designer.choose('开扇', '四扇推拉带纱');
    await designer.click([10000, 10000]);
    await takePicture(designer.page, `drawn-slider-${pointer}`);
    expect(await designer.undoAll()).toBe(2);
    expect(designer.errors).toEqual([]);
  });
});
