/*
 * Works two dialogs in a browser: the message after a model is published, and the sketch on which
 * notes are written over the drawing. The sketch reports to `ReferLogics.instance.text`, which
 * each sketch test replaces before it shows the panel. Notes pass through `holdTexts` while the
 * sketch is open and through `addTexts` when it is left, so the calls of these mocks show what was
 * kept and where.
 */
import SaveModelSuccess from '@edit/dialogs/plans/SaveModelSuccess.vue';
import TextSketch from '@edit/dialogs/TextSketch.vue';
import type { Panels } from '@edit/framework/registries/Panels';
import type { Note } from '@edit/framework/registries/panels/TextSketchPanel';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { showPanel } from '@tests/fixtures/showPanel';
import { expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';

test('Escape leaves the preview of a published model, not the dialog below it', async () => {
  const panel = showPanel<Panels['saveModelSuccess']>(SaveModelSuccess);
  panel.createCode('https://shop.example/win/', 'model.glb', '1-2-3-3-4', 'about:blank?u=1');
  await page.getByRole('button', { name: '预览分享' }).click();
  const preview = page.getByRole('dialog', { name: '预览分享' });
  await expect.element(preview).toBeVisible();
  // Two dialogs are open at this point, and one press may close no more than the upper one.
  await userEvent.keyboard('{Escape}');
  await expect.element(preview).not.toBeInTheDocument();
  await expect.element(page.getByText('模型发布成功！')).toBeVisible();
});

test('notes are left where their button is by now, which gets no press, and the one still being typed is kept', async () => {
  // `designText` uses `panel`, which is declared further down. That works because it runs when the
  // sketch is left, long after `panel` is set.
  const text = {
    addTexts: vi.fn(),
    holdTexts: vi.fn(),
    designText: vi.fn((shown: boolean) => panel.setVisible(shown)),
  };
  ReferLogics.instance = { text } as unknown as ReferLogics;
  const panel = showPanel<Panels['textSketch']>(TextSketch);
  let place = new DOMRect(0, 0, 50, 50);
  panel.setVisible(true);
  // The sketch gets a function and not a rectangle, so it can ask for the place of the button at
  // each touch. The test moves that place later.
  panel.initData(() => place);
  const below = document.body.appendChild(document.createElement('button'));
  below.style.cssText = 'position: fixed; left: 300px; top: 0; width: 50px; height: 50px';
  below.onclick = vi.fn();

  await vi.waitUntil(() => document.querySelector('.layer'));
  await commands.touch('.layer', [[200, 300]]);
  await page.getByRole('textbox').fill('客厅');
  place = below.getBoundingClientRect();
  // The point 320, 20 lies in the new place, 300 to 350 across and 0 to 50 down. It therefore
  // leaves the sketch, with the text box still open, and the button below must not be clicked by
  // the same touch.
  await commands.touch('.layer', [[320, 20]]);
  await vi.waitFor(() => expect(text.addTexts).toHaveBeenCalled());
  // Its middle is that of two letters from where it was begun.
  expect(text.addTexts.mock.calls[0]![0]).toMatchObject([{ text: '客厅', x: expect.closeTo(218, -1) as number }]);
  expect(text.designText).toHaveBeenCalledWith(false);
  expect(below.onclick).not.toHaveBeenCalled();
  below.remove();
});

test('Escape gives up the change of a text, and the page is free again; a new note stays', async () => {
  const text = { changeContent: vi.fn(), holdTexts: vi.fn() };
  ReferLogics.instance = { text } as unknown as ReferLogics;
  const panel = showPanel<Panels['textSketch']>(TextSketch);
  panel.setVisible(true);
  panel.edit('客厅', { x: 100, y: 100 });
  await page.getByRole('textbox').fill('卧室');
  await userEvent.keyboard('{Escape}');
  // Giving up is reported by one call with an empty text, and 卧室 isn't passed on.
  expect(text.changeContent.mock.calls).toEqual([['']]);

  panel.setVisible(true);
  const layer = document.querySelector('.layer')!;
  // This opens a new text box only if the cancelled change has left nothing in the way of the
  // layer.
  await userEvent.click(layer, { position: { x: 200, y: 200 } });
  await page.getByRole('textbox').fill('墙角有水管');
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('textbox')).not.toBeInTheDocument();
  await expect.element(page.getByText('墙角有水管')).toBeVisible();
});

test('a note stays at its place when the sketch is fitted anew, has the lines that were seen, and is the last step', async () => {
  const text = { holdTexts: vi.fn(), designText: vi.fn(), addTexts: vi.fn() };
  ReferLogics.instance = { text } as unknown as ReferLogics;
  const panel = showPanel<Panels['textSketch']>(TextSketch);
  const canvas = document.body.appendChild(document.createElement('canvas'));
  // Two offsets and a scale, which the sketch reads to keep its notes in place over the drawing.
  canvas.dataset.view = '0,0,0.1';
  panel.setVisible(true);
  await vi.waitUntil(() => document.querySelector('.layer'));
  // The first text has a hundred characters, enough to be wrapped on the screen. The second is
  // there to be undone.
  for (const [words, y] of [
    ['左扇内开，'.repeat(20), 100],
    ['右', 400],
  ] as const) {
    await commands.touch('.layer', [[20, y]]);
    await page.getByRole('textbox').fill(words);
    // A touch elsewhere ends the note being typed, so that the next one can begin.
    await commands.touch('.layer', [[5, 5]]);
  }
  // Takes back the last note, 右, and leaves the long one. Its wrapped lines must come out as line
  // breaks in the text.
  await userEvent.keyboard('{Control>}z{/Control}');
  const before = text.holdTexts.mock.lastCall![0] as Note[];
  expect(before).toHaveLength(1);
  expect(before[0]!.text.split('\n').length).toBeGreaterThan(1);

  canvas.dataset.view = '50,0,0.2';
  // Nothing tells the sketch of the new view; it has to notice the change by itself, and the wait
  // ends when it reports other places.
  await vi.waitFor(() => expect(text.holdTexts.mock.lastCall![0]).not.toEqual(before));
  panel.finish();
  const { x, y } = before[0]!;
  // The scale has doubled and the offset has grown from 0 to 50, so a note at x 100 must be found
  // at 50 + 100 * 2 = 250. Down the page there is no offset, just the factor 2.
  expect(text.addTexts.mock.lastCall![0]).toMatchObject([{ x: expect.closeTo(50 + x * 2), y: expect.closeTo(y * 2) }]);
});
