import { beforeEach, expect, test } from 'vitest';
import { commands, page } from 'vitest/browser';
import { PartCode } from '@edit/codes/PartCode';
import ResourceColors from '@edit/dialogs/materials/ResourceColors.vue';
import ResourceFills from '@edit/dialogs/materials/ResourceFills.vue';
import ResourceMetals from '@edit/dialogs/materials/ResourceMetals.vue';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { Panels } from '@edit/framework/registries/Panels';
import { showPanel } from '@tests/fixtures/showPanel';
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

test('the pane that was asked for', async () => {
  const panel = showPanel<Panels['resFills']>(ResourceFills);
  session.views.setPanel('resFills', panel);
  session.logics.glass.displayView(true, partOf<PartGlassData>(PartCode.GLASS), 2);
  await expect.element(page.getByRole('tab', { name: '第二层' })).toHaveAttribute('aria-selected', 'true');
  await commands.takePicture('body', 'chooser-glass');
  await page.getByRole('tab', { name: '玻璃工艺' }).click();
  await expect.element(page.getByPlaceholder('请输入关键字')).toBeVisible();
});

test('hardware of one piece only', async () => {
  const leaf = partOf<PartLeafData>(PartCode.LEAF, 1);
  const metals = session.plan.partsOf(PartCode.METAL_FAN);
  const names = (): (string | undefined)[] => metals.map(({ profile }) => profile?.label);
  const before = names();
  const panel = showPanel<Panels['resMetals']>(ResourceMetals);
  session.views.setPanel('resMetals', panel);
  session.logics.metal.displayView(true, leaf);
  await button(/^无/).first().click();
  await commands.takePicture('body', 'chooser-hardware');
  await page.getByText('应用到同侧的所有位置').click();
  await expect.poll(() => session.logics.metal.useAll).toBe(false); // nor does a typed height count for all
  await button('确定').click();
  expect(names()).toEqual(['无', ...before.slice(1)]);
  undo();
  expect(names()).toEqual(before);
});

test('hardware for all is what was picked, whichever piece it was picked for', async () => {
  const sash = (name: string) => [750, name] as const;
  const opening = { axis: 'x', parts: [sash('左内开'), sash('右内开')] } as const;
  session = openDesign({ product: '1101', frames: [{ width: 1500, height: 1200, opening }] });
  const metals = session.plan.partsOf(PartCode.METAL_FAN);
  const names = (): (string | undefined)[] => metals.map(({ profile }) => profile?.label);
  const [handle] = metals;
  handle!.profile = handle!.temMetal!.options.find(({ label }) => label === '无')!;
  const before = names();
  const panel = showPanel<Panels['resMetals']>(ResourceMetals);
  session.views.setPanel('resMetals', panel);
  session.logics.metal.displayView(true, partOf<PartLeafData>(PartCode.LEAF, 1));
  await button(/五金包/).click();
  await button('确定').click();
  expect(names()).toEqual(before); // the other leaf keeps its own handle
  await expect.poll(() => session.plan.needSave).toBe(true);
});
