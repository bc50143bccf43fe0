import SaveModelSuccess from '@edit/dialogs/plans/SaveModelSuccess.vue';
import TextSketch from '@edit/dialogs/TextSketch.vue';
import type { Panels } from '@edit/framework/registries/Panels';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { showPanel } from '@tests/fixtures/showPanel';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';

test('Escape leaves the preview of a published model, not the dialog below it', async () => {
  const panel = showPanel<Panels['saveModelSuccess']>(SaveModelSuccess);
  panel.createCode('https://shop.example/win/', 'model.glb', '1-2-3-3-4', 'about:blank?u=1');
  await page.getByRole('button', { name: '预览分享' }).click();
  const preview = page.getByRole('dialog', { name: '预览分享' });
  await expect.element(preview).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(preview).not.toBeInTheDocument();
  await expect.element(page.getByText('模型发布成功！')).toBeVisible();
});

test('notes are left where their button is by now, and the one still being typed is kept', async () => {
  const text = { addTexts: vi.fn(), designText: vi.fn() };
  ReferLogics.instance = { text } as unknown as ReferLogics;
  const panel = showPanel<Panels['textSketch']>(TextSketch);
  let button = new DOMRect(0, 0, 50, 50);
  panel.setVisible(true);
  panel.initData(() => button);
  const layer = await vi.waitUntil(() => document.querySelector('.layer'));
  const press = (clientX: number, clientY: number) =>
    layer.dispatchEvent(new PointerEvent('pointerdown', { clientX, clientY }));

  press(200, 300);
  await page.getByRole('textbox').fill('客厅');
  button = new DOMRect(300, 0, 50, 50);
  press(320, 20);
  await vi.waitFor(() => expect(text.addTexts).toHaveBeenCalled());
  expect(text.addTexts.mock.calls[0]![0]).toMatchObject([{ text: '客厅' }]);
  expect(text.designText).toHaveBeenCalledWith(false);
});
