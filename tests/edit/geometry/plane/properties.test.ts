import { compute } from '@edit/geometry/lib/tooler';
import type { EngineRing } from '@edit/geometry/lib/tooler';
import { KXError } from '@edit/framework/errors/KXError';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Point } from '@edit/geometry/plane/Point';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { describe, expect, test } from 'vitest';
import { areaOf, arched, place, randomBy, straight } from './outlines';
import type { Random } from './outlines';

const SEEDS = 300;
const kinds = { ...straight, ...arched };

function pointWithin(shape: Shape2D, random: Random): Point {
  const { left, right, top, bottom } = Shape2DUtil.bounds(shape);
  for (;;) {
    const p = new Point(random(left, right), random(top, bottom));
    if (Shape2DUtil.nexusPoint(shape, p, 0) === 1) return p;
  }
}

/** Where a ray from inside first meets the outline. */
function firstHit(shape: Shape2D, from: Point, angle: number, digits: number): Point {
  const [u, v] = [Math.cos(angle), Math.sin(angle)];
  const ahead = (p: Point): number => (p.x - from.x) * u + (p.y - from.y) * v;
  const hits = Shape2DUtil.intersectLine(shape, new Line2D(from, new Point(from.x + u, from.y + v)), digits)!;
  return hits.filter((hit) => ahead(hit) > 0).reduce((best, hit) => (ahead(hit) < ahead(best) ? hit : best));
}

const sameVertices = (a: Shape2D, b: Shape2D, within: number): boolean =>
  a.numVertices === b.numVertices && a.vertices.every((p) => b.vertices.some((q) => Point.distance(p, q) < within));

const ringArea = (rings: readonly EngineRing[]): number =>
  rings.reduce((sum, ring) => sum + Polygon2DUtil.__clockAcreage(ring.map(({ X, Y }) => new Point(X, Y))), 0);

describe.each(Object.entries(kinds))('%s, anywhere in a plan', (_kind, outline) => {
  test('the pieces of a cut make up the whole, and joined they are the outline again', () => {
    for (let seed = 1; seed <= SEEDS; seed++) {
      const random = randomBy(seed);
      const shape = place(outline, random);
      const digits = [0, 2, -1][seed % 3]!;
      const middle = pointWithin(shape, random);
      const angle = random(-Math.PI, Math.PI);
      const bent = seed % 2 === 0;
      const from = firstHit(shape, middle, angle, digits);
      const to = firstHit(shape, middle, angle + (bent ? random(0.5, 5.7) : Math.PI), digits);
      const length = Point.distance(from, middle) + Point.distance(middle, to);

      const pieces = Shape2DUtil.splitPolyline(shape, digits, bent ? [from, middle, to] : [from, to]);
      const areas = pieces.map(areaOf);
      const whole = Math.abs(areaOf(shape));
      expect(Math.min(...areas), `${seed}`).toBeGreaterThan(0);
      expect(Math.abs(areas[0]! + areas[1]! - whole), `${seed}`).toBeLessThan(0.01 * length);

      const joined = Shape2DUtil.combine2(pieces[0]!, pieces[1]!, true, digits);
      expect(joined && sameVertices(joined, shape, 0.001), `${seed}`).toBe(true);
      expect(Math.abs(areaOf(joined!) + whole), `${seed}`).toBeLessThan(0.01 * length);
      expect(Shape2DUtil.selfIntersect(joined!, digits), `${seed}`).toBe(false);
    }
  });

  test('a point is inside as it is inside the sampled outline', () => {
    for (let seed = 1; seed <= SEEDS; seed++) {
      const random = randomBy(seed);
      const shape = place(outline, random);
      const sampled = new Polygon2D(Shape2DUtil.points(shape, 20));
      const { left, right, top, bottom } = Shape2DUtil.bounds(shape);
      const [vertex] = shape.vertices;
      // Level with a vertex as well, where a ray is easily miscounted.
      for (const y of [random(top, bottom), vertex!.y]) {
        const p = new Point(random(left - 100, right + 100), y);
        const nexus = Shape2DUtil.nexusPoint(shape, p, 2);
        if (nexus !== 0) expect(nexus, `${seed}`).toBe(Polygon2DUtil.nexusPoint(sampled, p));
      }
    }
  });

  test('what two outlines share and what they cover add up to both', () => {
    for (let seed = 1; seed <= SEEDS / 3; seed++) {
      const random = randomBy(seed);
      const a = place(outline, random);
      const b = a.clone();
      b.transform({ a: 0.6, b: 0.8, c: -0.8, d: 0.6, tx: 0, ty: 0 });
      const [p, q] = [a.vertices[0]!, b.vertices[0]!];
      b.transform({ a: 1, b: 0, c: 0, d: 1, tx: p.x - q.x + random(-300, 300), ty: p.y - q.y });
      const [ringA, ringB] = [a, b].map((shape) => Shape2DUtil.points(shape, 30));
      const sum = [ringA!, ringB!].reduce((area, ring) => area + Math.abs(Polygon2DUtil.__clockAcreage(ring)), 0);
      const parts = ringArea(compute([ringA!], [ringB!], 0)) + ringArea(compute([ringA!], [ringB!], 1));
      // The booleans work on a grid of a thousandth of a mm.
      expect(Math.abs(parts - sum), `${seed}`).toBeLessThan(10);
    }
  });
});

