import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathConsts } from '../MathConsts';
import { MathUtil } from '../MathUtil';
import { Arc2D } from './Arc2D';
import { Arc2DUtil } from './Arc2DUtil';
import { computed } from './computed';
import type { Point, PointLike } from './Point';
import { Point2DUtil } from './Point2DUtil';
import { Polygon2DUtil } from './Polygon2DUtil';
import { ShapeSectionUtil } from './ShapeSectionUtil';
import { Shape2D } from './Shape2D';
import type { Section } from './Shape2D';
import { Shape2DUtil } from './Shape2DUtil';

/** Radians by which two arcs must fall short of a full turn to become one. */
const FULL = 1e-6;

/** Joining outlines. They run counter-clockwise here, so that neighbours run their common boundary in opposite senses. */
export class ShapeJoinUtil extends NoInstance {
  /** Along the sections that both shapes have; null when they have none, or not in one stretch. */
  static alongShared(a: Shape2D, b: Shape2D, optimise: boolean, digits: number): Shape2D | null {
    const as = counterClockwise(a, digits);
    const bs = counterClockwise(b, digits);
    // For each section of a the one of b that runs it backwards.
    const partners = as.map((x) => bs.findIndex((y) => opposite(x, y, digits)));
    const count = partners.filter((partner) => partner >= 0).length;
    const first = partners.findIndex((partner, i) => partner >= 0 && partners.at(i - 1)! < 0);
    if (first < 0) return null;
    for (let k = 0; k < count; k++) {
      const expected = (partners[first]! - k + bs.length) % bs.length;
      if (partners[(first + k) % as.length] !== expected) return null;
    }

    const last = (first + count - 1) % as.length;
    const joints = [as[first]!.__start];
    for (let k = 0; k < count; k++) joints.push(as[(first + k) % as.length]!.__end);
    // Once round b, from behind the common stretch on, takes the place of the stretch in a.
    const begin = (partners[first]! + 1) % bs.length;
    const roundB = [...bs.slice(begin), ...bs.slice(0, begin)].slice(0, bs.length - count);
    const joined =
      first > last
        ? [...roundB, ...as.slice(last + 1, first)]
        : [...as.slice(0, first), ...roundB, ...as.slice(last + 1)];
    return new Shape2D(optimise ? ShapeJoinUtil.merge(joined, joints, digits) : joined);
  }

  /** Along the first two sections that overlap; null when none do. */
  static alongOverlap(a: Shape2D, b: Shape2D, optimise: boolean, digits: number): Shape2D | null {
    const as = counterClockwise(a, digits);
    const bs = counterClockwise(b, digits);
    for (const [i, q] of as.entries()) {
      const j = bs.findIndex((k) => overlap(q, k, digits));
      if (j < 0) continue;
      const k = bs[j]!;
      const joined = [
        ...as.slice(0, i),
        ...connect(q, q.__start, k.__end, k.__end, digits),
        ...bs.slice(j + 1),
        ...bs.slice(0, j),
        ...connect(q, k.__start, q.__end, k.__start, digits),
        ...as.slice(i + 1),
      ];
      return new Shape2D(optimise ? ShapeJoinUtil.merge(joined, [], digits) : joined);
    }
    return null;
  }

  /**
   * Makes one section of neighbours on one line or circle, and drops segments without length.
   * @param joints where sections may merge; everywhere when none are given
   */
  static merge(sections: readonly Section[], joints: readonly PointLike[], digits: number): Section[] {
    const free = (p: Point): boolean =>
      joints.length === 0 || Polygon2DUtil.__indexOf(joints, p, computed(digits)) >= 0;
    const merged = withoutPoints(sections, digits);
    if (merged.every((section) => ShapeSectionUtil.isArc(section) && continues(merged[0]!, section, digits))) {
      return mergeCircle(merged as Arc2D[], free);
    }
    for (let i = 0; i < merged.length && merged.length > 2;) {
      const next = (i + 1) % merged.length;
      const [one, other] = [merged[i]!, merged[next]!];
      if (free(one.__end) && continues(one, other, digits) && !closesCircle(one, other)) {
        merged[i] = ShapeSectionUtil.between(one, one.__start, other.__end);
        merged.splice(next, 1);
      } else i++;
    }
    return withoutPoints(merged, digits);
  }
}

