import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PointLike } from '@edit/geometry/plane/Point';

/** A drawing surface, as far as paths go. */
export interface PathSurface {
  moveTo(x: number, y: number): unknown;
  lineTo(x: number, y: number): unknown;
  quadraticCurveTo(cpx: number, cpy: number, x: number, y: number): unknown;
}

type Curve = readonly [controlX: number, controlY: number, x: number, y: number];

/** Longest arc that one curve stands for. */
const PIECE = Math.PI / 4;
const FULL = 2 * Math.PI;
/** Dashes on a line, or lines across a part. */
const MOST = 2000;

/**
 * Adds paths to a surface. The caller fills or strokes them. Angles are in radians and turn from the x axis towards the
 * y axis, which is clockwise on the screen.
 */
export class GraphicsUtil extends NoInstance {
  /**
   * The distance between the lines of a pattern: a part that a damaged plan makes enormous doesn't cost more than a
   * screen can show.
   */
  static spacing(length: number, wanted: number, most = MOST): number {
    return Math.max(wanted, length / most);
  }

  /** Dashes from one point to another; the last one is cut where the line ends. */
  static drawDash(surface: PathSurface | null, from: PointLike | null, to: PointLike | null, dash = 5, gap = 5): void {
    if (!surface || !from || !to || !(dash > 0) || !(gap > 0)) return;
    const length = Math.hypot(to.x - from.x, to.y - from.y);
    const [dx, dy] = length ? [(to.x - from.x) / length, (to.y - from.y) / length] : [1, 0];
    const step = GraphicsUtil.spacing(length, dash + gap);
    for (let start = 0; start <= length; start += step) {
      const end = Math.min(start + (dash / (dash + gap)) * step, length);
      surface.moveTo(from.x + start * dx, from.y + start * dy);
      surface.lineTo(from.x + end * dx, from.y + end * dy);
    }
  }

  /** Dashes and gaps of one size, near the wanted one, so that both ends of the line are drawn. */
  static drawFittedDash(surface: PathSurface, from: PointLike, to: PointLike, size: number): void {
    const length = Math.hypot(to.x - from.x, to.y - from.y);
    const pieces = 2 * Math.round((length / size - 1) / 2) + 1;
    if (pieces > 1) GraphicsUtil.drawDash(surface, from, to, length / pieces, length / pieces);
    else GraphicsUtil.drawShape(surface, false, from, to);
  }

  /** Lines through the points, given one by one or as a list. */
  static drawShape(
    surface: PathSurface,
    closed = true,
    ...points: readonly PointLike[] | readonly [readonly PointLike[]]
  ): void {
    const list = (Array.isArray(points[0]) ? points[0] : points) as readonly PointLike[];
    const [start] = list;
    if (!start) return;
    surface.moveTo(start.x, start.y);
    for (let i = 1; i < list.length; i++) surface.lineTo(list[i]!.x, list[i]!.y);
    if (closed) surface.lineTo(start.x, start.y);
  }

  static drawArc(surface: PathSurface, startAngle = 0, arc = PIECE, x = 0, y = 0, rx = 20, ry = 20): void {
    if (!arc) return;
    const start = pointAt(x, y, rx, ry, startAngle);
    surface.moveTo(start.x, start.y);
    const turn = Math.abs(arc) > FULL ? FULL : arc;
    for (const curve of curves(startAngle, turn, x, y, rx, ry)) surface.quadraticCurveTo(...curve);
  }

  static drawWedge(surface: PathSurface, startAngle = 0, arc = PIECE, x = 0, y = 0, rx = 20, ry = 20): void {
    if (!arc) return;
    const start = pointAt(x, y, rx, ry, startAngle);
    surface.moveTo(x, y);
    surface.lineTo(start.x, start.y);
    const turn = Math.min(Math.max(arc, -FULL), FULL);
    for (const curve of curves(startAngle, turn, x, y, rx, ry)) surface.quadraticCurveTo(...curve);
    surface.lineTo(x, y);
  }

