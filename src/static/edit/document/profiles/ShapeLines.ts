import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Circle2DUtil } from '@edit/geometry/plane/Circle2DUtil';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import type { Section } from '@edit/geometry/plane/Shape2D';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { Vector2DUtil } from '@edit/geometry/plane/Vector2DUtil';

/** One line of a bar or fill: a directed segment or an arc. */
export type Line = Section;

/** Width of the strip beside an edge by which a side is dragged, in mm. */
const SIDE = 60;
/** Sine of the angle below which two segments run alike: their meeting point would lie anywhere. */
const PARALLEL = 1e-4;
/** Digits to which a point counts as lying on an arc and a segment. */
const MEETING = 1;

/** Radius, in mm, below which an arc is a point: ends that were found on it are off its circle. */
const POINT = 1;

const { isArc } = ShapeSectionUtil;

/** Where one side of an outline ends and the next one starts; the same point unless the two don't meet. */
interface Corner {
  end: Point;
  start: Point;
}

/** Moves, cuts and joins the lines of bars and fills. Each answer is new; lengths in mm. */
export abstract class ShapeLines extends NoInstance {
  /**
   * The line moved sideways.
   * @param reverse runs the answer the other way
   * @param angle from the line's direction to where it moves: a quarter turn, whose sign follows the plan's coordinates
   */
  static offset(line: Line, distance: number, reverse = false, angle = Math.PI / 2): Line {
    const by = MathUtil.float(distance, DesignConsts.ACCURACY);
    if (isArc(line)) {
      const outward = line.clockwise === angle > 0;
      const radius = Math.max(0, line.rnum + (outward ? by : -by));
      const { __h: h, __k: k, __radianStart: from, __radianEnd: to } = line;
      const moved = by ? new Arc2D(radius, h, k, from, to, line.clockwise) : line;
      return reverse ? ShapeSectionUtil.reverse(moved) : moved.clone();
    }
    const { __start: start, __end: end } = line;
    const way = line.angle + angle;
    const dx = MathUtil.float(by * Math.cos(way), DesignConsts.ACCURACY);
    const dy = MathUtil.float(by * Math.sin(way), DesignConsts.ACCURACY);
    return reverse
      ? new Vector2D(end.x + dx, end.y + dy, start.x + dx, start.y + dy)
      : new Vector2D(start.x + dx, start.y + dy, end.x + dx, end.y + dy);
  }

  /** Segments count as endless. Of several points the one nearest to the reference. */
  static intersect(a: Line, b: Line, reference: PointLike = b.__start): Point | null {
    if (isArc(a))
      return isArc(b) ? ShapeLines.intersectArcArc(a, b, reference) : ShapeLines.intersectArcLine(a, b, reference);
    if (isArc(b)) return ShapeLines.intersectArcLine(b, a, reference);
    return ShapeLines.isParallel(a, b) ? null : Line2DUtil.intersect(a, b);
  }

  static isParallel(a: Vector2D, b: Vector2D): boolean {
    return Math.abs(Vector2DUtil.crossProduct(a, b)) <= PARALLEL * a.length * b.length;
  }

  /** Where the arc meets the segment; when it doesn't, where its circle meets the segment's line. */
  static intersectArcLine(arc: Arc2D, line: Vector2D, reference: PointLike): Point | null {
    if (!arc.rnum) return ShapeLines.containsPoint(line, arc.__center) ? arc.__center.clone() : null;
    const hits = Arc2DUtil.intersectVector(arc, line, MEETING) ?? Circle2DUtil.intersectLine(arc, line, MEETING);
    return nearest(hits, reference);
  }

  static intersectArcArc(a: Arc2D, b: Arc2D, reference: PointLike): Point | null {
    return nearest(Arc2DUtil.intersect(a, b, MEETING) ?? Circle2DUtil.intersect(a, b, MEETING) ?? [], reference);
  }

  /** On an arc, give or take 2 mm. */
  static containsPoint(line: Line, point: PointLike): boolean {
    return ShapeSectionUtil.holds(line, point, DesignConsts.ACCURACY);
  }

  /** The line cut, or run on, to new ends. */
  static resolveLine(line: Line, start: PointLike, end: PointLike): Line {
    if (isArc(line) && line.rnum < POINT) {
      const { __center: center, __h: h, __k: k, clockwise, rnum } = line;
      return new Arc2D(rnum, h, k, Point2DUtil.angle(center, start), Point2DUtil.angle(center, end), clockwise);
    }
    const cut = ShapeSectionUtil.between(line, start, end);
    return isArc(cut) ? ShapeLines.resolveArc(line, cut) : cut;
  }

  /** Whether a line that was cut to new ends runs against its old way: what cuts it has left no room between. */
  static runsBack(line: Line, cut: Line): boolean {
    const { __start: from, __end: to } = line;
    const { __start: first, __end: last } = cut;
    return (to.x - from.x) * (last.x - first.x) + (to.y - from.y) * (last.y - first.y) < 0;
  }

