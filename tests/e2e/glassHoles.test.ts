/*
 * Adds a round hole to a glass, finds it again with a double click on the drawing and deletes it.
 * Positions are given in the coordinates of the drawing, and the dialog must be gone before the
 * drawing is clicked again.
 */
import { Designer } from '@tests/fixtures/Designer';
import { takePicture } from '@tests/fixtures/takePicture';
import { expect, test } from 'vitest';

test('a hole is drilled from the menu of a glass, and opened again by a double click', async () => {
  const designer = await Designer.open('5001');
  const { errors, page } = designer;
  const holes = page.getByRole('dialog', { name: '玻璃打孔设置' });
  await designer.click([10200, 10200]);
  await page.getByRole('menuitem', { name: '玻璃打孔' }).click();
  await holes.getByRole('tab', { name: '圆形' }).click();
  await holes.getByRole('button', { name: '添加' }).click();
  await holes.getByRole('textbox').first().waitFor();
  await holes.getByRole('button', { name: '关闭' }).click();
  await holes.waitFor({ state: 'hidden' });

  // A fifth of the glass from the frame's upper left, which lies at 9000, 9000.
  await designer.doubleClick([9780, 9660]);
  await holes.getByRole('row', { selected: true }).waitFor();
  await takePicture(page, 'glass-hole');
  await holes.getByRole('button', { name: '删除' }).click();
  await holes.getByRole('textbox').first().waitFor({ state: 'detached' });
  await holes.getByRole('button', { name: '关闭' }).click();
  // Adding and deleting are one step each; opening and closing the dialog must not add any.
  expect(await designer.undoAll()).toBe(2);
  expect(errors).toEqual([]);
});
