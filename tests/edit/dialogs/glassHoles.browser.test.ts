/*
 * Shows the panel for holes in a browser, over a glass of an open demo design, and works it by
 * buttons and typing. What is typed counts once the field is left with Tab, and is then compared
 * with `holeInfo` of the glass.
 */
import { expect, test } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { PartCode } from '@edit/codes/PartCode';
import GlassHolePanel from '@edit/dialogs/GlassHolePanel.vue';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { GlassHoleAddCommand } from '@edit/edits/fills/GlassHoleAddCommand';
import type { Panels } from '@edit/framework/registries/Panels';
import { run } from '@tests/fixtures/edits';
import { showPanel } from '@tests/fixtures/showPanel';
import { openDesign, partOf } from '../quotation/demoWindow';

const button = (name: string) => page.getByRole('button', { name, exact: true });

test('holes are added, typed and deleted', async () => {
  const { logics, prompts, views } = openDesign();
  const glass = partOf<PartGlassData>(PartCode.GLASS);
  // The first hole is made by a command before the panel is shown, so the panel can be opened with
  // that hole as the current one.
  const { hole } = run(new GlassHoleAddCommand(glass, { type: 0 }));
  views.setPanel('glassHole', showPanel<Panels['glassHole']>(GlassHolePanel));
  logics.glassHole.curHoleView = { data: hole, choose() {} };
  logics.glassHole.displayView(true, glass);
  // Looked up anew at each use: it means the row of the first hole now, and that of the second
  // once 添加 has added it.
  const fields = page.getByRole('row').last().getByRole('textbox');
  await expect.element(fields.first()).toHaveValue('120');
  await button('添加').click();
  await expect.poll(() => glass.holeInfo.length).toBe(2);
  await commands.takePicture('body', 'dialog-glass-holes');

  // 2000 would put the hole outside the glass, which raises the prompt.
  await fields.first().fill('2000');
  await userEvent.keyboard('{Tab}');
  expect(prompts).toEqual(['移动到界外']);
  await fields.first().fill('300');
  // A radius of 0 is refused and the old 50 stays, while 20.5 below shows that fractions are
  // taken.
  await fields.last().fill('0');
  await userEvent.keyboard('{Tab}');
  const sizes = (): number[] => [glass.holeInfo[1]!.left, glass.holeInfo[1]!.r];
  expect(sizes()).toEqual([300, 50]);
  await fields.last().fill('20.5');
  await userEvent.keyboard('{Tab}');
  expect(sizes()).toEqual([300, 20.5]);

  // Opened from a hole, its row is the one that is deleted.
  await button('删除').click();
  await expect.poll(() => glass.holeInfo.includes(hole)).toBe(false);
  await page.getByRole('tab', { name: '方形' }).click();
  await new Promise((resolve) => setTimeout(resolve, 650)); // buttons wait for impatient fingers
  await button('添加').click();
  await expect.poll(() => glass.holeInfo.at(-1)!.type).toBe(1);
  await commands.takePicture('body', 'dialog-glass-holes-square');
});