  /** An arc whose ends have changed places runs the short way between them, not round the rest of its circle. */
  static resolveArc(line: Line, arc: Arc2D): Arc2D {
    const degrees = ({ __start: from, __end: to }: Line): number =>
      Math.round(MathUtil.radianToAngle(Point2DUtil.angle(from, to)));
    const turn = MathUtil.moduloAngle(degrees(arc) - degrees(line));
    const turned = turn >= 90 && turn <= 270;
    return turned ? new Arc2D(arc.__start, arc.__end, arc.__center, !arc.clockwise) : arc;
  }

  /**
   * Lets the sides of an outline, given in order, meet at its corners. Sides that don't meet are joined by a segment;
   * those without length are left out.
   */
  static closeOutline(lines: readonly Line[]): Line[] {
    const sides = lines.filter(hasLength);
    const corners = cornersOf(sides);
    return sides.flatMap((side, i) => {
      const next = corners[(i + 1) % sides.length]!;
      const cut = ShapeLines.resolveLine(side, corners[i]!.start, next.end);
      return isOpen(next) ? [cut, new Vector2D(next.end, next.start)] : [cut];
    });
  }

  /** The closed outline as points. */
  static calculateIntersectionShape(lines: readonly Line[]): Point[] {
    if (lines.some(isArc)) return ShapeLines.getPoints(ShapeLines.closeOutline(lines));
    const corners = cornersOf(lines.filter(hasLength));
    return corners.flatMap(({ start }, i) => {
      const next = corners[(i + 1) % corners.length]!;
      return isOpen(next) ? [start, next.end] : start;
    });
  }

  /** The points of lines that follow each other in a ring: corners, and the inner points of arcs. */
  static getPoints(lines: readonly Line[]): Point[] {
    const { arcSegment } = DWConfig.instance;
    return lines.flatMap((line) => {
      if (!isArc(line)) return [line.start];
      return Arc2DUtil.points(line, arcSegment).filter(
        (point) => !Point2DUtil.equal(point, line.__end, DesignConsts.ACCURACY),
      );
    });
  }

  static calcRect(points: readonly PointLike[]): Rectangle {
    const xs = points.map(({ x }) => x);
    const ys = points.map(({ y }) => y);
    const left = Math.min(...xs);
    const top = Math.min(...ys);
    return points.length ? new Rectangle(left, top, Math.max(...xs) - left, Math.max(...ys) - top) : new Rectangle();
  }

  /** What the lines cover, the bulges of arcs included. */
  static calcLineRect(lines: readonly Line[]): Rectangle {
    const points = lines.flatMap((line) => {
      const ends: PointLike[] = [line.__start, line.__end];
      if (!isArc(line)) return ends;
      const { __h: h, __k: k, rnum: r } = line;
      const quarters = [new Point(h - r, k), new Point(h + r, k), new Point(h, k - r), new Point(h, k + r)];
      return [...ends, ...quarters.filter((point) => ShapeLines.containsPoint(line, point))];
    });
    return ShapeLines.calcRect(points);
  }

  /** The strip outside a side that runs from p1 to p2, clockwise round its area. */
  static getSidePoints(p1: PointLike, p2: PointLike): Point[] {
    const across = Point2DUtil.angle(p1, p2) + Math.PI / 2;
    const at = ({ x, y }: PointLike): Point => new Point(x, y);
    return [at(p1), at(p2), Point2DUtil.offset(p2, across, -SIDE), Point2DUtil.offset(p1, across, -SIDE)];
  }
}

/** At equal distance the later point. */
function nearest(points: readonly Point[], reference: PointLike): Point | null {
  return points.reduce<Point | null>((best, point) => {
    if (!best) return point;
    const nearer = Point2DUtil.distance(best, reference) - Point2DUtil.distance(point, reference);
    return nearer > 0 || MathUtil.isZero(nearer, DesignConsts.ACCURACY) ? point : best;
  }, null);
}

const hasLength = ({ __start: start, __end: end }: Line): boolean =>
  !Point2DUtil.equal(start, end, DesignConsts.ACCURACY);

const isOpen = ({ end, start }: Corner): boolean =>
  end !== start && !Point2DUtil.equal(end, start, DesignConsts.ACCURACY);

/** Those at which the sides of an outline start. */
const cornersOf = (sides: readonly Line[]): Corner[] => sides.map((side, i) => cornerOf(sides.at(i - 1)!, side));

function cornerOf(before: Line, next: Line): Corner {
  const meeting = ShapeLines.intersect(before, next);
  if (meeting) return { end: meeting, start: meeting };
  const start = next.start;
  const inLine = !isArc(before) && !isArc(next) && Line2DUtil.nexusPoint(before, start, DesignConsts.ACCURACY) === 0;
  return { end: inLine ? start : before.end, start };
}
