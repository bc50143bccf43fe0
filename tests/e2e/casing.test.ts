/*
 * Gives a window a casing, changes measures on its drawing and checks that they are still there
 * when the drawing is opened again. The helpers find buttons by their exact name, in the whole
 * page or in one dialog, because dialogs lie above each other here. A measure's button has its
 * present value in its name, so waiting for such a name also checks the value.
 */
import { Designer } from '@tests/fixtures/Designer';
import { takePicture } from '@tests/fixtures/takePicture';
import { expect, test } from 'vitest';

test('a casing is chosen, and a depth typed on its drawing', async () => {
  const { errors, page } = await Designer.open('5001');
  const dialog = (name: string) => page.getByRole('dialog', { name });
  const press = (name: string, box = page.locator('body')) => box.getByRole('button', { name, exact: true }).click();
  const openDrawing = async (): Promise<void> => {
    await press('示意图');
    await page.getByRole('tab', { name: '包套图' }).click();
  };
  await press('包套');
  await press('双包占中', dialog('包套设置'));
  await dialog('包套设置').getByLabel('墙厚').fill('240');
  await press('确认', dialog('包套设置'));
  await press('保存');
  await page.getByRole('button', { name: '验算通过' }).waitFor();
  await openDrawing();

  await dialog('示意图').getByRole('button', { name: '修改70' }).click();
  for (const key of ['-', '5', '确定']) await press(key, dialog('输入尺寸'));
  // What board and frame leave of the wall, on each side.
  await dialog('示意图').getByRole('button', { name: '修改65' }).first().click();
  // Once 50 is entered, the button is called 修改50, which the next line waits for.
  for (const key of ['5', '0', '确定']) await press(key, dialog('输入尺寸'));
  await dialog('示意图').getByRole('button', { name: '修改50' }).first().waitFor();
  await press('关闭', dialog('示意图'));
  // Answers the question that closing brings after a change. The second closing below has none, as
  // the value was confirmed unchanged.
  await press('是');
  await openDrawing();
  await dialog('示意图').getByRole('button', { name: '修改100' }).click();
  await press('确定', dialog('输入尺寸')); // as it is: there is nothing to save
  await press('关闭', dialog('示意图'));
  await openDrawing();
  await dialog('示意图').getByRole('button', { name: '修改100' }).waitFor();
  await takePicture(page, 'casing-drawing');
  expect(errors).toEqual([]);
});
