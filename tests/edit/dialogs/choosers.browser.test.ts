import ResourceColors from '@edit/dialogs/materials/ResourceColors.vue';
import ResourceFills from '@edit/dialogs/materials/ResourceFills.vue';
import ResourceMetals from '@edit/dialogs/materials/ResourceMetals.vue';
import { PartCode } from '@edit/document/codes/PartCode';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { Panels } from '@edit/framework/registries/Panels';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { showPanel } from '@tests/fixtures/showPanel';
import { beforeEach, expect, test } from 'vitest';
import { commands, page } from 'vitest/browser';
import { openDesign, partOf } from '../quotation/demoWindow';

let session: ReturnType<typeof openDesign>;
beforeEach(() => {
  session = openDesign();
});

const button = (name: string | RegExp) => page.getByRole('button', { name });
const undo = (): void => session.presenter.undo();

test('a colour for all frames, undone again', async () => {
  const frame = partOf<PartFrameData>(PartCode.FRAME);
  const before = frame.colors.a;
  const panel = showPanel<Panels['resColors']>(ResourceColors);
  panel.setVisible(true);
  panel.setData(frame);
  await expect.element(button('确定')).toBeVisible();
  await commands.takePicture('body', 'chooser-colours');
  const other = frame.bom!.materialsA!.find((colour) => colour !== before)!;
  await button(new RegExp(other.label)).first().click();
  await button('确定').click();
  await expect.poll(() => frame.colors.a).toBe(other);
  undo();
  expect(frame.colors.a).toBe(before);
});

test('the panes and processing of a glass', async () => {
  const glass = partOf<PartGlassData>(PartCode.GLASS);
  const panel = showPanel<Panels['resFills']>(ResourceFills);
  ReferViews.instance.setPanel('resFills', panel);
  session.logics.glass.displayView(true, glass, 1);
  await expect.element(page.getByRole('tab', { name: '第一层' })).toHaveAttribute('aria-selected', 'true');
  await commands.takePicture('body', 'chooser-glass');
  await page.getByRole('tab', { name: '玻璃工艺' }).click();
  await commands.takePicture('body', 'chooser-technics');
});

test('the hardware of a leaf', async () => {
  const panel = showPanel<Panels['resMetals']>(ResourceMetals);
  panel.setVisible(true);
  panel.setData(partOf<PartLeafData>(PartCode.LEAF, 1));
  await expect.element(button('确定')).toBeVisible();
  await commands.takePicture('body', 'chooser-metals');
});
