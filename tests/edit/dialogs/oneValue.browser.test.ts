/*
 * Checks three small dialogs that ask for numbers: the angle of a corner, a drawn side and the
 * count of mullions. Each test puts an object with one mocked method in `ReferLogics.instance`,
 * shows the panel, types and confirms. The calls of that method tell whether a value went on or
 * was held back.
 */
import { expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import FrameFreeChange from '@edit/dialogs/drawing/FrameFreeChange.vue';
import PropCorner from '@edit/dialogs/PropCorner.vue';
import StickEquipartitionPanel from '@edit/dialogs/StickEquipartitionPanel.vue';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { Panels } from '@edit/framework/registries/Panels';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { showPanel } from '@tests/fixtures/showPanel';

const button = (name: string) => page.getByRole('button', { name, exact: true });

test('a corner post takes the typed angle, but no text', async () => {
  const changeCornerAngle = vi.fn();
  ReferLogics.instance = { corner: { changeCornerAngle } } as unknown as ReferLogics;
  const corner = { angle: 90 } as PartCornerData;
  const panel = showPanel<Panels['propCorner']>(PropCorner);
  panel.openView({ corner });
  const field = page.getByRole('textbox', { name: '转角角度' });
  await expect.element(field).toHaveValue('90');
  await commands.takePicture('body', 'dialog-corner');

  await field.fill('abc');
  await button('确定').click();
  await expect.element(page.getByText('请输入正确的数字').first()).toBeVisible();
  expect(changeCornerAngle).not.toHaveBeenCalled();

  await field.fill('135');
  await new Promise((resolve) => setTimeout(resolve, 750)); // buttons wait for impatient fingers
  // Enter in the field confirms like the button 确定. The call must carry the number 135; the text
  // '135' would fail the comparison.
  await userEvent.keyboard('{Enter}');
  expect(changeCornerAngle.mock.calls).toEqual([[corner, 135]]);
  await expect.element(field).not.toBeInTheDocument();

  panel.openView({ corner });
  // `Number('')` is 0, so an empty field needs a check of its own or it would pass as an angle.
  // The count below is still that of the first confirmation.
  await field.fill('');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText('请输入正确的数字').first()).toBeVisible();
  expect(changeCornerAngle).toHaveBeenCalledOnce();
});

test('a drawn side keeps what it is while a field holds no number', async () => {
  const changeDrawLines = vi.fn();
  ReferLogics.instance = { frameFree: { changeDrawLines } } as unknown as ReferLogics;
  const panel = showPanel<Panels['frameFreeChange']>(FrameFreeChange);
  panel.setData({ length: 900, angle: 90 });
  panel.setVisible(true);
  const angle = page.getByRole('textbox', { name: '角度' });
  // The second character is the letter o. `parseFloat` would read 9 from this, so the whole text
  // has to be a number. The valid length isn't sent on its own either.
  await angle.fill('9o');
  await button('确定').click();
  await expect.element(page.getByText('请输入正确的数字').first()).toBeVisible();
  await expect.element(angle).toBeVisible();
  expect(changeDrawLines).not.toHaveBeenCalled();
});

test('an opening is divided into one part more than it gets mullions', async () => {
  const addEquipartitionSubmit = vi.fn();
  ReferLogics.instance = { stick: { addEquipartitionSubmit } } as unknown as ReferLogics;
  const panel = showPanel<Panels['stickEquipartition']>(StickEquipartitionPanel);
  panel.setVisible(true);
  // Goes from 2 mullions to 3, and 3 mullions make 4 parts.
  await button('增加').click();
  await expect.element(page.getByText('分割数：4')).toBeVisible();
  await commands.takePicture('body', 'dialog-equipartition');
  const field = page.getByRole('textbox');
  // Typed values are brought into the range 1 to 50 and to whole numbers when the field is left.
  // The last row leaves 3 in the field, which is what 确定 submits below.
  for (const [typed, shown] of [
    ['0', '1'],
    ['51', '50'],
    ['3.4', '3'],
  ] as const) {
    await field.fill(typed);
    await userEvent.keyboard('{Tab}');
    await expect.element(field).toHaveValue(shown);
  }
  await button('确定').click();
  expect(addEquipartitionSubmit.mock.calls).toEqual([[3]]);
  // Brings back the 2 that the panel starts with, whatever was submitted before.
  panel.resetView();
  await expect.element(field).toHaveValue('2');
});
