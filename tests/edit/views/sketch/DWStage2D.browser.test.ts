/*
 * Checks the canvas as a user meets it: the demo plans against stored pictures, and the place of
 * the sketch while the window changes its size. Both tests open a canvas and draw a plan before
 * they look at it.
 */
import { openCanvas } from '@tests/fixtures/canvas';
import { designPlan } from '@tests/fixtures/designPlan';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { PLANS } from '../../../../backend/demo/definitions/plans';

test.each(PLANS.map(({ id, name, design }) => [name, id, design] as const))(
  'the drawing of a plan: %s',
  async (_name, id, design) => {
    const { logics, settle } = await openCanvas();
    designPlan(design);
    // A selection would be drawn into the picture, so it is cleared before the view is fitted and
    // has settled.
    logics.select.disselect();
    logics.sketch.fitView();
    await settle();
    const canvas = page.elementLocator(document.querySelector('canvas')!);
    await expect.element(canvas).toMatchScreenshot(`plan-${id}`, {
      comparatorOptions: { allowedMismatchedPixelRatio: 0.01 },
      timeout: 9_000, // drawing without a graphics card takes its time
    });
  },
  30_000,
);

test('the sketch stays where it is while the keyboard of a tablet comes and goes, and follows the window else', async () => {
  // Registered first, so that the window gets its size back even if an expectation fails.
  onTestFinished(() => page.viewport(1280, 800));
  vi.spyOn(navigator, 'maxTouchPoints', 'get').mockReturnValue(5);
  const { stage } = await openCanvas();
  designPlan(PLANS[0]!.design);
  const place = async (width: number, height: number): Promise<unknown> => {
    await page.viewport(width, height);
    // Waits for a frame, so that the stage can follow the new size before it is measured.
    await new Promise(requestAnimationFrame);
    const { height: high, scaler } = stage;
    return [high, scaler.content!.toGlobal({ x: 9000, y: 9000 })];
  };
  const before = await place(1024, 768);
  // While a text field has the focus, a loss of height counts as the keyboard; once the field is
  // gone, the same 400 has to move the sketch.
  const field = document.body.appendChild(document.createElement('textarea'));
  field.focus();
  expect(await place(1024, 400)).toEqual(before);
  expect(await place(1024, 768)).toEqual(before);
  field.remove();
  expect(await place(1024, 400)).not.toEqual(before);
});
