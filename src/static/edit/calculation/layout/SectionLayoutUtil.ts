import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { LayoutData } from '@edit/document/graph/LayoutData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { CalculateUtil } from '@edit/document/plan/CalculateUtil';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import type { Line } from '@edit/document/profiles/ShapeLines';
import { ShapeUtil, type BarLines } from '@edit/document/profiles/ShapeUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';

/** Where a bar lies, and where its ends are cut. */
export interface BarLayout {
  layout: Partial<LayoutData>;
  cutA: Vector2D | null;
  cutB: Vector2D | null;
}

interface BarSides extends BarLines, Pick<BarLayout, 'cutA' | 'cutB'> {
  /** Of both sides, below 0 where the cuts have passed each other. */
  lengths: readonly [number, number];
}

const CORNER_BARS: readonly string[] = [PartCode.SECTION_CORNER, PartCode.SECTION_CORNER_ACCESS];
/** Shorter lengths, in mm, count as none. */
const SHORTEST = 0.005;
/** Digits of an angle in degrees: rounding must not turn a bar at 0 to one at 360. */
const ANGLE = 6;
const TURN = 2 * Math.PI;

/** Lays out bars in the 3D mode: lengths in mm, angles in degrees. */
export class SectionLayoutUtil extends NoInstance {
  /** None for a bar without an edge. One without room between its neighbours has a place, but no length. */
  static calculateBar(section: PartSectionData): BarLayout | null {
    const { profile, sapwood, number } = section;
    const sides = SectionLayoutUtil.calculateSides(section);
    if (!sides) return null;
    const { start, end, cutA, cutB, lengths, reverse, sign } = sides;
    const room = Math.max(...lengths);
    const visible = room > SHORTEST && Math.min(...lengths) > -SHORTEST;

    // The profile's own start line leads; on a mirrored bar that is the one farther from the edge.
    const [wLine, other] = sign === -1 ? [end, start] : [start, end];
    const line = SectionLayoutUtil.spanBoth(ShapeUtil.getGeomSection(section, 'XYD', reverse)!, wLine, other);
    const { __start: from, __end: to } = line;

    const origin = (CORNER_BARS.includes(section.code) ? section.corner : section.frame)?.layout;
    const direction = MathUtil.radianToAngle(Point2DUtil.angle(from, to));
    return {
      layout: {
        visible,
        room,
        meshScaleX: SapwoodUtil.retrieveScale(sapwood, profile, 'x', number, reverse),
        meshScaleY: SapwoodUtil.retrieveScale(sapwood, profile, 'y', number),
        meshRotation: SapwoodUtil.retrieveRotation(sapwood, profile, number, -reverse) + 0,
        wLine,
        line,
        length: visible ? MathUtil.float(Point.distance(from, to), 2) : 0,
        x: from.x - (origin?.offsetX ?? 0),
        y: SapwoodUtil.retrieveOffset(sapwood, profile, 'y', number),
        z: from.y - (origin?.offsetZ ?? 0),
        rotationY: MathUtil.moduloAngle(MathUtil.float(90 - direction, ANGLE)),
        isArc: ShapeSectionUtil.isArc(line),
        ...(ShapeSectionUtil.isArc(line) && {
          arcHeight: riseOf(line),
          arcLength: visible ? Arc2DUtil.Length(line) : 0,
        }),
      },
      cutA,
      cutB,
    };
  }

  /** The two long sides of a bar from cut to cut. */
  static calculateSides(section: PartSectionData): BarSides | null {
    const { lapA, lapB } = section;
    const lines = ShapeUtil.getBarLines(section);
    if (!lines) return null;
    const { start, end } = lines;
    const cutA = lapA && ShapeUtil.resolveCorner(lapA, start, end);
    const cutB = lapB && ShapeUtil.resolveCorner(lapB, start, end);
    const near = ShapeUtil.resolveLine(start, cutA?.__start ?? start.__start, cutB?.__start ?? start.__end);
    const far = ShapeUtil.resolveLine(end, cutA?.__end ?? end.__start, cutB?.__end ?? end.__end);
    const lengths = [lengthOf(start, near), lengthOf(end, far)] as const;
    return { ...lines, start: near, end: far, cutA, cutB, lengths };
  }

  /** A bar's own line, made as long as the farther of its two sides. */
  static spanBoth(own: Line, main: Line, other: Line): Line {
    if (ShapeSectionUtil.isArc(main) && ShapeSectionUtil.isArc(other)) {
      const { __h: h, __k: k, rnum, clockwise } = main;
      const [first, last] = clockwise ? [Math.max, Math.min] : [Math.min, Math.max];
      const from = first(main.radianStart, near(other.radianStart, main.radianStart));
      const to = last(main.radianEnd, near(other.radianEnd, main.radianEnd));
      return new Arc2D(rnum, h, k, from, to, clockwise);
    }
    const foot = (point: Point): Point => Line2DUtil.projectPoint(own as Vector2D, point);
    let [from, to] = [foot(main.__start), foot(main.__end)];
    const middle = Point.interpolate(from, to, 0.5);
    const half = Point.distance(from, to) / 2;
    const [first, last] = [foot(other.__start), foot(other.__end)];
    if (Point.distance(first, middle) > half) from = first;
    if (Point.distance(last, middle) > half) to = last;
    return new Vector2D(from, to);
  }

  /** The bar of a corner post stands where the post does; only its length and its sides are its own. */
  static calculateCornerBar(section: PartSectionData, corner: PartCornerData): Partial<LayoutData> {
    const next = CalculateUtil.getPartChainList(corner)[1];
    return {
      length: section.edge?.length ?? 0,
      meshScaleX: next && next === corner.rigupRight ? -1 : 1,
      // Where the run turns outwards, the next frame stands outside its inner line, and the post on the room's side.
      meshScaleY: corner.angle > 180 ? -1 : 1,
      rotationY: section.edge?.direction === 'horizontal' ? 90 : 0,
    };
  }
}

/** The same direction, counted within half a turn of another one. */
const near = (angle: number, to: number): number => angle + TURN * Math.round((to - angle) / TURN);

/** @param cut what is left of the line */
function lengthOf(line: Line, cut: Line): number {
  const length = ShapeSectionUtil.isArc(cut) ? Arc2DUtil.Length(cut) : Point.distance(cut.__start, cut.__end);
  return ShapeUtil.runsBack(line, cut) ? -length : length;
}

/** Height over the chord, positive for a clockwise arc. */
function riseOf(arc: Arc2D): number {
  const middle = Point2DUtil.offset(arc.__center, (arc.radianStart + arc.radianEnd) / 2, arc.rnum);
  return Point.distance(Point.interpolate(arc.__start, arc.__end, 0.5), middle) * (arc.clockwise ? 1 : -1);
}
