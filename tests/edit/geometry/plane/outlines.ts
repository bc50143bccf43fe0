import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Geom2DUtil } from '@edit/geometry/plane/Geom2DUtil';
import { Matrix } from '@edit/geometry/plane/Matrix';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import type { Section } from '@edit/geometry/plane/Shape2D';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { Random as RandomNumbers } from '@tests/fixtures/Random';

export type Random = (from: number, to: number) => number;

/** The same numbers for the same seed, on every machine. */
export function randomBy(seed: number): Random {
  const numbers = new RandomNumbers(seed);
  return (from, to) => from + (to - from) * numbers.next();
}

/** Straight sides through x1, y1, x2, y2 ... */
export function path(...xy: number[]): Vector2D[] {
  return Array.from(
    { length: xy.length / 2 - 1 },
    (_, i) => new Vector2D(xy[2 * i]!, xy[2 * i + 1]!, xy[2 * i + 2]!, xy[2 * i + 3]!),
  );
}

/** An arc over the chord from (x1, y) to (x2, y) that rises by the height: clockwise on the canvas. */
export function head(x1: number, x2: number, y: number, height: number): Arc2D {
  const half = (x2 - x1) / 2;
  const r = (half ** 2 + height ** 2) / (2 * height);
  const center = { x: x1 + half, y: y - height + r };
  return new Arc2D({ x: x1, y }, { x: x2, y }, center, false);
}

type Outline = (w: number, h: number, random: Random) => Section[];

export const straight: Record<string, Outline> = {
  rectangle: (w, h) => path(0, h, 0, 0, w, 0, w, h, 0, h),
  'L shape': (w, h) => path(0, h, 0, 0, w / 3, 0, w / 3, h / 2, w, h / 2, w, h, 0, h),
  'T shape': (w, h) => path(0, h / 3, 0, 0, w, 0, w, h / 3, w / 2, h / 3, w / 2, h, w / 4, h, w / 4, h / 3, 0, h / 3),
};

export const arched: Record<string, Outline> = {
  'flat arch': (w, h, random) => [
    ...path(0, h, 0, 0),
    head(0, w, 0, w * random(0.003, 0.4)),
    ...path(w, 0, w, h, 0, h),
  ],
  'round arch': (w, h) => [...path(0, h, 0, 0), head(0, w, 0, w / 2), ...path(w, 0, w, h, 0, h)],
  circle: (w) => [
    new Arc2D({ x: 0, y: 0 }, { x: w, y: 0 }, { x: w / 2, y: 0 }, false),
    new Arc2D({ x: w, y: 0 }, { x: 0, y: 0 }, { x: w / 2, y: 0 }, false),
  ],
};

/** An outline of the kind anywhere in a plan: turned, mirrored, and up to 20 m from the origin. */
export function place(outline: Outline, random: Random): Shape2D {
  const shape = new Shape2D(outline(random(400, 3000), random(400, 3000), random));
  if (random(0, 1) < 0.7) Geom2DUtil.rotate(shape, random(-Math.PI, Math.PI));
  if (random(0, 1) < 0.5) {
    shape.transform(new Matrix(-1, 0, 0, 1));
    return moved(new Shape2D(shape.sections.map(turnFlag)), random);
  }
  return moved(shape, random);
}

function moved(shape: Shape2D, random: Random): Shape2D {
  Geom2DUtil.move(shape, random(-20000, 20000), random(-20000, 20000));
  return shape;
}

/** A mirrored arc runs the other way, which is for the one who mirrors to say. */
const turnFlag = (section: Section): Section =>
  section instanceof Arc2D ? new Arc2D(section.start, section.end, section.center, !section.clockwise) : section;

/** The exact area, positive when clockwise on the canvas: the polygon of the vertices and what its arcs add to it. */
export function areaOf({ sections }: Shape2D): number {
  const { x, y } = sections[0]!.start;
  return sections.reduce((sum, section) => {
    const [a, b] = [section.start, section.end];
    const triangle = ((a.x - x) * (b.y - y) - (b.x - x) * (a.y - y)) / 2;
    if (!(section instanceof Arc2D)) return sum + triangle;
    const angle = Math.abs(section.radianEnd - section.radianStart);
    return sum + triangle + ((section.clockwise ? -1 : 1) * section.r ** 2 * (angle - Math.sin(angle))) / 2;
  }, 0);
}
