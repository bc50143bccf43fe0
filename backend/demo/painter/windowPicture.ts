import { boundsOf, points, rectangle, type Bounds } from './outlines';
import { colour, type Colour, Painter, type Pen, type Point } from './Painter';
import { VectorPainter } from './VectorPainter';

/** A window or door as seen from indoors, in any unit, y down. */
export interface WindowDrawing {
  /** Outer outlines of the frames, and of the posts between them. */
  readonly frames: readonly (readonly Point[])[];
  /** The colour of each frame; white without one. */
  readonly colours?: readonly (string | undefined)[];
  /** Names of the frames in lists. Only pictures for paper have room for them. */
  readonly names?: readonly (string | undefined)[];
  /** Clear outlines of the openings: the space between two of them is a mullion. */
  readonly panes: readonly Pane[];
}

export interface Pane {
  readonly outline: readonly Point[];
  /** Left open for frames and mullions that are shown on their own. */
  readonly glazed?: boolean;
  /** How its sash opens, as stored plans have it: 0 fixed, 100 to 105 sliding, 201 to 216 on hinges. */
  readonly mode?: number;
  readonly cover?: 'screen' | 'mesh' | 'bars';
  /** Rails across it, as shares of its height from the foot. */
  readonly rails?: readonly number[];
  /** It has no glass in the order, or nothing is drawn there. */
  readonly isEmpty?: boolean;
  /** It has no screen in the order. */
  readonly isUnscreened?: boolean;
  /** Its name in lists. Only pictures for paper have room for it. */
  readonly name?: string;
}

const LINE = colour('#4a5666');
const SYMBOL = colour('#667284');
const GLASS = colour('#dceaf0');
const WHITE = colour('#ffffff');
/** Between dark frames, where a dark line couldn't be seen. */
const JOINT = colour('#ffffff', 0.5);
/** Wires and arrows are drawn for a picture of this size, and grow with larger ones. */
const USUAL = 240;
/** Height of names for a picture of the usual size for paper, and how far those of panes stand above the lower bar. */
const NAME = 24;
const FOOT = 10;
/** Sum of the channels, from which a frame counts as dark. */
const DARK = 380;

/**
 * A square PNG, meant to be shown at half its size: lines are two pixels wide around an odd coordinate, so they cover
 * whole pixels there.
 */
export function windowPicture(drawing: WindowDrawing, size = 120): Uint8Array {
  const painter = new Painter(size, size);
  drawWindow(drawing, painter, size);
  return painter.png();
}

/** The same as an SVG without empty margins, sharp on paper. @param size of its longer side, twice as it is shown */
export function windowVector(drawing: WindowDrawing, size: number): string {
  const painter = new VectorPainter();
  const { frames, panes } = drawWindow(drawing, painter, size);
  for (const { name, outline } of panes) {
    const { bottom, left, right } = boundsOf(outline);
    if (name) painter.write(name, [(left + right) / 2, bottom - FOOT], NAME, LINE);
  }
  frames.forEach((frame, i) => {
    const name = drawing.names?.[i];
    if (!name) return;
    const { left, right, top } = roomIn(boundsOf(frame), panes);
    painter.write(name, [(left + right) / 2, top + NAME], NAME, LINE);
  });
  return painter.svg();
}

/** The uppermost pane of a frame that has room for its name, so that no bar is covered; else the frame itself. */
function roomIn(frame: Bounds, panes: readonly Pane[]): Bounds {
  const rooms = panes.flatMap(({ name, outline }) => {
    const room = boundsOf(outline);
    const { bottom, left, right, top } = room;
    const isInside = left > frame.left && right < frame.right && top > frame.top && bottom < frame.bottom;
    return isInside && right - left > 1.5 * NAME && bottom - top > (name ? 2.5 : 1.2) * NAME ? room : [];
  });
  return rooms.sort((a, b) => a.top - b.top || a.left - b.left)[0] ?? frame;
}

/** @returns frames and panes where they are in the picture */
function drawWindow(drawing: WindowDrawing, painter: Pen, size: number): Pick<WindowDrawing, 'frames' | 'panes'> {
  const scale = Math.max(size / USUAL, 1);
  const fit = fitting(boundsOf(drawing.frames.flat()), size);
  const panes = drawing.panes.map((pane) => ({ ...pane, outline: sharpen(pane.outline.map(fit)) }));
  const frames = drawing.frames.map((frame) => sharpen(frame.map(fit)));

  const isPainted = drawing.colours !== undefined || panes.some(({ glazed = true }) => glazed);
  const looks = frames.map((_, i) => colour(drawing.colours?.[i] ?? '#ffffff'));
  const isDark = ([red, green, blue]: Colour): boolean => red + green + blue < DARK;
  if (isPainted) frames.forEach((frame, i) => painter.fill([frame], looks[i] ?? WHITE));
  painter.stroke(
    frames.filter((_, i) => isDark(looks[i]!)),
    JOINT,
    { width: 2, closed: true },
  );
  for (const pane of panes) {
    if (isPainted) painter.fill([pane.outline], pane.isEmpty ? WHITE : GLASS);
    if (pane.cover) drawCover(painter, pane.outline, pane.cover, scale);
    for (const share of pane.rails ?? []) drawRail(painter, pane.outline, share, looks[0] ?? WHITE);
    drawOpening(painter, pane, scale);
  }
  const light = frames.filter((_, i) => !isDark(looks[i]!));
  painter.stroke([...light, ...panes.map(({ outline }) => outline)], LINE, { width: 2, closed: true });
  return { frames, panes };
}

