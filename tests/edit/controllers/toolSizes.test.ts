import { beforeEach, expect, test } from 'vitest';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { SideName, SketchCanvas } from '@edit/framework/registries/SketchCanvas';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Scaler } from '@edit/views/pointer/Scaler';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { planValues } from '@tests/fixtures/edits';
import { addLeaf, stickScheme } from '@tests/fixtures/fillings';
import { addFirstFrame, boxOf, frameScheme } from '@tests/fixtures/frames';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { usePointer } from '@tests/fixtures/usePointer';
import { openSession, type Session } from '@tests/fixtures/session';

const pointer = usePointer();
let session: Session;
/** The sizes that a tool tells. */
let told: string[];
/** Presses on the canvas. */
let press: (x: number, y: number, data?: object | null) => void;

beforeEach(() => {
  session = openSession();
  loadDemoCatalog();
  press = () => {};
  const on = (type: string, handler: (event: object) => void): void => {
    if (type !== 'pointerdowncapture') return;
    press = (x, y, data = null) => handler({ ...pointer.press(x, y), target: { data } });
  };
  session.views.scaler = mockPanel<'scaler'>({ on, pointerCount: 0 } as unknown as Partial<Scaler>);
});

/** Only on the way is there a canvas: what follows from a release is drawn elsewhere. */
function onCanvas(work: () => void, target: object | null = null): void {
  const tell = (text: string): void => void told.push(text);
  const lines = { clear: () => void (told = []), trace() {}, dot() {}, tell };
  const sketch = {
    asist: { lines, rulers: {}, inverseScale: 1 },
    frameDrager: { target, refresh() {} },
    toLocal: (at: PointLike) => at,
  };
  session.views.sketch = mockPanel<'sketch'>(sketch as unknown as Partial<SketchCanvas>);
  work();
  delete session.views.sketch;
}

/** Moves to a place that is no whole number of mm away, and lets go. */
function drop(x: number, y: number): void {
  onCanvas(() => pointer.move(x + 0.37, y + 0.37));
  pointer.release();
}

test.each<[string, readonly SideName[], number, number, number[]]>([
  ['gets lower when it gets narrower', ['right'], -500, 0, [9000, 9250, 1500, 750]],
  ['is no higher than a semicircle', ['left', 'top'], -200, -900, [8800, 8900, 2200, 1100]],
  ['stays where it is when its lower corner is dragged', ['right', 'bottom'], -500, -400, [9000, 9000, 1500, 600]],
])('a glazed half disc %s, as its handles tell', (_what, sides, x, y, box) => {
  const frame = addFirstFrame('arc');
  addLeaf(frame.area!, '异形固定亮');
  const before = planValues();
  onCanvas(() => session.logics.frameDrager.dragSides(pointer.press(0, 0), sides), frame);
  drop(x, y);
  expect(boxOf(frame).map(Math.round)).toEqual(box);
  expect([told, session.prompts]).toEqual([box.slice(2).map(String), []]);
  session.presenter.undo();
  expect(planValues()).toEqual(before);
});

test('a corner goes up by whole millimetres', () => {
  const frame = addFirstFrame();
  const corner: VertexData = frame.area!.vertexes[1]!;
  session.logics.vertex.drag({ data: corner, x: 0, y: 0 }, pointer.press(0, 0));
  drop(0, 300);
  expect([frame.area!.edges[0]!.distance, told[0]]).toEqual([1700, '1700']);
});

test('a mullion stands a whole number of millimetres from the side of its opening', () => {
  const { area } = addFirstFrame();
  session.logics.stick.addStick(stickScheme('line_v'));
  press(9400, 9100, area);
  drop(9423, 10800);
  expect(area!.children!.map(({ bounds }) => bounds.width)).toEqual([423, 1577]);
  expect(told).toEqual(['423', '1577']);
});

test('a mullion’s stroke may begin just beside the frame, and farther away moves the view', () => {
  const { area } = addFirstFrame();
  session.logics.stick.addStick(stickScheme('line_v'));
  for (const y of [8900, 8990]) {
    press(9400, y);
    drop(9400, 10800);
    expect(area!.numChildren).toBe(y > 8950 ? 2 : 0);
  }
});

test('who picks a mullion reads how it is drawn, and why an opening sash gets none', () => {
  const { area } = addFirstFrame();
  const leaf = addLeaf(area!, '左内开');
  session.prompts.length = 0;
  session.logics.stick.addStick(stickScheme('line_v'));
  press(9400, 9100, leaf);
  drop(9423, 10800);
  expect(session.prompts).toEqual(['请按住并沿中梃方向划过分格', '该分格已有开扇，请先删除！']);
});

test('a free mullion is measured from the sides of its frame', () => {
  addFirstFrame();
  session.logics.stickFree.drawStickStart(stickScheme('free'));
  press(9000, 9300);
  onCanvas(() => pointer.move(9400, 9300));
  expect(told).toEqual(['400', '1600', '300', '1700']);
});

test('a frame is drawn with sides of whole millimetres', () => {
  session.logics.frameFree.drawRectStart(frameScheme('free'));
  press(9000, 9000);
  drop(10234, 9900);
  const [frame] = session.config.project.data!.frames;
  expect([frame!.width, frame!.height, told]).toEqual([1234, 900, ['900', '1234']]);
});