test.each(Object.entries(kinds))('%s: an offset and its opposite return', (kind, outline) => {
  for (let seed = 1; seed <= SEEDS; seed++) {
    const random = randomBy(seed);
    const shape = Shape2DUtil.adjust(place(outline, random));
    const by = random(1, 40);
    const inward = Shape2DUtil.increase(Shape2DUtil.increase(shape, by), -by);
    expect(sameVertices(inward, shape, 0.001), `${seed}`).toBe(true);
    const outward = Shape2DUtil.increase(Shape2DUtil.increase(shape, -by), by);
    if (kind in straight) expect(sameVertices(outward, shape, 0.001), `${seed}`).toBe(true);
    // A moved arc keeps its radius: where it ends upright, the way out adds a bevel, of which a trace stays. The halves
    // of a circle drift apart and don't find back.
    else if (kind !== 'circle') expect(areaOf(outward) / areaOf(shape), `${seed}`).toBeCloseTo(1, 2);
  }
});

test('tangled outlines get an answer or one of our errors, never not-a-number', () => {
  for (let seed = 1; seed <= 2000; seed++) {
    const random = randomBy(seed);
    // On a coarse grid points coincide, edges fold back and cross.
    const spot = (): Point => new Point(Math.floor(random(0, 4)) * 100, Math.floor(random(0, 4)) * 100);
    const corners = Array.from({ length: 2 + Math.floor(random(0, 6)) }, spot);
    const tangle = new Shape2D(
      corners.map((from, i) => {
        const to = corners[(i + 1) % corners.length]!;
        const middle = Point.interpolate(from, to, 0.5);
        return random(0, 1) < 0.3 ? new Arc2D(from, to, middle, random(0, 1) < 0.5) : new Vector2D(from, to);
      }),
    );
    const square = new Shape2D(straight.rectangle!(100, 100, random));
    const [a, b, digits] = [spot(), spot(), [0, 2, -1][seed % 3]!];
    const answers = [
      () => Shape2DUtil.splitPolyline(tangle, digits, a, new Point(150, 130), b),
      () => Shape2DUtil.splitLine(tangle, new Line2D(a, new Point(151, 130)), digits),
      () => [Shape2DUtil.increase(tangle, random(-50, 50), digits), Shape2DUtil.optimize(tangle, digits)],
      () => [Shape2DUtil.combine2(tangle, square, true, digits), Shape2DUtil.combine(tangle, square, true, digits)],
    ].flatMap((work) => {
      try {
        return work();
      } catch (error) {
        expect(error, `${seed}`).toBeInstanceOf(KXError);
        return [];
      }
    });
    for (const shape of answers) if (shape) expect(areaOf(shape), `${seed}`).not.toBeNaN();
    expect(Shape2DUtil.gravity(tangle).x, `${seed}`).not.toBeNaN();
  }
});
