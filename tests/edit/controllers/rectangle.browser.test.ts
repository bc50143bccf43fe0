/*
 * Draws frames with real pointer movements in a browser and checks the resulting bounds and
 * whether drawing goes on.
 */
import { openCanvas } from '@tests/fixtures/canvas';
import type { Point } from '@tests/fixtures/pointer';
import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';

test('a frame is drawn as a rectangle; one that is too thin is drawn again', async () => {
  const { config, logics, stage } = await openCanvas();
  const { contentScale, contentX, contentY } = stage.scaler;
  // Turns drawing coordinates into canvas points by the current scale and offset.
  const at = (x: number, y: number): Point => [x * contentScale + contentX, y * contentScale + contentY];
  const { frameFree } = logics;
  const scheme = config.product.data!.frames!.find(({ label }) => label === '自由框')!;
  frameFree.drawRectStart(scheme);
  // 1000 by 10 is too thin, so no frame appears and drawing stays on.
  await commands.drag('#canvas', [at(9500, 9500), at(10500, 9510)]);
  expect([frameFree.drawing, config.project.data!.frames]).toEqual([true, []]);
  // Dragging from bottom right to top left gives the same normalized bounds.
  await commands.drag('#canvas', [at(10500, 10300), at(10000, 9900), at(9500, 9500)]);
  const [frame] = config.project.data!.frames;
  expect([frameFree.drawing, frame?.bounds]).toMatchObject([
    false,
    { left: 9500, top: 9500, width: 1000, height: 800 },
  ]);

  frameFree.drawRectStart(scheme);
  // A press without movement ends the drawing.
  await commands.drag('#canvas', [at(9500, 9500)]);
  expect(frameFree.drawing).toBe(false);
});
