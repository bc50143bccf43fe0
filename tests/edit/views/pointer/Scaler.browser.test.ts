/*
 * Checks how the sketch is panned and zoomed by fingers, wheel and calls, and when a press becomes
 * a click on the design. Most checks compare the point of the design under a window point before
 * and after a gesture. Full gestures go through browser commands; single pointer events are
 * dispatched by hand where a gesture has to be broken off or its state read halfway.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { type Canvas, openCanvas } from '@tests/fixtures/canvas';
import { DRAWINGS } from '@tests/fixtures/sampleWindows';
import type { Point } from '@tests/fixtures/pointer';

let canvas: Canvas;
beforeEach(async () => {
  canvas = await openCanvas();
});

/** The point of the design under a point of the window. */
const under = ([x, y]: Point): number[] => {
  const { contentX, contentY, contentScale } = canvas.stage.scaler;
  return [(x - contentX) / contentScale, (y - contentY) / contentScale].map((value) => Math.round(value * 10) / 10);
};

/** A pointer event as the page would send it. */
const send = (type: string, [clientX, clientY]: Point, pointerId = 1, target: EventTarget = canvas.stage.canvas) =>
  target.dispatchEvent(new PointerEvent(type, { pointerId, pointerType: 'touch', clientX, clientY, bubbles: true }));

test('the sketch covers the window, and a fit shows its middle', () => {
  const { scaler } = canvas.stage;
  // The least scale lets a sketch 20000 wide just fill the window: 1280 / 20000 = 0.064. Anything
  // smaller is held there, with the left edge of the sketch at that of the window.
  expect([scaler.minScale, scaler.maxScale, scaler.contentScale]).toEqual([0.064, 1, 0.2]);
  expect(under([640, 400])).toEqual([10000, 10000]);
  scaler.scaleTo(0.001);
  expect(scaler.contentScale).toBe(0.064);
  expect(under([0, 0])[0]).toBe(0);
});

test('a design that has grown out of the sketch can be looked at to its end', () => {
  DRAWINGS.window();
  const { scaler } = canvas.stage;
  const frame = canvas.logics.sketch.plan!.mainFrame!;
  for (const { p1 } of frame.area!.edges) p1!.x += 11000;
  const { right } = frame.bounds!;
  // Makes sure that the frame really ends outside the sketch, or the test would prove nothing.
  expect(right).toBeGreaterThan(20000);
  scaler.centerTo(right, 10000);
  expect(under([640, 400])).toEqual([right, 10000]);
});

describe('the point under the fingers stays there', () => {
  test('with one', async () => {
    const grabbed = under([300, 300]);
    await commands.touch('#canvas', [
      [300, 300],
      [320, 320],
      [500, 380],
    ]);
    expect(under([500, 380])).toEqual(grabbed);
  });

  test('with two that spread and move', async () => {
    // The distance between the fingers grows from 200 to 400, so the scale doubles from 0.2 to
    // 0.4, while their middle moves from 600,400 to 680,420.
    const grabbed = [under([500, 400]), under([700, 400])];
    await commands.touch(
      '#canvas',
      [
        [500, 400],
        [450, 380],
        [480, 420],
      ],
      [
        [700, 400],
        [750, 420],
        [880, 420],
      ],
    );
    expect(canvas.stage.scaler.contentScale).toBeCloseTo(0.4, 5);
    expect([under([480, 420]), under([880, 420])]).toEqual(grabbed);
  });

  test('with the wheel, which takes a moment', async () => {
    const pointed = under([900, 200]);
    const init = { deltaY: -100, clientX: 900, clientY: 200, cancelable: true };
    canvas.stage.canvas.dispatchEvent(new WheelEvent('wheel', init));
    // The zoom is not done when the event returns; one notch then ends at 0.2 * 1.25 = 0.25.
    await canvas.settle();
    expect(canvas.stage.scaler.contentScale).toBeCloseTo(0.25, 5);
    expect(under([900, 200])).toEqual(pointed);
  });
});

test('a tool keeps the press that it has taken, also where nothing lies', async () => {
  const { scaler } = canvas.stage;
  scaler.interactable = true;
  const before = under([0, 0]);
  // Caught on the way down, before the scaler would begin a pan with it.
  scaler.on('pointerdowncapture', (event) => event.stopPropagation());
  await commands.drag('#canvas', [
    [300, 300],
    [400, 380],
  ]);
  expect(under([0, 0])).toEqual(before);
});

// Each of these has to bring pointerCount back to 0; a pointer left behind would let the next move
// pan the sketch.
test.each([
  ['a release beside the canvas', () => send('pointerup', [300, 300], 1, document)],
  ['a touch that the system takes away', () => send('pointercancel', [300, 300])],
  ['a lost window', () => window.dispatchEvent(new Event('blur'))],
])('%s ends a gesture', async (_how, end) => {
  const { scaler } = canvas.stage;
  send('pointerdown', [300, 300]);
  expect(scaler.pointerCount).toBe(1);
  end();
  expect(scaler.pointerCount).toBe(0);
  const before = under([0, 0]);
  send('pointermove', [600, 600]);
  expect(under([0, 0])).toEqual(before);
});

test('a third finger changes nothing, and a lifted one leaves a new gesture to the other', () => {
  const { scaler } = canvas.stage;
  send('pointerdown', [400, 400], 1);
  send('pointerdown', [600, 400], 2);
  send('pointerdown', [900, 100], 3);
  // Only two pointers are counted; the third is left out from its press on.
  expect(scaler.pointerCount).toBe(2);
  send('pointerup', [400, 400], 1);
  // The remaining finger starts anew from where it is. Four pixels are too few for a pan, but once
  // it begins, the point grabbed at 600,400 is under the finger again, with nothing lost to the
  // threshold.
  const grabbed = under([600, 400]);
  send('pointermove', [604, 400], 2); // not far enough
  expect(under([600, 400])).toEqual(grabbed);
  send('pointermove', [620, 400], 2);
  send('pointermove', [700, 450], 2);
  expect(under([700, 450])).toEqual(grabbed);
});

test('a click reaches the selection unless it ends a pan or another drag', async () => {
  DRAWINGS.window();
  const click = vi.fn();
  // Replaces both handlers, so that calls are counted and nothing is really selected.
  Object.assign(canvas.logics.select, { click, doubleClick: vi.fn() });
  canvas.stage.scaler.interactable = true;
  // Gives a delayed click time to arrive before calls are counted, and keeps two presses from
  // passing for a double click.
  const wait = () => new Promise((resolve) => setTimeout(resolve, 350));
  const press = (...path: Point[]) => commands.drag('#canvas', path);

  // Four pixels of movement are still a click, and it reaches the sash under it.
  await press([560, 400], [564, 400]);
  await wait();
  expect(click.mock.calls.map(([target]) => target.data?.code)).toEqual(['fan']);
  await press([560, 400], [660, 400]);
  await wait();
  expect(click).toHaveBeenCalledTimes(1);
  canvas.stage.scaler.interactable = false; // while a tool drags something
  await press([560, 400], [660, 400]);
  await wait();
  expect(click).toHaveBeenCalledTimes(1);
  // A double click is reported once as such, without a single click before it.
  await commands.doubleClick('#canvas', [100, 100]);
  await wait();
  expect(click).toHaveBeenCalledTimes(1);
  expect(canvas.logics.select).toHaveProperty('doubleClick.mock.calls.length', 1);
});
