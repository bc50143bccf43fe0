import { type Container, Matrix, type Rectangle } from 'pixi.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { FanType } from '@edit/codes/FanType';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { WallData } from '@edit/document/walls/WallData';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { ElevationArcChangeCommand } from '@edit/edits/frames/ElevationArcChangeCommand';
import { FrameSillHeightChangeCommand } from '@edit/edits/frames/FrameSillHeightChangeCommand';
import { FanAllAddRailCommand } from '@edit/edits/rails/FanAllAddRailCommand';
import { Rectangle as Room } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { RailListCreateDataCommand } from '@edit/server/schemes/RailListCreateDataCommand';
import { BitmapUtil } from '@edit/views/canvas/BitmapUtil';
import type { PartFanView2D } from '@edit/views/leaves/PartFanView2D';
import type { PartFrameView2D } from '@edit/views/parts/PartFrameView2D';
import type { PartView2D } from '@edit/views/parts/PartView2D';
import type { RailFillView2D } from '@edit/views/rails/RailFillView2D';
import { RailLeafView } from '@edit/views/rails/RailLeafView';
import type { RailRuler } from '@edit/views/rails/RailRuler';
import type { Ruler } from '@edit/views/rulers/Ruler';
import type { WallView } from '@edit/views/walls/WallView';
import { type Canvas, openCanvas } from '@tests/fixtures/canvas';
import { DRAWINGS } from '@tests/fixtures/sampleWindows';
import { run } from '@tests/fixtures/edits';
import { addLeaf } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';

let canvas: Canvas;
beforeEach(async () => {
  canvas = await openCanvas();
});

const parts = (code: string) => canvas.config.project.data!.parts.toArray().filter((part) => part.code === code);
const viewOf = (part: object) => (part as { view: PartView2D }).view;

/** Where an object's origin is in the window. */
const placeOf = (object: Container): [number, number] => {
  const { x, y } = object.toGlobal({ x: 0, y: 0 });
  return [x, y];
};

/** Colour and opacity of some pixels of a picture. */
async function colours(address: string, ...places: [number, number][]): Promise<number[][]> {
  const image = await createImageBitmap(await (await fetch(address)).blob());
  const context = new OffscreenCanvas(image.width, image.height).getContext('2d')!;
  context.drawImage(image, 0, 0);
  return [[image.width, image.height], ...places.map(([x, y]) => [...context.getImageData(x, y, 1, 1).data])];
}

test('a picture of the plan has the size asked for, its colours, and nothing where nothing is drawn', async () => {
  const { material, scData } = canvas.config;
  scData.color.frameA = material.list.get('32')!; // the common white can't be told from a bar that is only outlined
  DRAWINGS.window();
  canvas.logics.select.disselect();
  const { sketch } = canvas.stage;
  const half = new Matrix().translate(-8900, -8900).scale(0.5, 0.5);
  const shot = () => BitmapUtil.draw(sketch, 1100, 1100, null, null, null, half);
  sketch.asist.visible = sketch.frameWall.visible = false;
  const [size, outside, bar, glass] = await colours(await shot(), [20, 20], [62, 500], [100, 1000]);
  expect(size).toEqual([1100, 1100]);
  expect(outside).toEqual([0, 0, 0, 0]);
  expect(bar).toEqual([76, 82, 89, 255]);
  expect(glass![2]).toBeGreaterThan(glass![0]!); // bluish

  canvas.config.screenShotMode = true; // lines only, as the store has set it
  canvas.logics.sketch.updateParts();
  const [, , plain] = await colours(await shot(), [20, 20], [62, 500]);
  expect(plain).toEqual([255, 255, 255, 255]);
});

test('fills lie under the bars of their sash, whoever comes first', () => {
  DRAWINGS.window();
  for (const fan of parts('fan')) {
    const order = viewOf(fan).container.children.map((view) => (view as PartView2D).data!.code);
    expect(order[0]).toBe('glass');
  }
});

test('what the catalog has withdrawn can be seen but not pressed', () => {
  DRAWINGS.window();
  const [frame] = canvas.config.project.data!.frames;
  const { app } = canvas.stage;
  const { rootBoundary } = app.renderer.events;
  rootBoundary.rootTarget = app.stage;
  const hit = () => (rootBoundary.hitTest(560, 400) as PartView2D | null)?.data?.code;
  app.render();
  expect(hit()).toBe('fan');
  frame!.product!.ispublish = 0;
  viewOf(frame!).update();
  expect(hit()).not.toBe('fan');
});

