import { Designer } from '@tests/fixtures/Designer';
import { takePicture } from '@tests/fixtures/takePicture';
import { expect, test } from 'vitest';

/** Those of a door with lights above and beside it: what stands there, and what is typed. */
const SIZES = [
  ['1400', '1500'],
  ['2400', '2300'],
  ['383.33', '390'],
  ['1910', '1920'],
  ['964.29', '910'],
  ['590', '580'],
  ['1050', '900'],
] as const;

test('the sizes of a door are typed one after the other, by keyboard alone', async () => {
  const designer = await Designer.open('5006');
  const { page } = designer;
  await page.getByRole('button', { name: '文件' }).click();
  await page.getByRole('menuitem', { name: '设置' }).click();
  await page.getByText('标尺启用连续输入').click();
  await page.keyboard.press('Escape');
  await designer.settle();

  await designer.doubleClick([9700, 8920]);
  const size = page.getByRole('dialog', { name: '输入尺寸' }).getByRole('status');
  for (const [before, after] of SIZES) {
    await expect.poll(() => size.innerText()).toBe(before);
    await page.keyboard.type(after);
    await page.keyboard.press('Enter');
  }
  await page.getByRole('dialog', { name: '输入尺寸' }).waitFor({ state: 'hidden' }); // no size is left
  await takePicture(page, 'sizes-typed');
  expect(await designer.undoAll()).toBe(SIZES.length);
  expect(designer.errors).toEqual([]);
});

test('the tap that opens the keypad over a size presses nothing on it', async () => {
  const designer = await Designer.open('', { width: 844, height: 390, touch: true });
  const size = designer.page.getByRole('dialog', { name: '输入尺寸' }).getByRole('status');
  await designer.start();
  await designer.choose('框梃', '矩形框');
  await designer.type([10000, 8920], 1800);
  await designer.doubleClick([9900, 8920]);
  await expect.poll(() => size.innerText()).toBe('1800');
  expect(designer.errors).toEqual([]);
});
