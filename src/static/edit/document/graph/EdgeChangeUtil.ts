import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';
import type { Section } from '@edit/geometry/plane/Shape2D';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { PartUtil } from '../parts/PartUtil';
import { planOf } from '../profiles/inPlan';
import type { AreaData } from './AreaData';
import { AreaUtil } from './AreaUtil';
import type { EdgeArcData } from './EdgeArcData';
import type { EdgeData } from './EdgeData';
import { EdgeLapUtil } from './EdgeLapUtil';
import { EdgeUtil } from './EdgeUtil';
import { isArc, isComplex } from './kinds';
import type { VertexData } from './VertexData';

export type Axis = 'x' | 'y';

/** Half a millimetre: lines that meet there at an end don't cross. */
const DRAWN = 0;

/** Tries changes of edges on copies of their lines, before a command makes them. */
export class EdgeChangeUtil extends NoInstance {
  // --- moves ---

  /**
   * The edge's line when everything at a place on the axis moves; none when an end would leave the edge it laps onto.
   * @param moved lines of edges that move along
   */
  static calcGeomAfterMove(
    edge: EdgeData,
    axis: Axis,
    amount: number,
    position: number,
    moved: ReadonlyMap<EdgeData, Section> = new Map(),
  ): Section | null {
    const { p1, p2 } = edge;
    if (!p1 || !p2) return null;
    const other = axis === 'x' ? 'y' : 'x';
    const [start, end] = [p1, p2].map((vertex) => {
      const point = new Point(vertex.x, vertex.y);
      if (!EdgeLapUtil.movesAlong(vertex, edge, axis, position)) return point;
      point[axis] += amount;
      const { lapEdge } = vertex;
      // On a straight edge that runs along the axis' crossing direction the end stays at its height.
      const across = axis === 'x' ? 'vertical' : 'horizontal';
      if (lapEdge && (isArc(lapEdge) || lapEdge.direction !== across))
        point[other] = EdgeChangeUtil.eval(moved.get(lapEdge) ?? lapEdge.geom, axis, point[axis], point[other]);
      return point;
    }) as [Point, Point];
    if (![start.x, start.y, end.x, end.y].every(Number.isFinite)) return null;
    if (!isArc(edge)) return new Vector2D(start, end);
    const { arcHeight, clockwise } = edge as EdgeArcData;
    return arcOver(edge, arcHeight, clockwise, start, end);
  }

  /**
   * The other coordinate of a line where it has this one; not a number where it has none.
   * @param near chooses between two places of an arc
   */
  static eval(line: Section, axis: Axis, value: number, near = 0): number {
    if (!ShapeSectionUtil.isArc(line)) {
      const found = axis === 'x' ? Line2DUtil.evalY(line, value) : Line2DUtil.evalX(line, value);
      return Number.isFinite(found) ? found : NaN;
    }
    const [one = NaN, two = one] =
      (axis === 'x'
        ? Arc2DUtil.evalY(line, value, DesignConsts.ACCURACY)
        : Arc2DUtil.evalX(line, value, DesignConsts.ACCURACY)) ?? [];
    return MathUtil.near(near, one, two);
  }

  /** Where two lines meet; nowhere when they run on one line or circle. */
  static intersect(a: Section, b: Section, digits: number): Point[] {
    const { isArc } = ShapeSectionUtil;
    if (isArc(a)) return (isArc(b) ? Arc2DUtil.intersect(a, b, digits) : Arc2DUtil.intersectVector(a, b, digits)) ?? [];
    if (isArc(b)) return Arc2DUtil.intersectVector(b, a, digits) ?? [];
    const hit = Segment2DUtil.intersect(a.start, a.end, b.start, b.end, digits);
    return hit ? [hit] : [];
  }

  /** Whether one of the lines crosses an edge or lies on it. Meeting at an end is neither. */
  static calculateIntersect(edges: readonly EdgeData[], ...lines: (Section | readonly Section[])[]): boolean {
    const fixed = edges.map((edge) => edge.geom);
    return lines.flat().some((line) => fixed.some((other) => coincide(line, other) || cross(line, other)));
  }

  /** Whether the edges can move without crossing others in the area or losing a bar that they end on. */
  static calculateEdgePositionChangable(
    edges: readonly EdgeData[],
    area: AreaData,
    axis: Axis,
    amount: number,
    position: number,
  ): boolean {
    const moved = new Map<EdgeData, Section>();
    let waiting = edges;
    while (waiting.length) {
      // Edges that others lap onto go first; where they lap in a circle, none can.
      const lapped = (edge: EdgeData): boolean =>
        [edge.p1?.lapEdge, edge.p2?.lapEdge].some((other) => other && other !== edge && waiting.includes(other));
      const free = waiting.filter((edge) => !lapped(edge));
      for (const edge of free.length ? free : waiting) {
        const line = EdgeChangeUtil.calcGeomAfterMove(edge, axis, amount, position, moved);
        if (!line) return false;
        moved.set(edge, line);
      }
      waiting = waiting.filter((edge) => !moved.has(edge));
    }
    const isOnBar = (end: VertexData | null, place: PointLike): boolean =>
      !end?.lapEdge || EdgeLapUtil.isOnBar(end, place, moved.get(end.lapEdge));
    if (![...moved].every(([{ p1, p2 }, line]) => isOnBar(p1, line.start) && isOnBar(p2, line.end))) return false;
    const others = EdgeUtil.retrieveEdgesInArea(area, { wholeOnly: true }).filter((edge) => !moved.has(edge));
    return !EdgeChangeUtil.calculateIntersect(others, [...moved.values()]);
  }

