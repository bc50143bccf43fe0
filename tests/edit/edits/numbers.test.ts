/*
 * Feeds numbers that make no sense to the commands that take one and expects a refusal that leaves
 * the plan as it was. The setup builds one plan with a target for each of them: a frame with a
 * leaf, a handle, a pane with a hole, a wall and a text. The tables hold functions that create a
 * command, not commands, because these targets exist only once the setup has run. A refusal does
 * not reach the test as an exception; `run` returns it as `failure`.
 */
import { beforeEach, expect, test } from 'vitest';
import { GlassHoleUtil } from '@edit/calculation/follow/GlassHoleUtil';
import { GlassHoleType } from '@edit/codes/GlassHoleType';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import { PartTextData } from '@edit/document/texts/PartTextData';
import type { WallData } from '@edit/document/walls/WallData';
import { GlassHoleAddCommand } from '@edit/edits/fills/GlassHoleAddCommand';
import { GlassHoleChangeCommand } from '@edit/edits/fills/GlassHoleChangeCommand';
import { GlassHolePositionCommand } from '@edit/edits/fills/GlassHolePositionCommand';
import { ElevationArcChangeCommand } from '@edit/edits/frames/ElevationArcChangeCommand';
import { ElevationArvMoveCommand } from '@edit/edits/frames/ElevationArvMoveCommand';
import { FrameMetalOffsetSillChange } from '@edit/edits/hardware/FrameMetalOffsetSillChange';
import { MetalOffsetChangeAllCommand } from '@edit/edits/hardware/MetalOffsetChangeAllCommand';
import { MetalOffsetChangeCommand } from '@edit/edits/hardware/MetalOffsetChangeCommand';
import { RulerMoveCommand } from '@edit/edits/rulers/RulerMoveCommand';
import { WallRulerMoveCommand } from '@edit/edits/rulers/WallRulerMoveCommand';
import { TextAddCommand } from '@edit/edits/texts/TextAddCommand';
import { TextChangeCommand } from '@edit/edits/texts/TextChangeCommand';
import { TextDragCommand } from '@edit/edits/texts/TextDragCommand';
import { WallAddCommand } from '@edit/edits/walls/WallAddCommand';
import { WallChangeCommand } from '@edit/edits/walls/WallChangeCommand';
import { WallDragCommand } from '@edit/edits/walls/WallDragCommand';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { GlassHoleMoveCommand } from '@edit/spare/edits/GlassHoleMoveCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, planValues, run } from '@tests/fixtures/edits';
import { addLeaf } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';

let frame: PartFrameData;
let metal: PartMetalFanData;
let glass: PartGlassData;
let hole: PartGlassHoleData;
let wall: WallData;
let text: PartTextData;
beforeEach(() => {
  const session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  frame = addFirstFrame();
  // The leaf comes before the lookups below, which take the handle and the pane from the plan. The
  // hole in turn needs the pane, and the wall needs the frame.
  addLeaf(frame.area!, '左内开');
  const plan = session.config.project.data!;
  metal = plan.partsOf(PartCode.METAL_FAN).find(({ position }) => position === 'S_2')!;
  glass = plan.partsOf(PartCode.GLASS)[0]!;
  // The brackets are needed: a statement that begins with a brace would be read as a block and not
  // as an assignment to `hole`.
  ({ hole } = run(new GlassHoleAddCommand(glass, { type: 0 })));
  wall = run(new WallAddCommand(0, frame)).wall!;
  text = new PartTextData({ type: 'text', label: '左侧留缝', x: 9000, y: 9000 });
  run(new TextAddCommand([text]));
});

/**
 * A sound arc. The cases below spread it and replace its length alone, so the refusal can only be
 * due to that one value.
 */
const ARC = ArcMathUtil.calcArc1(2000, 100);

/**
 * Each entry is a name for the report and a function that puts the value under test into one
 * argument, while the others stay valid.
 */
const COMMANDS: readonly [string, (value: number) => DWCommand][] = [
  ['the height of a handle', (value) => new MetalOffsetChangeCommand(metal, value)],
  ['the height of all hardware', (value) => new MetalOffsetChangeAllCommand(value)],
  ['the height above the sill', (value) => new FrameMetalOffsetSillChange(frame, value)],
  ['a wall', (value) => new WallDragCommand(wall, value, 0)],
  ['the thickness of a wall', (value) => new WallChangeCommand(wall, ['left'], [value])],
  ['the dimension line of a wall', (value) => new WallRulerMoveCommand(wall.vRuler!, 0, value)],
  ['a dimension line', (value) => new RulerMoveCommand(metal.rulerOffset!, 0, value)],
  ['a text', (value) => new TextDragCommand(text, value, 0)],
  ['the size of a text', (value) => new TextChangeCommand('fontSize', text, value)],
  ['a hole', (value) => new GlassHoleMoveCommand(hole, hole.left, hole.top, value, 100)],
  ['the radius of a hole', (value) => new GlassHoleChangeCommand(hole, { r: value })],
  ['the typed place of a hole', (value) => new GlassHolePositionCommand(hole, 'hole_left', value)],
  ['the label of an arc', (value) => new ElevationArvMoveCommand(frame, value)],
  ['the arc of a frame', (value) => new ElevationArcChangeCommand(frame, null, { ...ARC, arcLength: value })],
];

test.each(COMMANDS)('%s takes only numbers', (_name, create) => {
  // NaN needs its own turn beside the infinities, since comparisons with it are false and a plain
  // check of limits can let it through.
  for (const value of [NaN, Infinity, -Infinity]) {
    // Taken before the command is created, so a constructor that already touched the plan would be
    // noticed as well.
    const before = planValues();
    // The value is passed as the message, because the three of them share one test and a failure
    // would otherwise not tell which one it was.
    expect(run(create(value)).failure, String(value)).toBeInstanceOf(RefusedError);
    expect(planValues()).toEqual(before);
  }
});

// These numbers are finite but lead to impossible shapes. The wall, for example, reaches from 8880
// to 9000; its left side moved by 500 would lie at 9380, beyond its right side.
test.each([
  ['a text without height', () => new TextChangeCommand('fontSize', text, 0)],
  ['a wall that ends before it begins', () => new WallChangeCommand(wall, ['left'], [500])],
  ['a hole without a radius', () => new GlassHoleChangeCommand(hole, { r: 0 })],
  ['a frame that is bent to nothing', () => new ElevationArcChangeCommand(frame, null, { ...ARC, arcLength: -1 })],
])('there is no such thing as %s', (_name, create) => {
  expect(run(create()).failure).toBeInstanceOf(RefusedError);
});

test('a hole that is typed beside its pane is drilled at the rim', () => {
  // Such a number is finite, so it is not refused but limited: the middle of the hole ends up one
  // radius inside the right edge of the pane.
  expectRoundTrip(new GlassHolePositionCommand(hole, 'hole_left', 1e9));
  const pane = GlassHoleUtil.bounds(glass, GlassHoleType.GLASS_LEFT_TOP);
  // Compared with a tolerance of 0.05 mm, as the centre is a calculated value.
  expect(GlassHoleUtil.center(glass, hole).x).toBeCloseTo(pane.right - hole.r, 1);
});
