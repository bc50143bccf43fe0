/*
 * Exercises the view from above through `ReferLogics.instance.planform` in a browser: its pictures
 * against stored screenshots, when a picture is handed out at all, the editing of texts and the
 * showing of a single frame. Every test starts the editor and a project anew and then works on the
 * singletons these set up. `screenshot(true)` both draws the view and returns its picture, so some
 * tests call it just to redraw.
 */
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import type { Figure } from '@edit/planview/Figure';
import { PlanformText } from '@edit/planview/PlanformText';
import { ProjectCreateCommand } from '@edit/workflow/ProjectCreateCommand';
import { designPlan } from '@tests/fixtures/designPlan';
import { startEditor } from '@tests/fixtures/startEditor';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { type Design, MODELS, PLANS } from '../../../backend/demo/definitions/plans';

const demo = (id: string): Design => [...MODELS, ...PLANS].find((plan) => plan.id === id)!.design;
const frame = (width: number, opening: string) => ({ width, height: 1500, opening });

/** What the demo store's plans don't show. */
const BAY: Design = {
  product: '1101',
  post: '135°转角',
  frames: [frame(700, '左外开'), frame(1500, '左内开带纱'), frame(700, '右内开')],
};

test.each<[string, Design, number]>([
  ['corner', demo('64'), 0],
  ['bay', demo('5009'), 0],
  ['bay-135', BAY, 0],
  ['sliding', demo('5002'), 0],
  ['sliding-bent', demo('5002'), 1],
])('%s, as seen from above', async (name, design, angle) => {
  startEditor();
  DWPresenter.instance.execute(new ProjectCreateCommand({ number: 'CV1' }));
  designPlan(design);
  const { mainFrame } = DWConfig.instance.project.data!;
  // The angle is in radians: with 1 the radius equals the width. Zero would make the radius
  // infinite, so straight frames skip this.
  if (angle) mainFrame!.arcInfo = ArcMathUtil.calcArc3(mainFrame!.width, mainFrame!.width / angle);
  const image = new Image();
  image.src = ReferLogics.instance.planform.screenshot(true)!;
  image.alt = name;
  image.style.maxHeight = '96vh'; // what is beyond the window isn't seen
  // The image has to be decoded before it is compared, or the screenshot could catch an empty
  // page.
  await image.decode();
  document.body.replaceChildren(image);
  // Up to 0.8 % of the pixels may differ, which allows for small differences in rendering.
  await expect.element(page.getByAltText(name)).toMatchScreenshot(`above-${name}`, {
    comparatorOptions: { allowedMismatchedPixelRatio: 0.008 },
  });
});

test('only who looks at the view, or insists, gets its picture', () => {
  startEditor();
  DWPresenter.instance.execute(new ProjectCreateCommand({ number: 'CV1' }));
  const { planform } = ReferLogics.instance;
  const isPicture = expect.stringMatching(/^data:image\/png;base64,/);
  // Asks without force first, then with it, so each expected pair reads in that order.
  const pictures = () => [false, true].map((force) => planform.screenshot(force));
  expect(pictures()).toEqual([null, isPicture]); // a saved picture of what was there before has to go
  designPlan(demo('64'));
  expect(pictures()).toEqual([null, isPicture]);
  planform.drawImage = true;
  expect(pictures()).toEqual([isPicture, isPicture]);
  // A picture that was added takes precedence over the drawn one, forced or not.
  planform.addImage('data:image/png;base64,own');
  expect(pictures()).toEqual(Array(2).fill('data:image/png;base64,own'));
});

test('texts are written anew only in a view that is edited', () => {
  startEditor();
  DWPresenter.instance.execute(new ProjectCreateCommand({ number: 'CV1' }));
  designPlan({ product: '1101', frames: [frame(900, '左内开')] });
  const { planform } = ReferLogics.instance;
  const plan = DWConfig.instance.project.data!;
  const { content, labelRoomIn, texts } = planform.game;
  // Looked up at each call, because a redraw may put other figures in place of the texts.
  const handle = () => texts.children.find((text) => text instanceof PlanformText)!;
  // A text is addressed by a point, so its own origin is converted to the coordinates of the view.
  const write = (text: Figure, words: string): boolean => planform.editText(text.locate({ x: 0, y: 0 }), words);
  const draw = () => planform.screenshot(true);
  draw();
  expect(write(handle(), '黑色执手')).toBe(false);

  planform.resizeView(1000, 400, 'edit');
  const { bottom, left, right, top } = content.bounds!;
  // Two opposite corners are enough to show that the content fits: within the 1000 across, and
  // with 29 to spare above and below, as 400 - 29 = 371.
  const corners = [[left, top] as const, [right, bottom] as const].map(([x, y]) => content.locate({ x, y }));
  expect(corners.every(({ x, y }) => x >= 0 && x <= 1000 && y >= 29 && y <= 371)).toBe(true);

  plan.needSave = false;
  // The array is evaluated from left to right, so `needSave` is read after both writes. The spaces
  // around the first text are there to be trimmed.
  expect([write(handle(), ' 黑色执手 '), write(labelRoomIn, '客厅'), plan.needSave]).toEqual([true, true, true]);
  draw();
  const [metal] = plan.metalTexts.toArray();
  expect([metal!.label, plan.planformInText, plan.planformTextModifyed]).toEqual(['黑色执手', '客厅', true]);
  write(handle(), '');
  draw();
  // An emptied name is stored as the string 'null', not as null, and its text is hidden.
  expect([metal!.label, handle().visible]).toEqual(['null', false]);
});

test('one frame alone, until the view is drawn anew', () => {
  startEditor();
  DWPresenter.instance.execute(new ProjectCreateCommand({ number: 'CV1' }));
  designPlan(demo('64'));
  const { planform } = ReferLogics.instance;
  const shown = (): number => {
    planform.screenshot(true);
    return planform.game.container.children.filter(({ visible }) => visible).length;
  };
  // Given all the frames, this leaves one part visible. Taking a picture doesn't undo that;
  // `update()` does.
  planform.partDisable(DWConfig.instance.project.data!.frames);
  expect(shown()).toBe(1);
  planform.update();
  expect(shown()).toBe(3); // two frames and the post between them
});