  // --- arcs ---

  /** Whether the arc finds room at another signed height. */
  static calculateArcHeightChangable(edge: EdgeArcData, height: number): boolean {
    const turned = height * edge.arcHeight < 0;
    return hasRoom(edge, height, turned !== edge.clockwise);
  }

  /** Whether a straight edge finds room as an arc of the usual height. */
  static calculateArcChangable(edge: EdgeData): boolean {
    const reversed = EdgeChangeUtil.bulgesBack(edge);
    const height = EdgeUtil.calculateArcHeight(edge);
    return hasRoom(edge, reversed ? -height : height, reversed);
  }

  /** A side of a frame bulges outward as an arc, a mullion upward, whichever way it was drawn. */
  static bulgesBack({ p1, p2, superPart }: EdgeData): boolean {
    return superPart !== null && isPart(superPart, PartCode.SECTION_STICK) && p1!.x > p2!.x;
  }

  /** Whether the user may make an arc of the edge, or a straight edge of an arc. */
  static retrieveCodeChangable(edge: EdgeData): boolean {
    return arcChangable(edge, true);
  }

  static retrieveArcHeightChangable(edge: EdgeData): boolean {
    return arcChangable(edge, false);
  }
}

/** The arc of a signed height between two points; none without a height. */
function arcOver(edge: EdgeData, height: number, clockwise: boolean, start: PointLike, end: PointLike): Arc2D | null {
  const chord = Point2DUtil.distance(start, end);
  if (!height || !chord) return null;
  const radius = (chord ** 2 / 4 + height ** 2) / (2 * height); // signed like the height
  const outward = Point2DUtil.angle(start, end) - (planOf(edge)?.offsetAngle ?? Math.PI / 2);
  const center = Point2DUtil.offset(Point.interpolate(start, end, 0.5), outward, height - radius);
  return new Arc2D(start, end, center, clockwise);
}

function hasRoom(edge: EdgeData, height: number, clockwise: boolean): boolean {
  const area = (edge.parent ?? edge).area?.superArea;
  if (!area) return true;
  const arc = arcOver(edge, height, clockwise, edge.p1!, edge.p2!);
  const others = EdgeUtil.retrieveEdgesInArea(area, { wholeOnly: true }).filter((other) => other !== edge);
  return arc !== null && !EdgeChangeUtil.calculateIntersect(others, arc);
}

function coincide(a: Section, b: Section): boolean {
  const same = (p: PointLike, q: PointLike): boolean => Point2DUtil.equal(p, q, DesignConsts.ACCURACY);
  const forth = same(a.start, b.start) && same(a.end, b.end);
  const back = same(a.start, b.end) && same(a.end, b.start);
  if (!ShapeSectionUtil.isArc(a)) return !ShapeSectionUtil.isArc(b) && (forth || back);
  if (!ShapeSectionUtil.isArc(b) || !same(a.center, b.center)) return false;
  return a.clockwise === b.clockwise ? forth : back;
}

function cross(a: Section, b: Section): boolean {
  const ends = [a.start, a.end, b.start, b.end];
  return EdgeChangeUtil.intersect(a, b, DesignConsts.ACCURACY).some(
    (hit) => !ends.some((end) => Point2DUtil.equal(hit, end, DRAWN)),
  );
}

function arcChangable(edge: EdgeData, needsEnabled: boolean): boolean {
  const { parent, superPart } = edge;
  if (parent && (parent.parent || !isComplex(parent))) return false;
  if (!superPart || (needsEnabled && !(isPart(superPart, PartUtil.SECTIONS) && superPart.enableArc))) return false;
  if (isPart(superPart, PartCode.SECTION_FRAME)) {
    const { area } = parent ?? edge;
    const frame = superPart.frame;
    if (!area || !frame || area.hasLeafOrFan || area.numChildren) return false;
    if (needsEnabled && isOnlyArc(edge, area)) return false;
    return !PartUtil.retrieveFrameSideHost(frame, EdgeUtil.retrieveSideInArea(edge, area));
  }
  if (!isPart(superPart, PartCode.SECTION_STICK)) return false;
  const sides = AreaUtil.findSideAreasByStickEdge(edge);
  return sides.length === 2 && !EdgeLapUtil.isLaped(edge) && sides.every((side) => bendable(edge, side));
}

/** An area beside a mullion that is empty, undivided and would keep a shape when the mullion bends. */
function bendable(edge: EdgeData, area: AreaData): boolean {
  return !area.hasLeafOrFan && !area.numChildren && !isOnlyArc(edge, area);
}

/** Whether the edge is the arc over a chord: straight, it would lie on that and leave no room between them. */
function isOnlyArc(edge: EdgeData, area: AreaData): boolean {
  return isArc(edge) && area.edges.length === 2 && AreaUtil.numArcEdge(area) === 1;
}