function counterClockwise(shape: Shape2D, digits: number): Section[] {
  return withoutPoints((Shape2DUtil.clockwise(shape) ? Shape2DUtil.reverse(shape) : shape).__sections, digits);
}

/** Leaves out the segments without length. */
function withoutPoints(sections: readonly Section[], digits: number): Section[] {
  const isPoint = ({ __start, __end }: Section): boolean => Point2DUtil.equal(__start, __end, computed(digits));
  return sections.filter((section) => ShapeSectionUtil.isArc(section) || !isPoint(section));
}

/** Whether y is x, run backwards. */
function opposite(x: Section, y: Section, digits: number): boolean {
  const close = computed(digits);
  if (!Point2DUtil.equal(x.__start, y.__end, close) || !Point2DUtil.equal(x.__end, y.__start, close)) return false;
  if (!ShapeSectionUtil.isArc(x)) return !ShapeSectionUtil.isArc(y);
  return ShapeSectionUtil.isArc(y) && x.__clockwise !== y.__clockwise && ShapeSectionUtil.aligned(x, y, digits);
}

/** Whether one section goes on where the other ends, without a corner. */
function continues(one: Section, other: Section, digits: number): boolean {
  if (ShapeSectionUtil.isArc(one) && ShapeSectionUtil.isArc(other) && one.__clockwise !== other.__clockwise)
    return false;
  return ShapeSectionUtil.aligned(one, other, digits);
}

/** No arc spans a full turn. */
const closesCircle = (one: Section, other: Section): boolean =>
  ShapeSectionUtil.isArc(one) && ShapeSectionUtil.isArc(other) && sweep(one) + sweep(other) > MathConsts.PI2 - FULL;

/** A circle stays two arcs. The shortest pairs merge first, which are those that a cut had divided. */
function mergeCircle(arcs: readonly Arc2D[], free: (joint: Point) => boolean): Section[] {
  const merged = [...arcs];
  while (merged.length > 2) {
    let best = -1;
    let least = Infinity;
    merged.forEach((arc, i) => {
      const turn = sweep(arc) + sweep(merged[(i + 1) % merged.length]!);
      if (turn < least && free(arc.__end)) [best, least] = [i, turn];
    });
    if (best < 0) break;
    const next = (best + 1) % merged.length;
    merged[best] = ShapeSectionUtil.between(merged[best]!, merged[best]!.__start, merged[next]!.__end) as Arc2D;
    merged.splice(next, 1);
  }
  return merged;
}

const sweep = (arc: Arc2D): number => Math.abs(arc.__radianEnd - arc.__radianStart);

/** Whether two sections on one line or circle share more than a point. */
function overlap(q: Section, k: Section, digits: number): boolean {
  if (!ShapeSectionUtil.isArc(q)) return !ShapeSectionUtil.isArc(k) && Polygon2DUtil.__overlap(q, k, digits);
  if (!ShapeSectionUtil.isArc(k) || !ShapeSectionUtil.aligned(q, k, digits)) return false;
  // Both as turns from the start of q, in its sense.
  const from = Arc2DUtil.__turn(q, q.__clockwise === k.__clockwise ? k.__start : k.__end);
  const to = from + sweep(k);
  const shared = Math.max(Math.min(to, sweep(q)) - from, Math.min(to - MathConsts.PI2, sweep(q)));
  return shared > 0 && !MathUtil.isZero(shared * q.__a, computed(digits));
}

/** What leads along q's line or circle from one point to the next, when they aren't the same. */
function connect(q: Section, from: PointLike, to: PointLike, ofOther: PointLike, digits: number): Section[] {
  if (Point2DUtil.equal(from, to, computed(digits))) return [];
  if (!ShapeSectionUtil.isArc(q)) return [ShapeSectionUtil.between(q, from, to)];
  const onward = Arc2DUtil.__between(q, ofOther, digits);
  return [new Arc2D(from, to, q.__center, onward === q.__clockwise)];
}
