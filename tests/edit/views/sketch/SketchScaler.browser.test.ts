import { beforeEach, expect, test } from 'vitest';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { type Canvas, openCanvas } from '@tests/fixtures/canvas';
import { run } from '@tests/fixtures/edits';
import { addBeside } from '@tests/fixtures/frames';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { DRAWINGS } from '@tests/fixtures/sampleWindows';

let canvas: Canvas;
beforeEach(async () => {
  canvas = await openCanvas();
});

/** The point of the design under a point of the window. */
function under([x, y]: readonly [number, number]): number[] {
  const { contentX, contentY, contentScale } = canvas.stage.scaler;
  return [(x - contentX) / contentScale, (y - contentY) / contentScale].map((value) => Math.round(value * 10) / 10);
}

test('the first frame is shown whole, with its rulers, between the panels that are open', () => {
  DRAWINGS.window();
  const { contentX, contentY, contentScale } = canvas.stage.scaler;
  const boxes = canvas.logics.ruler.getRulerBounds();
  const at = (place: number, origin: number): number => place * contentScale + origin;
  expect(contentScale).toBeGreaterThan(0.25);
  expect(at(Math.min(...boxes.map(({ left }) => left)), contentX)).toBeGreaterThan(276);
  expect(at(Math.max(...boxes.map(({ right }) => right)), contentX)).toBeLessThan(1280 - 276);
  expect(at(Math.min(...boxes.map(({ top }) => top)), contentY)).toBeGreaterThan(66);
  expect(at(Math.max(...boxes.map(({ bottom }) => bottom)), contentY)).toBeLessThan(800 - 52);

  canvas.stage.scaler.fixToCenter(false); // it has been filled since
  const [middle] = under([640, 400]);
  document.querySelector<HTMLElement>('[data-beside=left]')!.style.width = '0';
  const { scaler } = canvas.stage;
  scaler.tweenable = false;
  scaler.refit();
  expect(under([640 - 268 / 2, 400])[0]).toBeCloseTo(middle!, -1);
  scaler.moveBy(30, 0);
  const moved = scaler.contentX;
  scaler.refit(); // the user has looked elsewhere since
  expect(scaler.contentX).toBe(moved);
});

test('the height of the sill is read beside the open panel', async () => {
  DRAWINGS.window();
  const { logics, stage } = canvas;
  const plan = logics.sketch.plan!;
  run(new VertexChangeCommand(plan.mainFrame!, 'x', 4500));
  logics.property.changeFrameSillHeight(plan, 'sillHeight', 1200);
  stage.scaler.fixToCenter(false);
  await canvas.settle();
  const [{ left } = { left: NaN }] = canvas.views.sketch!.frameWall.captions!;
  expect(left).toBeGreaterThan(under([268, 0])[0]!);
});

test('a frame that is joined leaves those before it in sight', async () => {
  DRAWINGS.window();
  addBeside(canvas.logics.sketch.plan!.mainFrame!, DockUtil.RIGHT);
  await canvas.settle();
  const { left } = canvas.logics.sketch.plan!.mainFrame!.bounds!;
  expect(under([268, 0])[0]).toBeLessThan(left);
});

test('who saw the whole drawing before typing a size sees it whole afterwards', async () => {
  DRAWINGS.window();
  await canvas.settle();
  const { logics, stage, views } = canvas;
  const frame = logics.sketch.plan!.mainFrame!;
  const type = async (size: number): Promise<number> => {
    views.input = mockPanel<'input'>({ setNumber: (_text, answer) => answer(size) });
    logics.ruler.inputSize(frame.rulerHLv2.views[0]!);
    await canvas.settle();
    expect(frame.width).toBe(size);
    const { right } = logics.sketch.getClipInfo();
    return right * stage.scaler.contentScale + stage.scaler.contentX;
  };
  const panel = 1280 - 296;
  expect(await type(15000)).toBeLessThan(panel); // the longest, from farther away than the sketch is shown otherwise
  expect(await type(6000)).toBeLessThan(panel);
  stage.scaler.moveBy(400, 0); // who looks at a part of it goes on doing so
  expect(await type(6500)).toBeGreaterThan(panel);
});
