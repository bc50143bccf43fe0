import { expect, test } from 'vitest';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { Designer } from '@tests/fixtures/Designer';
import { lastPlan, type StoredPlan } from '@tests/fixtures/owner';
import { openSession } from '@tests/fixtures/session';
import { forgetTries } from '@tests/fixtures/site';
import { takePicture } from '@tests/fixtures/takePicture';

forgetTries();

/** The plan that was saved last, as the store has it, and what an editor reads from it. */
async function readLast(): Promise<{ readonly stored: StoredPlan; readonly plan: ProjectData }> {
  const stored = await lastPlan();
  const { config } = openSession();
  loadDemoCatalog();
  return { stored, plan: (config.project.data = new ProjectData(stored.jsondata)) };
}

/** Has it checked, and saves it under a name for a customer that the shop knows. */
async function sell({ page }: Designer, name: string, customer: string): Promise<void> {
  await page.getByRole('button', { name: '数据验证' }).click();
  await page.getByRole('button', { name: /验算通过|限制警告/ }).waitFor();
  await page.getByRole('button', { name: '保存' }).click();
  const dialog = page.getByRole('dialog', { name: '保存方案' });
  await dialog.getByLabel('项目名称').fill(name);
  await dialog.getByRole('button', { name: '查询' }).click();
  await page.getByText(customer, { exact: true }).last().click();
  await page.getByRole('dialog', { name: '选择顾客' }).getByRole('button', { name: '确定' }).click();
  await dialog.getByRole('button', { name: '保存' }).last().click();
  await page.getByText('保存成功').waitFor();
}

/** Customers of the demo store. */
const HUANG = { customername: '黄启明', customertel: '13000000110', project_address: '东岸路8号' };
const LUO = { customername: '罗文博', customertel: '13000000111', project_address: '东岸路8号' };
const FENG = { customername: '冯晓彤', customertel: '13000000112', project_address: '滨湖路12号' };

const sizes = (plan: ProjectData): number[][] =>
  plan.frames.map(({ width, height }) => [width, height].map((size) => Math.round(size)));

test('a window of the library, made wider', async () => {
  const designer = await Designer.enter();
  const { errors, page } = designer;
  await page.getByRole('tab', { name: '窗型' }).click();
  await page.getByRole('listitem').filter({ hasText: '客厅两分格窗' }).getByRole('button', { name: '使用' }).click();
  await page.getByRole('button', { name: '保存' }).and(page.locator('[aria-disabled=false]')).waitFor();
  await designer.settle();
  await designer.choose('开扇', '左内开'); // a tool that waits doesn't keep sizes from being typed
  await designer.type([9750, 8760], 1800);
  await sell(designer, '客厅窗', LUO.customername);
  await takePicture(page, 'sale-window');
  const { plan, stored } = await readLast();
  expect(stored).toMatchObject({ planname: '客厅窗', price: 2222.06, ...LUO });
  expect(sizes(plan)).toEqual([[1800, 1200]]);
  expect(errors).toEqual([]);
});

test('a bay window with posts and casing', async () => {
  const designer = await Designer.enter();
  const { errors, page } = designer;
  await designer.start();
  const join = async (list: string, name: string): Promise<void> => {
    await designer.choose(list, name);
    await page.getByRole('button', { name: '右方' }).click();
    await designer.settle();
  };
  for (const [i, middle] of [10000, 11620, 12740].entries()) {
    if (i) await join('转角', '135°转角');
    if (i) await join('框梃', '矩形框');
    else await designer.choose('框梃', '矩形框');
    await designer.choose('框梃', '固定亮');
    await designer.click([middle, 10400]);
  }
  await page.getByRole('button', { name: '包套' }).click();
  await page.getByText('双包占中', { exact: true }).click();
  await page.getByLabel('墙厚').fill('240');
  await page.getByRole('button', { name: '确认' }).click();
  await sell(designer, '三面飘窗', HUANG.customername);
  await takePicture(page, 'sale-bay');
  const { plan, stored } = await readLast();
  // Frames and posts for 7730.38; boards for 90 and plates for 48 a metre around 4240 x 2000.
  expect(stored).toMatchObject({ planname: '三面飘窗', price: 9452.62, ...HUANG });
  expect(sizes(plan)).toEqual([[2000, 2000], [1000, 2000], [1000, 2000]]); // prettier-ignore
  expect(plan.modules.filter(({ code }) => code === 'corner').map((post) => (post as PartCornerData).angle)).toEqual([135, 135]); // prettier-ignore
  expect(errors).toEqual([]);
});

test('an arched door with side lights, by finger', async () => {
  const designer = await Designer.enter({ width: 1024, height: 768, touch: true });
  const { errors, page } = designer;
  await designer.start('平开门');
  await designer.choose('框梃', '拱形框');
  await designer.choose('框梃', '竖梃');
  await designer.drag([[9500, 9900], [9500, 10100], [9500, 10400]]); // prettier-ignore
  await designer.drag([[10500, 9900], [10500, 10100], [10500, 10400]]); // prettier-ignore
  await designer.choose('框梃', '横梃');
  await designer.drag([[9800, 9150], [10000, 9150], [10200, 9150]]); // prettier-ignore
  await designer.choose('框梃', '固定亮');
  for (const [x, y] of [[9250, 10000], [10750, 10000], [10000, 9060]] as const) await designer.click([x, y]); // prettier-ignore
  await designer.choose('开扇', '左内开');
  await designer.click([10000, 10100]);
  await sell(designer, '入户门', FENG.customername);
  await takePicture(page, 'sale-door');
  const { plan, stored } = await readLast();
  expect(stored).toMatchObject({ planname: '入户门', ...FENG });
  expect(sizes(plan)).toEqual([[2000, 2250]]);
  expect(errors).toEqual([]);
});
