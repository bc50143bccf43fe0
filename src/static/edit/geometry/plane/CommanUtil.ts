import type { EngineRing } from '../lib/tooler';
import { Arc2D } from './Arc2D';
import { Arc2DUtil } from './Arc2DUtil';
import { Point } from './Point';
import type { PointLike } from './Point';
import { ShapeSectionUtil } from './ShapeSectionUtil';
import { Shape2D } from './Shape2D';
import { Vector2D } from './Vector2D';

/** A section as plans are exported: a segment's ends, or an arc's ends, centre and clockwise flag. */
export type PlainSection =
  [start: PointLike, end: PointLike] | [start: PointLike, end: PointLike, center: PointLike, clockwise: boolean];

/** Distance in mm between the points that stand for an arc. */
const ARC_STEP = 150;

/** Outlines as plain arrays, and back. */
export class CommanUtil {
  static arrayToShape(sections: readonly PlainSection[]): Shape2D {
    return new Shape2D(
      sections.map((section) => (section.length === 4 ? new Arc2D(...section) : new Vector2D(section[0], section[1]))),
    );
  }

  static shapeToArray(shape: Shape2D): PlainSection[] {
    return shape.sections.map((section) =>
      ShapeSectionUtil.isArc(section)
        ? [section.start, section.end, section.center, section.clockwise]
        : [section.start, section.end],
    );
  }

  static shapeToPointArr(shape: Shape2D): Point[] {
    return shape.sections.flatMap((section) =>
      ShapeSectionUtil.isArc(section) ? Arc2DUtil.points(section, ARC_STEP) : [section.start],
    );
  }

  /** The edges of each ring, the last one back to its first point. */
  static parseArray(rings: readonly EngineRing[]): [Point, Point][][] {
    return rings.map((ring) =>
      ring.map((from, i) => {
        const to = ring[(i + 1) % ring.length]!;
        return [new Point(from.X, from.Y), new Point(to.X, to.Y)];
      }),
    );
  }
}