test('the rail dialog borrows the sashes and gives them back', async () => {
  DRAWINGS.sliding();
  const [leaf] = parts('leaf') as PartLeafData[];
  const fans = parts('fan') as PartFanData[];
  const before = fans.map((fan) => fan.shapePoints!.map(String));
  const dialog = new RailLeafView(document.createElement('canvas'));
  await dialog.ready;
  dialog.play(leaf!);
  const { sketch } = dialog;
  expect([sketch.width, sketch.height]).toEqual([10000, 5000]);
  expect(sketch.content.children.map((view) => (view as PartFanView2D).fan.type)).toEqual([1, 3]);
  expect(fans[0]!.fillRuler.views).toHaveLength(1);
  const room = new Room(140, 80, 900, 600);
  dialog.fit(room);
  const reach = sketch.container.getBounds();
  expect(reach.width).toBeGreaterThan(room.width / 2);
  expect(Math.min(reach.left - room.left, reach.top - room.top)).toBeGreaterThan(0);
  expect(Math.min(room.right - reach.right, room.bottom - reach.bottom)).toBeGreaterThan(0);
  dialog.stop();
  expect(fans.map((fan) => viewOf(fan).parent === viewOf(leaf!).container)).not.toContain(false);
  expect(fans.map((fan) => fan.shapePoints!.map(String))).toEqual(before);
  expect(fans[0]!.fillRuler.views).toHaveLength(0);

  // Also when the step that brought them is taken back in the meantime.
  dialog.play(leaf!);
  canvas.presenter.undo();
  expect(parts('leaf')).toEqual([]);
  dialog.stop();
  canvas.presenter.redo();
  expect(fans.map((fan) => fan.shapePoints!.map(String))).toEqual(before);
  dialog.destroy();
});

test('a double click on the height of a pane asks for another one, on the sketch and in the dialog', async () => {
  DRAWINGS.sliding();
  run(new RailListCreateDataCommand());
  const [leaf] = parts('leaf') as PartLeafData[];
  const [fan] = parts('fan') as PartFanData[];
  run(new FanAllAddRailCommand(fan!, canvas.config.rails[0]!));
  const inputRail = vi.spyOn(canvas.logics.ruler, 'inputRail').mockReturnValue();
  const doubleClick = async (selector: string): Promise<void> => {
    await canvas.settle();
    const [ruler] = fan!.fillRails![0]!.ruler.views as unknown as RailRuler[];
    await commands.doubleClick(selector, placeOf(ruler!.layerText));
    expect(inputRail.mock.calls).toEqual([[ruler]]);
    inputRail.mockClear();
  };
  canvas.logics.sketch.fitView();
  await doubleClick('#canvas');

  document.body.insertAdjacentHTML('beforeend', '<canvas id="rails" style="position: fixed; inset: 0"></canvas>');
  const dialog = new RailLeafView(document.querySelector('#rails')!);
  await dialog.ready;
  dialog.play(leaf!);
  await doubleClick('#rails');
  // Both heights stand left of the sash, one beside the other.
  const [whole, pane] = [fan!.fillRuler, fan!.fillRails![0]!.ruler].map(({ views }) => (views as Ruler[])[0]!);
  expect(pane!.layerText.x).toBeLessThan(0);
  expect(pane!.layerText.x - whole!.layerText.x).toBe(160);

  // The page shows where nothing is drawn.
  const context = new OffscreenCanvas(1, 1).getContext('2d')!;
  context.fillRect(0, 0, 1, 1);
  dialog.app.render();
  context.drawImage(dialog.canvas, 0, 0);
  expect(context.getImageData(0, 0, 1, 1).data[0]).toBeLessThan(30);
  dialog.stop();
  dialog.destroy();
});

test('where a screen has rails behind those of its glass, only these tell their heights', () => {
  addLeaf(addFirstFrame().area!, '左内开带纱');
  run(new RailListCreateDataCommand());
  const fans = parts('fan') as PartFanData[];
  for (const fan of fans) run(new FanAllAddRailCommand(fan, canvas.config.rails[0]!));
  const told = fans.map(({ fillRails, type }) => {
    const { ruler } = fillRails![0]!.view as unknown as RailFillView2D;
    return [type, ruler.visible];
  });
  expect(new Map(told as [number, boolean][])).toEqual(
    new Map([
      [FanType.GLASS, true],
      [FanType.YARN, false],
    ]),
  );
});

test('on a small screen the dialog of the rails shows wide sashes whole', async () => {
  DRAWINGS.sliding();
  const dialog = new RailLeafView(document.createElement('canvas'));
  await dialog.ready;
  dialog.play(parts('leaf')[0] as PartLeafData);
  const { scaler, sketch } = dialog;
  dialog.fit(new Room(130, 80, 300, 600));
  expect(sketch.shown.width * scaler.contentScale).toBeLessThan(300);
  dialog.stop();
  dialog.destroy();
});

