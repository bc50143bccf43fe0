import { NoInstance } from '@edit/framework/core/NoInstance';
import { Point } from '@edit/geometry/plane/Point';
import type { PointLike } from '@edit/geometry/plane/Point';
import { curveParameters } from '../curveParameters';

/** Below this share of its speed a curve's change of speed counts for nothing in the exact formula of its length. */
const EVEN = 1e-3;

/** Quadratic Bezier curves, which have one control point. */
export class Curve2DUtil extends NoInstance {
  /** Coefficients and discriminants up to this size count as zero. */
  static readonly zeroMax = 1e-7;
  /** The roots found last; the next search overwrites them. */
  static readonly solution: number[] = [];

  static getPoint(start: PointLike, end: PointLike, control: PointLike, t: number): Point {
    return Point.interpolate(Point.interpolate(end, control, t), Point.interpolate(control, start, t), t);
  }

  /** Empty unless all three points are given. */
  static getPoints(
    start: PointLike | null,
    end: PointLike | null,
    control: PointLike | null,
    step = 0.1,
    withEnds = false,
  ): Point[] {
    if (!start || !end || !control) return [];
    const inner = curveParameters(step).filter((t) => t < 1);
    const points = inner.map((t) => Curve2DUtil.getPoint(start, end, control, t));
    return withEnds ? [new Point(start.x, start.y), ...points, new Point(end.x, end.y)] : points;
  }

  /** The point of the curve nearest to p. */
  static nearest(p: PointLike, start: PointLike, end: PointLike, control: PointLike): Point {
    const [lx, ly] = [start.x - p.x, start.y - p.y];
    const [cx, cy] = [control.x - start.x, control.y - start.y];
    const [hx, hy] = [end.x - 2 * control.x + start.x, end.y - 2 * control.y + start.y];
    // The curve is upright to the line from p where this vanishes.
    const roots = Curve2DUtil.thirdDegreeEquation(
      hx * hx + hy * hy,
      3 * (cx * hx + cy * hy),
      2 * (cx * cx + cy * cy) + lx * hx + ly * hy,
      lx * cx + ly * cy,
    );
    let nearest = Point.distance(start, p) < Point.distance(end, p) ? start : end;
    for (const t of roots ?? []) {
      if (t < 0 || t > 1) continue;
      const point = Curve2DUtil.getPoint(start, end, control, t);
      if (Point.distance(point, p) < Point.distance(nearest, p)) nearest = point;
    }
    return new Point(nearest.x, nearest.y);
  }

  /** The real x with a x³ + b x² + c x + d = 0, or null. */
  static thirdDegreeEquation(a: number, b: number, c: number, d: number): number[] | null {
    const { zeroMax, solution } = Curve2DUtil;
    solution.length = 0;
    if (Math.abs(a) > zeroMax) solution.push(...cubicRoots(b / a, c / a, d / a));
    else if (Math.abs(b) > zeroMax) solution.push(...quadraticRoots(b, c, d));
    else if (Math.abs(c) > zeroMax) solution.push(-d / c);
    return solution.length > 0 ? solution : null;
  }

  /** Mind the order: the control point comes second here. */
  static Length(start: PointLike, control: PointLike, end: PointLike): number {
    // The speed along the curve changes evenly from u to v.
    const [ux, uy] = [2 * (control.x - start.x), 2 * (control.y - start.y)];
    const [vx, vy] = [2 * (end.x - control.x), 2 * (end.y - control.y)];
    const change = Math.hypot(vx - ux, vy - uy);
    const speed = Math.hypot(ux, uy);
    if (change <= EVEN * speed) return (speed + 2 * Math.hypot(ux + vx, uy + vy) + Math.hypot(vx, vy)) / 6;
    // In the direction of the change it runs from one value to the other, across it stays.
    const [dx, dy] = [(vx - ux) / change, (vy - uy) / change];
    const across = Math.abs(ux * dy - uy * dx);
    const integral = (along: number): number =>
      along * Math.hypot(along, across) + (across * across && across * across * Math.asinh(along / across));
    return (integral(vx * dx + vy * dy) - integral(ux * dx + uy * dy)) / (2 * change);
  }
}

/** Of x³ + e x² + f x + g. */
function cubicRoots(e: number, f: number, g: number): number[] {
  const p = f - (e * e) / 3;
  const q = (e * (2 * e * e - 9 * f)) / 27 + g;
  const discriminant = q * q + (4 * p ** 3) / 27;
  const shift = -e / 3;
  // Of the sixth degree in the roots: measured by a fixed size, roots a tenth apart would pass for one.
  const zero = Curve2DUtil.zeroMax * q * q;
  if (discriminant > zero) {
    const root = Math.sqrt(discriminant);
    return [Math.cbrt((-q + root) / 2) + Math.cbrt((-q - root) / 2) + shift];
  }
  if (discriminant < -zero) {
    const r = 2 * Math.sqrt(-p / 3);
    const cosine = -(q / 2) * Math.sqrt(-27 / p ** 3);
    const angle = Math.acos(Math.max(-1, Math.min(1, cosine))) / 3;
    return [0, 1, 2].map((third) => r * Math.cos(angle + (third * 2 * Math.PI) / 3) + shift);
  }
  const u = Math.cbrt(-q / 2);
  return [2 * u + shift, -u + shift];
}

function quadraticRoots(b: number, c: number, d: number): number[] {
  const discriminant = c * c - 4 * b * d;
  if (discriminant <= -Curve2DUtil.zeroMax) return [];
  if (discriminant <= Curve2DUtil.zeroMax) return [-c / (2 * b)];
  // The other root follows from the product: taken from the sum, a small one would lose its digits.
  const root = Math.sqrt(discriminant);
  if (c < 0) return [(2 * d) / (root - c), (root - c) / (2 * b)];
  return [-(c + root) / (2 * b), (-2 * d) / (c + root)];
}
