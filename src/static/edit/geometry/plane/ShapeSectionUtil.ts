import { NoInstance } from '@edit/framework/core/NoInstance';
import { Arc2D } from './Arc2D';
import { Arc2DUtil } from './Arc2DUtil';
import { Circle2DUtil } from './Circle2DUtil';
import { Line2DUtil } from './Line2DUtil';
import { Point } from './Point';
import type { PointLike } from './Point';
import { Segment2DUtil } from './Segment2DUtil';
import type { Section } from './Shape2D';
import { Vector2D } from './Vector2D';

/** One section of an outline, segment or arc. */
export class ShapeSectionUtil extends NoInstance {
  static isArc(section: Section): section is Arc2D {
    return section instanceof Arc2D;
  }

  /** The same section run the other way. */
  static reverse(section: Section): Section {
    return ShapeSectionUtil.isArc(section)
      ? new Arc2D(section.__end, section.__start, section.__center, !section.__clockwise)
      : new Vector2D(section.__end, section.__start);
  }

  /** Whether the point lies on the section; on an arc, give or take 2 mm. */
  static holds(section: Section, p: PointLike, digits: number): boolean {
    return ShapeSectionUtil.isArc(section)
      ? Arc2DUtil.nexusPoint(section, p, digits)
      : Segment2DUtil.nexusPoint(section.__start, section.__end, p, digits);
  }

  /** The section between two of its points, or beyond its ends as its line or circle runs on. */
  static between(section: Section, from: PointLike, to: PointLike): Section {
    return ShapeSectionUtil.isArc(section)
      ? new Arc2D(from, to, section.__center, section.__clockwise)
      : new Vector2D(from, to);
  }

  /** The point of the section nearest to p. */
  static nearest(section: Section, p: PointLike): Point {
    return ShapeSectionUtil.isArc(section)
      ? Arc2DUtil.nearest(section, p)
      : Segment2DUtil.nearest(section.__start, section.__end, p);
  }

  static distance(section: Section, p: PointLike): number {
    return Point.distance(ShapeSectionUtil.nearest(section, p), p);
  }

  /** Two segments on one line, or two arcs of one circle. */
  static aligned(a: Section, b: Section, digits: number): boolean {
    if (ShapeSectionUtil.isArc(a)) return ShapeSectionUtil.isArc(b) && Circle2DUtil.nexus(a, b, digits) === 3;
    return !ShapeSectionUtil.isArc(b) && Line2DUtil.nexus(a, b, digits) === 0;
  }
}
