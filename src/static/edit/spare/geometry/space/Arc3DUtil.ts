import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathConsts } from '@edit/geometry/MathConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Vector3, Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import type { Arc3D } from './Arc3D';
import { Circle3DUtil } from './Circle3DUtil';
import type { Line3D } from './Line3D';

const { PI2, ACCURACY_DOUBLE } = MathConsts;

/** Share of a step that rounding may leave over at the end of an arc. */
const REST = 1e-9;

export class Arc3DUtil extends NoInstance {
  static intersectLine(arc: Arc3D, line: Line3D, digits = -1): Vector3[] {
    return (Circle3DUtil.intersectLine(arc, line, digits) ?? []).filter((p) => holds(arc, p));
  }

  static Length(arc: Arc3D): number {
    return arc.r * sweepOf(arc);
  }

  /** 1 on the arc, 0 on the rest of its circle, -1 beside the circle in its plane, -2 off the plane. */
  static nexusPoint(arc: Arc3D, p: Vector3Like, digits = -1): -2 | -1 | 0 | 1 {
    const nexus = Circle3DUtil.nexusPoint(arc, p, digits);
    if (nexus === 1) return holds(arc, p) ? 1 : 0;
    return nexus === -1 ? -2 : -1;
  }

  /** Points every `segmentLength` mm along the arc. With the end, the last one is the first that reaches it. */
  static points(arc: Arc3D, segmentLength = 5, withStart = true, withEnd = true): Vector3[] {
    if (!(segmentLength > 0)) return [];
    const count = Arc3DUtil.Length(arc) / segmentLength - REST + Number(withEnd);
    const radius = Vector3DHelper.subtract(arc.start, arc.center);
    const step = MathUtil.radianToAngle(segmentLength / arc.r);
    const points: Vector3[] = [];
    for (let i = withStart ? 0 : 1; i < count; i++)
      points.push(Vector3DHelper.add(arc.center, Vector3DUtil.rotate(radius, arc.normal, i * step)));
    return points;
  }

  /** Whether a direction lies in the turn from start to end. */
  static __between(v: Vector3Like, orientStart: Vector3Like, orientEnd: Vector3Like, normal: Vector3Like): boolean {
    const turn = turnTo(orientStart, v, normal);
    const sweep = turnTo(orientStart, orientEnd, normal);
    return turn < sweep || MathUtil.equal(turn, sweep, ACCURACY_DOUBLE) || MathUtil.isZero(turn, ACCURACY_DOUBLE);
  }
}

/** Counter-clockwise about the normal; what is nearly a full turn is none, with its ends rounded apart. */
function turnTo(from: Vector3Like, to: Vector3Like, normal: Vector3Like): number {
  const turn = MathUtil.moduloAngle(Vector3DUtil.angle(from, to, normal), true);
  return MathUtil.equal(turn, PI2, ACCURACY_DOUBLE) ? 0 : turn;
}

const sweepOf = (arc: Arc3D): number => turnTo(arc.orientStart, arc.orientEnd, arc.normal);

const holds = (arc: Arc3D, p: Vector3Like): boolean =>
  Arc3DUtil.__between(Vector3DHelper.subtract(p, arc.center), arc.orientStart, arc.orientEnd, arc.normal);
