/*
 * Draws the opening symbols of sashes without a canvas and reads them back as words. A view class
 * is picked by opening mode, its drawSymbol is called on a fixed opening of 800 by 1000, and the
 * points come from the Graphics context or, for dashed lines, from a spy on drawDash. The spies
 * outlive a call of draw, so they have to be restored between drawings that are compared.
 */
import type { Container, Graphics } from 'pixi.js';
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { VIEWS } from '@edit/framework/registries/createView';
import { Point } from '@edit/geometry/plane/Point';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { registerViews } from '@edit/shell/registerViews';
import { GraphicsUtil } from '@edit/views/canvas/GraphicsUtil';
import type { PartFanView2D } from '@edit/views/leaves/PartFanView2D';

beforeAll(registerViews);
afterEach(() => vi.restoreAllMocks());

type Symbol = PartFanView2D & { drawSymbol(bounds: Rectangle, center: Point): void };

/** Points and sides of an opening of 800 by 1000 mm. */
const NAMES: Record<string, string> = {
  '0,0': 'top left',
  '800,0': 'top right',
  '0,1000': 'bottom left',
  '800,1000': 'bottom right',
  '0,500': 'left',
  '800,500': 'right',
  '400,0': 'top',
  '400,1000': 'bottom',
};
/**
 * Points without a name stay as "x,y", which the tests of strokes and arrows compare directly.
 */
const nameOf = ({ x, y }: { x: number; y: number }): string => NAMES[`${x},${y}`] ?? `${x},${y}`;

/**
 * Draws one symbol with its middle at 400,500. The spy still lets drawDash run; it only records
 * the two ends of each dashed line.
 */
function draw(openMode: number): { view: Symbol; path: string[]; dashes: string[] } {
  const View = VIEWS[PartUtil.retrieveViewable('fan', openMode)] as unknown as new (fan: object) => Symbol;
  const dash = vi.spyOn(GraphicsUtil, 'drawDash');
  const view = new View({ openMode });
  view.drawSymbol(new Rectangle(0, 0, 800, 1000), new Point(400, 500));
  const dashes = dash.mock.calls.map(([, from, to]) => `${nameOf(from!)} to ${nameOf(to!)}`);
  return { view, path: pathOf(view.shape), dashes };
}

/**
 * Reads just the first instruction of the context, and of each path step the first two numbers, so
 * it suits moves and straight lines.
 */
function pathOf({ context }: Graphics): string[] {
  const [line] = context.instructions as unknown as {
    data: { path: { instructions: { data: [number, number] }[] } };
  }[];
  return line!.data.path.instructions.map(({ data: [x, y] }) => nameOf({ x, y }));
}

/**
 * The middle entry is the apex, where both lines meet; the other two are the far corners.
 */
const LEFT = ['top right', 'left', 'bottom right'];
const RIGHT = ['top left', 'right', 'bottom left'];
const TOP = ['bottom left', 'top', 'bottom right'];
const BOTTOM = ['top left', 'bottom', 'top right'];

// The lines of a hinged sash meet where its hinges are.
test.each<[number, number, ...string[][]]>([
  [201, 202, LEFT],
  [203, 204, RIGHT],
  [205, 206, TOP],
  [207, 208, BOTTOM],
  [209, 210, LEFT, TOP],
  [211, 212, RIGHT, TOP],
  [213, 214, LEFT, BOTTOM],
  [215, 216, RIGHT, BOTTOM],
  [303, 301, LEFT],
  [304, 302, RIGHT],
])('mode %i is dashed, and %i the same in whole lines', (inward, outward, ...sides) => {
  // Each dashed line runs towards the apex: LEFT gives "top right to left" and "bottom right to
  // left".
  expect(draw(inward).dashes).toEqual(sides.flatMap(([from, apex, to]) => [`${from} to ${apex}`, `${to} to ${apex}`]));
  // Without this, the second draw would get the same spy back, with the dashes of the first still
  // among its calls.
  vi.restoreAllMocks();
  const { path, dashes } = draw(outward);
  expect(dashes).toEqual([]);
  // Whole lines form one path, so two symbols in a sash give six points in a row.
  expect(path).toEqual(sides.flat());
});

// The middle of the second one lies 40 mm above its inner corner.
test.each([
  ['of a whole pane', [0, 0, 800, 0, 800, 1000, 0, 1000], '100,0'],
  ['beside an inner corner', [0, 0, 800, 0, 800, 1000, 440, 1000, 440, 540, 0, 540], '30,0'],
])('the strokes %s stay in the glass', (_where, sides, tip) => {
  // Pairs up the flat list: an even index is an x and the next entry its y, so odd ones are
  // skipped.
  const shapePoints = sides.flatMap((x, i) => (i % 2 ? [] : [new Point(x, sides[i + 1])]));
  // The outline of the glass comes from here, while draw keeps its bounds and middle. With an edge
  // 40 below the middle the stroke reaches 30 instead of 100.
  vi.spyOn(PartUtil, 'retrieveFillInFan').mockReturnValue({ shapePoints } as never);
  expect(draw(FanOpenMode.BRIGHT).path[1]).toBe(tip);
});

// Arrows reach 100 to either side of the middle at 400, those of lifting sashes 80, after a hook
// that goes 25 down and back.
test.each([
  ['to the right', FanOpenMode.SLIDE_LEFT, ['300,500', '500,500'], 500],
  ['to the left', FanOpenMode.SLIDE_RIGHT, ['500,500', '300,500'], 300],
  ['both ways', FanOpenMode.SLIDE_DOUBLE, ['300,500', '500,500'], null],
  ['lifted, to the right', FanOpenMode.SLIDE_LIFT_LEFT, ['320,500', '320,525', '320,500', '480,500'], 480],
  ['lifted, to the left', FanOpenMode.SLIDE_LIFT_RIGHT, ['480,500', '480,525', '480,500', '320,500'], 320],
])('a sash slides %s', (_way, mode, path, tip) => {
  const symbol = draw(mode);
  expect(symbol.path).toEqual(path);
  // A head is a child of the shape placed at the tip; sliding both ways has none there, hence
  // null.
  const [head] = symbol.view.shape.children as Container[];
  expect(head?.x ?? null).toBe(tip);
  if (!head) return;
  // Its wings lie behind the tip, and can be seen from afar.
  const [wing] = pathOf(head as Graphics);
  // The wing is in the head's own coordinates, with the tip at 0: an arrow to the right has it at
  // a negative x.
  expect(Math.sign(Number(wing!.split(',')[0]))).toBe(tip! > 400 ? -1 : 1);
  symbol.view.inverseScale = 7;
  expect(head.scale.x).toBeGreaterThan(4);
});