/** Scales to the picture and centres there. Nothing lies outside, however large a damaged plan says that it is. */
function fitting({ left, top, right, bottom }: Bounds, size: number): (point: Point) => Point {
  const scale = (size - 10) / Math.max(right - left, bottom - top, 1);
  const x = odd((size - (right - left) * scale) / 2);
  const y = odd((size - (bottom - top) * scale) / 2);
  const within = (value: number): number => Math.min(Math.max(value, 0), size);
  return ([px, py]) => [within(x + (px - left) * scale), within(y + (py - top) * scale)];
}

function odd(value: number): number {
  return Math.round((value - 1) / 2) * 2 + 1;
}

/** Level and upright sides move onto odd coordinates; curves and slopes keep their form. */
function sharpen(outline: readonly Point[]): Point[] {
  const level = (a: Point, b: Point, axis: 0 | 1): boolean => Math.abs(a[axis] - b[axis]) < 0.01;
  return outline.map((point, i) => {
    const neighbours = [outline.at(i - 1)!, outline[(i + 1) % outline.length]!];
    const snap = (axis: 0 | 1): number =>
      neighbours.some((other) => level(point, other, axis)) ? odd(point[axis]) : point[axis];
    return [snap(0), snap(1)];
  });
}

function drawOpening(painter: Pen, { mode = 0, outline, rails = [] }: Pane, scale: number): void {
  const { left, top, right, bottom } = boundsOf(outline);
  const x = (left + right) / 2;
  const middle = (top + bottom) / 2;
  if (mode > 100 && mode < 200) {
    // Not on a rail.
    const y = odd(rails.some((share) => Math.abs(share - 0.5) < 0.1) ? (top + middle) / 2 : middle);
    const reach = Math.min((right - left) * 0.3, 14 * scale) * (mode % 2 === 1 ? 1 : -1);
    const tip: Point = [x + reach, y];
    const barb = reach * 0.5;
    painter.stroke(
      [
        [[x - reach, y], tip],
        [[tip[0] - barb, y - Math.abs(barb)], tip, [tip[0] - barb, y + Math.abs(barb)]],
      ],
      SYMBOL,
      { width: 2 },
    );
  } else if (mode > 200 && mode < 300) {
    // The lines meet on the side of the hinges. Modes come in pairs: inward, which is dashed, then outward.
    const stroke = mode % 2 === 1 ? ({ width: 2, dash: [8, 5] } as const) : { width: 2 };
    const toLeft = points([right, top, left, middle, right, bottom]);
    const toRight = points([left, top, right, middle, left, bottom]);
    const toTop = points([left, bottom, x, top, right, bottom]);
    const toBottom = points([left, top, x, bottom, right, top]);
    const symbols = [
      [toLeft],
      [toRight],
      [toTop],
      [toBottom],
      [toLeft, toTop],
      [toRight, toTop],
      [toLeft, toBottom],
      [toRight, toBottom],
    ];
    painter.stroke(symbols[(mode - 201) >> 1] ?? [], SYMBOL, stroke);
  }
}

function drawRail(painter: Pen, outline: readonly Point[], share: number, look: Colour): void {
  const { bottom, top } = boundsOf(outline);
  const y = odd(bottom - (bottom - top) * share);
  // Where the outline crosses its middle: an arched pane is narrower up there.
  const ends = outline.flatMap(([x, from], i) => {
    const [next, to] = outline[(i + 1) % outline.length]!;
    return from > y === to > y ? [] : [x + ((next - x) * (y - from)) / (to - from)];
  });
  const half = Math.max(2, Math.round((bottom - top) / 60));
  const band = rectangle(Math.min(...ends), y - half, Math.max(...ends), y + half);
  painter.fill([band], look);
  painter.stroke([band], LINE, { width: 2, closed: true });
}

/** A screen shows in the upper part of its opening, as in the editor's drawing; meshes run through. */
function drawCover(painter: Pen, outline: readonly Point[], cover: NonNullable<Pane['cover']>, scale: number): void {
  const { left, top, right, bottom } = boundsOf(outline);
  const lines: Point[][] = [];
  const gap = Math.round((cover === 'screen' ? 6 : 12) * scale);
  const end = cover === 'screen' ? top + Math.round((bottom - top) / 3) : bottom;
  for (let x = left + gap; x < right; x += gap) lines.push(points([x, top, x, end]));
  if (cover !== 'bars') for (let y = top + gap; y <= end; y += gap) lines.push(points([left, y, right, y]));
  painter.stroke(lines, cover === 'screen' ? colour('#8fa3b3') : colour('#8895a5'), {
    width: cover === 'bars' ? 2 : 1,
  });
}
