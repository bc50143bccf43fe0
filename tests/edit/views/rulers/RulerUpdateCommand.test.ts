/*
 * Checks which rulers RulerLogic draws, where and in which order, with a layer that writes each
 * one down as text instead of painting it. Edge rulers read like "x@-160:1500": a width of 1500,
 * drawn at y -160. Rulers are stacked in bands of 160 outside the frame, and a moved one adds its
 * offset to that. Tests call the logic or run a command, then take the notes, which empties them
 * for the next check.
 */
import { beforeEach, expect, test } from 'vitest';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { RulerLogic } from '@edit/controllers/texts/RulerLogic';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { StickAddCommand } from '@edit/edits/mullions/StickAddCommand';
import { PartVisibleChangeCommand } from '@edit/edits/parts/PartVisibleChangeCommand';
import { RulerMoveCommand } from '@edit/edits/rulers/RulerMoveCommand';
import type { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import type { EdgeSpan } from '@edit/views/rulers/EdgeSpan';
import { type Drawing, rectangle } from '@tests/fixtures/Drawing';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { stickScheme, upright } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { calculate, SLIDER, startDrawing } from '../../calculation/layout/calculated';

/** Notes rulers as texts: the axis, the place across it, the size. */
class Layer {
  drawn: string[] = [];

  drawEdge(data: RulerData, span: EdgeSpan): object {
    const { start } = span.line;
    // A ruler along x is placed by its y and one along y by its x, so the number after @ tells its
    // band.
    return this.note(data, `${span.axis}@${span.axis === 'x' ? start.y : start.x}:${span.getSize()}`);
  }

  drawMetal(data: RulerData, _line: object, text: string): object {
    return this.note(data, `type ${data.rulerType}:${text}`);
  }

  /**
   * The view has to be added to data.views as well: order reads its texts from the registered
   * rulers, not from the notes.
   */
  private note(data: RulerData, text: string): object {
    this.drawn.push(text);
    const view = { selected: false, data, text };
    data.views.push(view);
    return view;
  }

  clearRulers(data: RulerData): void {
    // Empties the list in place, so whoever holds the array sees it empty too.
    data.views.length = 0;
  }

  removeRulers(): void {}
  removeOutline(): void {}
  settle(): void {}

  take(): string[] {
    // Returns the notes and clears them in one go, so each check sees just what was drawn since
    // the last one.
    return this.drawn.splice(0);
  }
}

let plan: ProjectData;
let drawing: Drawing;
let layer: Layer;
let ruler: RulerLogic;
let logics: ReferLogics;

/**
 * Begins a fresh session and puts the noting layer in the place of the real one. A test that needs
 * another product calls it again, which replaces the variables above.
 */
const start = (product?: string): void => {
  const started = startDrawing(product);
  ({ plan, drawing } = started);
  ({ logics } = started);
  ({ ruler } = logics);
  layer = new Layer();
  started.views.setPanel('assist', { rulers: layer as never });
};
beforeEach(() => start());

/**
 * The order in which the rulers are registered, which differs from the order of drawing.
 */
const order = (): string[] => (ReferViews.instance.rulers as { text: string }[]).map(({ text }) => text);

/**
 * A frame of 1500 by 1200 with an upright mullion at 600, so its parts measure 600 and 900.
 */
function divided(): PartFrameData {
  const frame = drawing.frame(rectangle(1500, 1200));
  drawing.mullion(frame.area!, [600, 1200], [600, 0]);
  return frame;
}

test('mullions stand next to the frame, its size beyond them; sizes are typed from the outside in', () => {
  divided();
  ruler.updateRulers();
  expect(layer.take()).toEqual(['x@0:600', 'x@0:900', 'x@-160:1500', 'y@0:1200']);
  expect(order()).toEqual(['x@-160:1500', 'x@0:600', 'x@0:900', 'y@0:1200']);
});

test('the size of several frames stands one band beyond all their rulers', () => {
  divided();
  // Spans 1700 to 2500 across and 200 to 1200 down, so both frames together measure 2500 by 1200.
  drawing.frame(rectangle(800, 1000, 1700, 200));
  ruler.updateRulers();
  // Above, mullions take 0 and the frame -160, so the whole size goes to -320. At the side there
  // is one band less, hence -160.
  expect(layer.take().slice(-2)).toEqual(['x@-320:外尺2500', 'y@-160:外尺1200']);
});

test('rulers stay off the side at which a frame is joined to another', () => {
  const below = drawing.frame(rectangle(1500, 1000, 0, 600));
  const above = drawing.frame(rectangle(1500, 600));
  // The joint is set on both frames by hand. The lower one ends at 1600, so its width goes below
  // it, to 1760; the upper one keeps its place at 0.
  below.rigupTop = above;
  above.rigupBottom = below;
  ruler.updateRulers();
  expect(layer.take().filter((text) => text.startsWith('x'))).toEqual(['x@1760:1500', 'x@0:1500', 'x@-160:外尺1500']);
});

test('they stay off a frame that merely stands there, from when it comes until it goes', () => {
  const first = addFirstFrame();
  // Stands diagonally below the first frame, with nothing above it yet, so its width fits at its
  // top.
  const below = addBeside(addBeside(first, DockUtil.BOTTOM), DockUtil.RIGHT);
  const { top, bottom, width } = below.bounds!;
  const widthOf = (): string[] => layer.take().filter((text) => text.endsWith(`:${width}`) && text.startsWith('x'));
  expect(widthOf()).toContain(`x@${top}:${width}`);
  // Fills the place above it, and the width has to move one band below its lower edge. No
  // updateRulers is called here: the edit and its undo redraw by themselves.
  addBeside(first, DockUtil.RIGHT);
  expect(widthOf()).toContain(`x@${bottom + 160}:${width}`);
  DWPresenter.instance.undo();
  expect(widthOf()).toContain(`x@${top}:${width}`);
});

test('a moved ruler is drawn again without the others', () => {
  const frame = divided();
  ruler.updateRulers();
  layer.take();
  // One ruler object for both parts, so a single offset moves 600 and 900 together.
  const chain = frame.rulerStickHR.toArray()[0]!;
  chain.offset = -50;
  ruler.updateSingleRuler(chain);
  expect(layer.take()).toEqual(['x@-50:600', 'x@-50:900']);
  // The redrawn views take the old places in the order, without doubles.
  expect(order()).toEqual(['x@-160:1500', 'x@-50:600', 'x@-50:900', 'y@0:1200']);
  // The offset counts from the band of the ruler: -160 - 10 = -170.
  frame.rulerHLv2.offset = -10;
  ruler.updateSingleRuler(frame.rulerHLv2);
  expect(layer.take()).toEqual(['x@-170:1500']);
});

test('rulers that an edit brings go with its undo, and those that the user has moved are stored', () => {
  const frame = drawing.frame(rectangle(1500, 1200));
  ruler.updateRulers();
  const ends = upright(frame.area!, 600);
  expectRoundTrip(new StickAddCommand(stickScheme('line_v'), frame.area!, ends));
  const chain = frame.rulerStickHR.toArray()[0]!;
  // Takes the old offset and then the new one.
  expectRoundTrip(new RulerMoveCommand(chain, 0, -50));
  expect(frame.toJSONObject()).toMatchObject({ rulerStickHR: { partID: chain.partID, offset: -50 } });
});

test('only sashes that need not be equally wide have rulers, inside those of the frame', () => {
  start(SLIDER);
  const leaf = drawing.leaf(drawing.frame(rectangle(1600, 1200)).area!, '两扇推拉带纱');
  ruler.updateRulers();
  // Leaves out the notes of handles, which begin with "type".
  const sizes = () => layer.take().filter((text) => /^[xy]/.test(text));
  expect(sizes()).toEqual(['x@0:1600', 'y@0:1200']);
  // Now both sashes of 800 are measured next to the frame, which pushes its own width out to -160.
  leaf.optimizeEnabled = false;
  ruler.updateRulers();
  expect(sizes()).toEqual(['x@0:800', 'x@0:800', 'x@-160:1600', 'y@0:1200']);
});

test('heights of handles: above the ground only where there is a sill, in the sash only while they are calculated', () => {
  const [, right] = drawing.mullion(drawing.frame(rectangle(1500, 1200)).area!, [600, 1200], [600, 0]);
  const { rulerOffsetFanBottom: inSash } = drawing.leaf(right, '右内开');
  ruler.updateMetalRuler();
  // No sill and nothing calculated yet, so only the height in the frame is drawn.
  expect(layer.take()).toEqual(['type 5:600']);
  plan.sillHeight = 900;
  logics.sketch.updateFrameWall();
  calculate(plan);
  plan.passValidate = ValidateStateConsts.PASSED;
  // Drops what the preparations may have drawn, so that only the next call counts.
  layer.take();
  ruler.updateMetalRuler();
  // Above the ground it is 900 + 600 = 1500, and in the sash 600 - 83 = 517.
  expect(layer.take()).toEqual(['type 5:600', 'type 6:1500', 'type 7:玻517']); // from the glass, which begins at 83
  expect(inSash.p1!.y - inSash.p2!.y).toBeCloseTo(517, 3);
  // Drawing a single ruler again leaves those of the handles alone.
  ruler.updateSingleRuler(plan.frames[0]!.rulerHLv2);
  expect(layer.take()).toEqual(['x@-160:1500']);
});

test('the height of a handle goes with its sash, and comes back with the undo', () => {
  const leaf = drawing.leaf(drawing.frame(rectangle(800, 1200)).area!, '右内开');
  ruler.updateRulers();
  expect(layer.take()).toContain('type 5:600');
  // Hiding the leaf redraws the rulers of the frame, but not the height of the handle.
  run(new PartVisibleChangeCommand(leaf, false));
  expect(layer.take()).toEqual(['x@0:800', 'y@0:1200']);
  DWPresenter.instance.undo();
  expect(layer.take()).toContain('type 5:600');
});

test('nothing is drawn while parts are added one by one, and no plan means no rulers', () => {
  divided();
  // While this is set, updateRulers returns without drawing; the caller has to clear it and update
  // again.
  ruler.willDelay = true;
  ruler.updateRulers();
  expect(layer.take()).toEqual([]);
  ruler.willDelay = false;
  DWConfig.instance.project.data = null as never;
  ruler.updateRulers();
  expect(order()).toEqual([]);
});