  /** @param rotation of the ellipse about its centre */
  static drawEllipse(surface: PathSurface, rx: number, ry: number, x = 0, y = 0, rotation = 0): void {
    const [cos, sin] = [Math.cos(rotation), Math.sin(rotation)];
    const turn = (px: number, py: number): [number, number] => [
      x + (px - x) * cos - (py - y) * sin,
      y + (px - x) * sin + (py - y) * cos,
    ];
    surface.moveTo(...turn(x + rx, y));
    for (const [cx, cy, px, py] of curves(0, FULL, x, y, rx, ry))
      surface.quadraticCurveTo(...turn(cx, cy), ...turn(px, py));
  }

  static drawPolygon(surface: PathSurface, sides = 2, angle = 0, x = 0, y = 0, rx = 20, ry = 20): void {
    trace(surface, x, y, [[rx, ry, angle], ...steps(sides, angle).map((at) => [rx, ry, at] as const)]);
  }

  static drawStar(
    surface: PathSurface,
    points = 2,
    angle = 0,
    x = 0,
    y = 0,
    rx = 20,
    ry = 20,
    innerRx = 10,
    innerRy = 10,
  ): void {
    const half = Math.PI / points;
    const rays = steps(points, angle).flatMap((at) => [[innerRx, innerRy, at - half] as const, [rx, ry, at] as const]);
    trace(surface, x, y, [[rx, ry, angle], ...rays]);
  }

  /** Rounded rays. */
  static drawBurst(
    surface: PathSurface,
    sides = 2,
    angle = 0,
    x = 0,
    y = 0,
    rx = 20,
    ry = 20,
    innerRx = 10,
    innerRy = 10,
  ): void {
    const quarter = Math.PI / 2 / sides;
    const bend = Math.cos(quarter);
    const start = pointAt(x, y, rx, ry, angle);
    surface.moveTo(start.x, start.y);
    for (const at of steps(sides, angle)) {
      for (const [control, px, py, end] of [
        [at - 3 * quarter, innerRx, innerRy, at - 2 * quarter],
        [at - quarter, rx, ry, at],
      ] as const) {
        const c = pointAt(x, y, innerRx / bend, innerRy / bend, control);
        const p = pointAt(x, y, px, py, end);
        surface.quadraticCurveTo(c.x, c.y, p.x, p.y);
      }
    }
  }

  /** With a polygon as its hole. */
  static drawGear(
    surface: PathSurface,
    sides = 2,
    holeSides = 2,
    angle = 0,
    holeAngle = 0,
    x = 0,
    y = 0,
    rx = 20,
    ry = 20,
    innerRx = 10,
    innerRy = 10,
    holeRx = 5,
    holeRy = 5,
  ): void {
    const quarter = Math.PI / 2 / sides;
    const edge = quarter / 2;
    const teeth = steps(sides, angle).flatMap((at) => [
      [innerRx, innerRy, at - 3 * quarter + edge] as const,
      [innerRx, innerRy, at - 2 * quarter + edge] as const,
      [rx, ry, at - quarter + edge] as const,
      [rx, ry, at + edge] as const,
    ]);
    trace(surface, x, y, [[rx, ry, angle + edge], ...teeth]);
    GraphicsUtil.drawPolygon(surface, holeSides, holeAngle, x, y, holeRx, holeRy);
  }
}

function pointAt(x: number, y: number, rx: number, ry: number, angle: number): PointLike {
  return { x: x + Math.cos(angle) * rx, y: y + Math.sin(angle) * ry };
}

/** The ends of equal parts of a turn. */
function steps(count: number, angle: number): number[] {
  return Array.from({ length: count }, (_, i) => angle + ((i + 1) * FULL) / count);
}

/** Lines through points that are given by their radii and angle. */
function trace(surface: PathSurface, x: number, y: number, rays: readonly (readonly [number, number, number])[]): void {
  const points = rays.map(([rx, ry, angle]) => pointAt(x, y, rx, ry, angle));
  GraphicsUtil.drawShape(surface, false, points);
}

/** Curves along an ellipse, each with its control point and its end. */
function curves(start: number, arc: number, x: number, y: number, rx: number, ry: number): Curve[] {
  const pieces = Math.ceil(Math.abs(arc) / PIECE);
  const step = arc / pieces;
  const bend = Math.cos(step / 2);
  return Array.from({ length: pieces }, (_, i) => {
    const control = pointAt(x, y, rx / bend, ry / bend, start + (i + 0.5) * step);
    const end = pointAt(x, y, rx, ry, start + (i + 1) * step);
    return [control.x, control.y, end.x, end.y];
  });
}
