/*
 * Checks that objects outside the window are culled while a picture still holds the whole plan. It
 * looks at the first and the last of many frames in turn, then brings the first into view by an
 * edit and another by a tool's layer.
 */
import type { Container } from 'pixi.js';
import { expect, test } from 'vitest';
import type { CTTextField } from '@edit/views/canvas/CTTextField';
import { openCanvas } from '@tests/fixtures/canvas';
import { drawParts } from '@tests/fixtures/sampleWindows';

test('only what can be seen is drawn, and a picture shows everything', async () => {
  const { stage, settle, logics, config } = await openCanvas();
  drawParts(250);
  logics.select.disselect();
  const { scaler, sketch, app } = stage;
  const modules = config.project.data!.frames;
  const [first, last] = [modules[0]!, modules.at(-1)!];
  const isDrawn = ({ view }: { view: object | null }): boolean => !(view as Container).culled;
  const look = (frame: typeof first): void => {
    scaler.scaleTo(0.5);
    scaler.centerTo(frame.center!.x, frame.center!.y);
    // The culled flags are read after a rendering, so it is done here at once and not left to the
    // next frame.
    app.renderer.render({ container: app.stage });
  };
  const whole = await logics.sketch.screenshot()!.img;

  look(first);
  expect([isDrawn(first), isDrawn(last)]).toEqual([true, false]);
  expect(sketch.areas.children.filter(({ culled }) => !culled).length).toBeLessThan(sketch.areas.children.length / 2);
  // The picture equals the one taken before, although a large part of the plan is culled now.
  expect(await logics.sketch.screenshot()!.img).toBe(whole);

  look(last);
  expect([isDrawn(first), isDrawn(last)]).toEqual([false, true]);
  await settle();
  const texts = sketch.bale.children.filter(({ culled }) => !culled) as unknown as CTTextField[];
  const sharpness = app.renderer.resolution * scaler.contentScale;
  // A text needs as many pixels as it covers on the screen: with a renderer resolution of 2, a
  // zoom of 0.5 and a text scale of 2, that is 2.
  for (const { scale, textField } of texts) expect(textField.resolution).toBeCloseTo(scale.x * sharpness, 5);

  // What an edit or a tool brings into the window is drawn as well.
  const [dx, dy] = [last.center!.x - first.center!.x, last.center!.y - first.center!.y];
  // The distance was worked out before the loop, as the frame's centre may follow its vertexes.
  // The window itself stays where it is, on the last frame.
  for (const vertex of first.area!.vertexes) {
    vertex.x += dx;
    vertex.y += dy;
  }
  logics.project.updateDesign();
  app.renderer.render({ container: app.stage });
  expect(isDrawn(first)).toBe(true);
  sketch.tempo.addChild(modules[1]!.view as unknown as Container);
  expect(isDrawn(modules[1]!)).toBe(true);
});
