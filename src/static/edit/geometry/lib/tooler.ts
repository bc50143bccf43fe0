// Imported by their own files: the package's index would load all of it at every first visit.
import { ClipType, FillRule, PathType, type Paths64 } from 'clipper2-ts/dist/Core.js';
import { Clipper64 } from 'clipper2-ts/dist/Engine.js';

// Booleans of outlines. All rings count by the non-zero rule: rings of one orientation that overlap are one area, and a
// ring that runs the other way inside another cuts a hole.

export interface InputPoint {
  x: number;
  y: number;
}

/** A point as the operations give it back; plans are stored with these capital names. */
export interface EnginePoint {
  X: number;
  Y: number;
}

/** Closed: the last point joins the first. */
export type Ring = readonly InputPoint[];
export type EngineRing = EnginePoint[];

export interface Bounds {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** 0 intersection, 1 union, 2 difference: the subject without the clip. */
export type Operation = 0 | 1 | 2;
const CLIP_TYPES = [ClipType.Intersection, ClipType.Union, ClipType.Difference] as const;

/**
 * The engine works on whole numbers: thousandths of a mm. One digit more, and the products of a large plan's coordinates
 * would leave the range in which doubles are exact.
 */
const GRID = 1000;

/**
 * The operation on rings of one orientation, whichever they had. The outline that holds the first ring of the subject
 * comes first.
 */
export function compute(
  a: readonly Ring[] | Ring | null,
  b: readonly Ring[] | Ring | null,
  t: Operation,
): EngineRing[] {
  const subject = changePath(a);
  if (!subject) return [];
  const result = clip(subject, changePath(b) ?? [], t);
  if (result.length > 1 && subject[0]!.length > 0) {
    const main = boundsOf(subject[0]!);
    const outer = result.findLastIndex((ring) => isInsideBound(main, boundsOf(ring)));
    if (outer > 0) result.unshift(...result.splice(outer, 1));
  }
  return result;
}

/** One outline of all rings, whatever their orientation. */
export function joinAll(rings: readonly Ring[] | null): EngineRing[] {
  return clip(changePath(rings) ?? [], [], 1);
}

/**
 * The operation with holes on both sides: no ring is turned, and in the result too a hole runs against its outline.
 */
export function complex(a: readonly Ring[], b: readonly Ring[], t: Operation): EngineRing[] {
  // The engine merges overlapping rings of the subject first, and its results don't cross themselves.
  return polyEdit(a, b, t);
}

/** The plain operation, no ring turned. */
export function polyEdit(a: readonly Ring[], b: readonly Ring[], t: Operation): EngineRing[] {
  return clip(changePath(a, true), changePath(b, true), t);
}

/**
 * Takes a list of rings, or a single ring, and makes all of them run clockwise; null when there is nothing.
 * @param noTurn takes a list of rings as they run
 */
export function changePath(list: readonly Ring[], noTurn: true): EngineRing[];
export function changePath(list: readonly Ring[] | Ring | null | undefined, noTurn?: false): EngineRing[] | null;
export function changePath(list: readonly Ring[] | Ring | null | undefined, noTurn = false): EngineRing[] | null {
  if (!noTurn && !list?.length) return null;
  const rings = noTurn || Array.isArray(list![0]) ? (list as readonly Ring[]) : [list as Ring];
  return rings.map((ring) => {
    const points = ring.map(({ x, y }) => ({ X: finite(x), Y: finite(y) }));
    return noTurn || isClockwise(points) ? points : points.reverse();
  });
}

/** As seen on the canvas. */
export function isClockwise(ring: readonly EnginePoint[]): boolean {
  let twice = 0;
  let before = ring[ring.length - 1];
  for (const point of ring) {
    twice += before!.X * point.Y - point.X * before!.Y;
    before = point;
  }
  return twice > 0;
}

export function isInsideBound(a: Bounds, b: Bounds): boolean {
  return a.left >= b.left && a.right <= b.right && a.top >= b.top && a.bottom <= b.bottom;
}

/** For the console: runs `complex` on rings typed as x1, y1, x2, y2 ... */
export function debugNumbers(a: readonly number[][], b: readonly number[][], t: Operation): void {
  complex(numberToPoints(a), numberToPoints(b), t).forEach(debugPoints);
}

export function numberToPoints(rings: readonly number[][]): InputPoint[][] {
  return rings.map((ring) => ring.flatMap((x, i) => (i % 2 === 0 ? [{ x, y: ring[i + 1]! }] : [])));
}

export function debugPoints(ring: readonly EnginePoint[]): void {
  console.log(ring.map(({ X, Y }) => `${X},${Y}`).join(','));
}

function clip(subject: readonly EngineRing[], by: readonly EngineRing[], t: Operation): EngineRing[] {
  const engine = new Clipper64();
  engine.preserveCollinear = false;
  engine.addPaths(toGrid(subject), PathType.Subject);
  engine.addPaths(toGrid(by), PathType.Clip);
  const result: Paths64 = [];
  engine.execute(CLIP_TYPES[t], FillRule.NonZero, result);
  return result.map((ring) => ring.map(({ x, y }) => ({ X: x / GRID, Y: y / GRID })));
}

/** Fewer than three points enclose nothing. */
function toGrid(rings: readonly EngineRing[]): Paths64 {
  return rings
    .filter((ring) => ring.length > 2)
    .map((ring) => ring.map(({ X, Y }) => ({ x: Math.round(X * GRID), y: Math.round(Y * GRID) })));
}

/** On the grid, so that a ring and the outline made of it compare. */
function boundsOf(ring: readonly EnginePoint[]): Bounds {
  const bounds = { left: Infinity, top: Infinity, right: -Infinity, bottom: -Infinity };
  for (const { X, Y } of ring) {
    const x = Math.round(X * GRID);
    const y = Math.round(Y * GRID);
    if (x < bounds.left) bounds.left = x;
    if (x > bounds.right) bounds.right = x;
    if (y < bounds.top) bounds.top = y;
    if (y > bounds.bottom) bounds.bottom = y;
  }
  return bounds;
}

const finite = (value: unknown): number => (Number.isFinite(Number(value)) ? Number(value) : 0);