test('a screen between rails that is no longer offered is red', () => {
  DRAWINGS.sliding();
  run(new RailListCreateDataCommand());
  const fan = (parts('fan') as PartFanData[]).find(({ type }) => type === FanType.YARN)!;
  run(new FanAllAddRailCommand(fan, canvas.config.rails[0]!));
  const [rail] = fan.fillRails!;
  const colour = (): unknown => {
    viewOf(fan).update();
    const { instructions } = (rail!.view as unknown as RailFillView2D).content.context;
    return (instructions.findLast(({ action }) => action === 'fill')!.data as { style: { color: number } }).style.color;
  };
  expect(colour()).toBe(0xffffff);
  rail!.yarnInvalid = true;
  expect(colour()).toBe(0xff0000);
});

test('the label of a bent frame stands clear of the rulers, and a drag moves it up and down', async () => {
  DRAWINGS.window();
  const [frame] = canvas.config.project.data!.frames;
  const arc = { chordHeight: 350, chordLength: 1200.25, arcLength: 2000, radius: 700, angle: 2 };
  run(new ElevationArcChangeCommand(frame!, null, arc as never, false));
  const label = (viewOf(frame!) as PartFrameView2D).layerText!;
  expect(label.text).toBe('⌒立面弧高=350,弦长=1200.3');
  const highest = Math.min(...canvas.logics.ruler.getRulerBounds().map(({ top }) => top));
  expect(label.y).toBeLessThan(highest);
  expect(canvas.logics.sketch.getClipInfo().top, 'and in sight').toBeLessThan(label.y);
  await canvas.settle();
  const [x, y] = placeOf(label);
  await commands.drag('#canvas', [
    [x, y],
    [x + 60, y - 40],
  ]);
  expect(placeOf(label)[0]).toBeCloseTo(x);
  expect(placeOf(label)[1]).toBeCloseTo(y - 40);
  canvas.presenter.undo();
  expect(frame!.arcTextTop).toBe(-180);
});

test('the width of a sill stands on its line, also after it was taken back', () => {
  const frame = addFirstFrame();
  const { hRuler } = canvas.config.project.data!.frameWall!.view as unknown as WallView;
  const away = (): number => hRuler.layerText.x - (frame.bounds!.left + frame.bounds!.right) / 2;
  run(new FrameSillHeightChangeCommand(canvas.config.project.data!, 'sillHeight', 900));
  expect([hRuler.text, away()]).toEqual(['窗台宽2000', 0]);
  canvas.presenter.undo();
  canvas.presenter.redo();
  expect([hRuler.text, away()]).toEqual(['窗台宽2000', 0]);
});

test('the rulers of walls stand beyond those of the frame, and move across what they measure', async () => {
  DRAWINGS.window();
  const { wall: walls, sketch } = canvas.logics;
  const plan = canvas.config.project.data!;
  const { left, top, right } = plan.frames[0]!.bounds!;
  const record = { vRuler: { offset: 0 }, hRuler: { offset: 0 } };
  const wall = new WallData({ ...record, left, top: top - 120, right, bottom: top, type: 'rigup', position: 1 });
  walls.addWall(wall);
  plan.walls.set(wall.id, wall);
  sketch.updateAll();
  sketch.fitView();
  await canvas.settle();
  const { vRuler, hRuler } = wall.view as unknown as WallView;
  for (const { box } of [vRuler, hRuler])
    expect(canvas.logics.ruler.getRulerBounds().some((other) => RectangleUtil.overlap(box, other))).toBe(false);

  const moved = vi.fn();
  Object.assign(walls, { moveWallRuler: moved });
  const [x, y] = placeOf(hRuler.layerText);
  await commands.drag('#canvas', [
    [x, y],
    [x + 50, y - 20],
  ]);
  const [[ruler, old, place]] = moved.mock.calls as [[unknown, number, number]];
  expect([ruler === wall.hRuler, old, hRuler.x]).toEqual([true, 0, 0]);
  expect(place).toBeCloseTo(hRuler.y - 20 / canvas.stage.scaler.contentScale, 1);
});

test('the marks of two joints at one corner of a frame can be told apart from afar', () => {
  const frame = addFirstFrame();
  for (const side of [DockUtil.RIGHT, DockUtil.BOTTOM]) addBeside(frame, side);
  canvas.stage.scaler.scaleTo(0.1, false);
  const marks = canvas.stage.sketch.text.angulerText.children.map((mark) => mark.getBounds().rectangle);
  expect(marks).toHaveLength(2);
  expect(RectangleUtil.overlap(...(marks as [Rectangle, Rectangle]))).toBe(false);
});
