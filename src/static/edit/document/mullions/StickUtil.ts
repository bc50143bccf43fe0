import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import type { TemplateStickData } from '@edit/catalog/templates/TemplateStickData';
import { AreaCode } from '@edit/codes/AreaCode';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Line2D } from '@edit/geometry/plane/Line2D';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import type { Section } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import type { AreaData } from '../graph/AreaData';
import { AreaUtil } from '../graph/AreaUtil';
import type { EdgeData } from '../graph/EdgeData';
import { EdgeUtil } from '../graph/EdgeUtil';
import { isComplex } from '../graph/kinds';
import { PartUtil } from '../parts/PartUtil';
import { OpenPlan } from '../plan/OpenPlan';
import type { PartSectionStickData } from './PartSectionStickData';
import type { PartStickData } from './PartStickData';

/** Crossings and corners nearer than this are the same, in mm. */
const SAME_PLACE = 1;

/** One stroke adds at most so many mullions. */
const MOST = 10;

/** Where a line through the design needs a mullion: the opening that it divides, and its ends. */
export interface Crossing {
  readonly area: AreaData;
  readonly sp: Point;
  readonly ep: Point;
}

/** What every operation on mullions decides the same way. */
export class StickUtil extends NoInstance {
  /** Places of mullions by their component code. */
  static readonly POSITIONS: Readonly<Record<string, string>> = { ST: 'S_X', HT: 'H_X' };

  /** @param numSegments of a polyline, which gets each of its bars once for every segment */
  static createData(template: TemplateStickData, deep = true, numSegments = 1): PartStickData {
    const stick = PartUtil.construct(PartCode.STICK, template.generatePartRaw());
    const free = template.shape === 'free';
    const templates = (deep && template.children) || [];
    const bars = free ? templates.filter((child) => !PartUtil.AREA_PARTS.has(child.code)) : templates;
    PartUtil.createChildren(stick, bars, numSegments, 'T', () => free);
    return stick;
  }

  static retrieveNumber(shape: string): string {
    return shape === 'line_v' ? 'ST' : 'HT';
  }

  static retrievePosition(number: string): string | undefined {
    return StickUtil.POSITIONS[number];
  }

  // --- where a mullion ends ---

  /**
   * The edge that a mullion laps onto when it starts at a corner of the area: of the two that meet there the one that
   * carries it better.
   * @param next the point it heads for
   */
  static getLapEdge(start: PointLike, next: PointLike, area: AreaData): EdgeData | null {
    const [into, from] = AreaUtil.findRelativeEdgesByPoint(area, start);
    if (!into || !from) return (into ?? from)?.superEdge ?? null;
    const heading = Point2DUtil.angle(start, next);
    // Both edges as seen from the corner.
    const toInto = between(heading, into.angle + Math.PI);
    const toFrom = between(heading, from.angle);
    return choose(into, from, toInto, toFrom).superEdge;
  }

  // --- what belongs together ---

  /** Whether an area beside the mullion is divided or filled. */
  static containsSub(stick: PartStickData): boolean {
    const sides = stick.edge ? AreaUtil.findSideAreasByStickEdge(stick.edge) : [];
    return sides.some((area) => area.numChildren > 0 || area.hasLeafOrFan);
  }

  /** The mullions that can't stay without this one, itself last. */
  static findRelativeSticksToDel(stick: PartStickData): PartStickData[] {
    const { edge, frame } = stick;
    if (!edge || !frame) return [stick];
    const candidates = EdgeUtil.retrieveStickEdgesInFrame(frame).filter((other) => other !== edge);
    const found = [edge];
    StickUtil.findLapStickEdges(edge, candidates, found);
    const sticks = found.flatMap((each) => each.parts.filter((part) => isPart(part, PartCode.STICK)));
    return [...new Set(sticks)].reverse();
  }

  /** Adds the mullion edges that end on this one, directly or by way of others, and those that divide the areas beside it. */
  static findLapStickEdges(edge: EdgeData, candidates: readonly EdgeData[], found: EdgeData[]): void {
    for (const area of new Set(AreaUtil.findSideAreasByStickEdge(edge))) StickUtil.findSubEdgeInSubArea(area, found);
    if (isComplex(edge)) {
      for (const child of edge.children?.toArray() ?? []) StickUtil.findLapStickEdges(child, candidates, found);
      return;
    }
    for (const lapping of candidates.filter((other) => lapsOnto(other, edge)).map(whole)) {
      if (found.includes(lapping)) continue; // already followed: mullions can lap in a circle
      found.push(lapping);
      StickUtil.findLapStickEdges(lapping, candidates, found);
    }
  }

  /** Adds the edges that divide an empty area and the areas below it. */
  static findSubEdgeInSubArea(area: AreaData, found: EdgeData[]): void {
    if (area.hasLeafOrFan || !area.splits.length) return;
    for (const split of area.splits) if (!found.includes(split)) found.push(split);
    for (const child of area.children ?? []) StickUtil.findSubEdgeInSubArea(child, found);
  }

  /** The mullion edges of the same frame that end on this very edge. */
  static findFirstLapStickEdges(edge: EdgeData): EdgeData[] {
    const frame = edge.superPart?.frame;
    const edges = frame ? EdgeUtil.retrieveStickEdgesInFrame(frame) : [];
    return [...new Set(edges.filter((other) => lapsOnto(other, edge)).map(whole))];
  }

  // --- base lines ---

  /** Whether both sides of the bar have opening leaves, or neither has. */
  static isSameSideType(bar: PartSectionStickData): boolean {
    const { edge } = bar;
    const left: AreaData[] = [];
    const right: AreaData[] = [];
    if (edge) AreaUtil.getEdgeSideArea(edge, left, right, edge);
    return StickUtil.getLeafTypes(left) === StickUtil.getLeafTypes(right);
  }

  /** Whether some area holds an opening leaf. */
  static getLeafTypes(areas: readonly AreaData[]): boolean {
    return areas.some((area) =>
      area.parts?.toArray().some((part) => isPart(part, PartCode.LEAF) && part.type === LeafType.ACTIVE),
    );
  }

  /**
   * Places the bar across its edge as the series wants it beside opening leaves.
   * @param site 1 start line, 2 centre, 3 visible line, 4 the reverse visible line, 5 end line
   * @param side which side the opening leaf is on
   */
  static optimizeBaseLine(bar: PartSectionStickData, site: number, side: boolean): void {
    const { XQS, XZZ, XZJ, XJG, XFJ } = BaseLabel;
    if (site === 1 || site === 5) {
      const start = side === (site === 1);
      bar.baselabel = start ? XQS : XZZ;
      bar.baseline = start ? 0 : 1;
    } else if (site === 3 || site === 4) {
      const label = side === (site === 3) ? XJG : XFJ;
      const { profile, land } = bar;
      bar.baselabel = label;
      bar.baseline = profile
        ? ProfileUtil.retrieveOffset(profile, XJG, 1, 1, 0, label === XJG ? 1 : -1) / land
        : Number(side);
    } else {
      bar.baselabel = XZJ;
      bar.baseline = 0.5;
    }
  }

  // --- a mullion through the whole design ---

  /**
   * Where a line through the design still needs a mullion. Each place is looked for when it is asked for: when mullions
   * are added on the way, the next one is found in the openings that are left.
   * @param drawn the ends of the drawn segment, in rising order
   */
  static *findCrossings(
    line: Line2D,
    drawn: readonly [PointLike, PointLike],
    scheme: SchemeStickData,
  ): Generator<Crossing, void> {
    const used: Point[] = [];
    while (used.length < MOST) {
      const next = StickUtil.findCrossing(line, drawn, scheme, used);
      if (!next) return;
      used.push(Point.interpolate(next.sp, next.ep, 0.5));
      yield next;
    }
  }

  /** @param used midpoints of those found before */
  private static findCrossing(
    line: Line2D,
    [p, q]: readonly [PointLike, PointLike],
    scheme: SchemeStickData,
    used: readonly PointLike[],
  ): Crossing | null {
    const axis = scheme.shape === 'line_h' ? 0 : 1;
    for (const leaf of OpenPlan.data?.ownAreas ?? []) {
      if (leaf.numChildren) continue;
      const area = leaf.code === AreaCode.STICK_FAN ? (leaf as AreaData & { parent: AreaData | null }).parent : leaf;
      const filled = area && PartUtil.retrieveLeafByArea(area);
      if (!area || (filled && filled.type !== LeafType.BRIGHT)) continue;
      const hits = Shape2DUtil.intersectLine(area.shape, line, 2) ?? [];
      // Rounding may put an upright line's two hits a hair beside each other.
      hits.sort((a, b) => (MathUtil.equal(a.x, b.x, 2) ? a.y - b.y : a.x - b.x));
      for (let i = 1; i < hits.length; i++) {
        const [sp, ep] = [hits[i - 1]!, hits[i]!];
        if (Point2DUtil.distance(sp, ep) < SAME_PLACE) continue; // the line only touches a corner
        const middle = Point.interpolate(sp, ep, 0.5);
        // Between two arms of an opening, or along the bar below one of them, there is nothing to divide.
        if (Shape2DUtil.nexusPoint(area.shape, middle, 2) !== 1) continue;
        if (used.some((point) => Point2DUtil.distance(point, middle) < SAME_PLACE)) continue;
        if (!StickUtil.checkLineHit(sp, ep, p, q, axis) || alongSide(area, sp, ep)) continue;
        return { area, sp, ep };
      }
    }
    return null;
  }

  /** Whether the span from v to m reaches the segment from p to q. @param axis 0 compares x, 1 compares y */
  static checkLineHit(v: PointLike, m: PointLike, p: PointLike, q: PointLike, axis: 0 | 1): boolean {
    const key = axis === 0 ? 'x' : 'y';
    const inside = (value: number): boolean => value >= p[key] && value <= q[key];
    return inside(v[key]) || inside(m[key]) || (v[key] <= p[key] && m[key] >= q[key]);
  }
}

const isLevel = (edge: EdgeData): boolean => edge.direction === 'horizontal';
const isUpright = (edge: EdgeData): boolean => edge.direction === 'vertical';

/** The angle between two directions in degrees, from 0 to 180. */
function between(a: number, b: number): number {
  const turn = MathUtil.moduloAngle(MathUtil.radianToAngle(a - b));
  return turn > 180 ? 360 - turn : turn;
}

/** How far the edge is off level, from 0 to 90 degrees. */
function slant(edge: EdgeData): number {
  const angle = between(edge.angle, 0);
  return angle > 90 ? 180 - angle : angle;
}

function choose(into: EdgeData, from: EdgeData, toInto: number, toFrom: number): EdgeData {
  const along = (angle: number): boolean => [0, 180].some((flat) => MathUtil.equal(angle, flat, DesignConsts.ACCURACY));
  if (MathUtil.equal(toInto, toFrom, DesignConsts.ACCURACY)) {
    if (isLevel(into) && isLevel(from)) {
      const ofFrame = (edge: EdgeData): boolean =>
        PartUtil.retrieveSectionMainByEdge(edge, 0, { superParts: true })?.code === PartCode.SECTION_FRAME;
      return !ofFrame(into) && ofFrame(from) ? from : into;
    }
    if (isLevel(into) || isLevel(from)) return isLevel(into) ? into : from;
    return slant(into) <= slant(from) ? into : from;
  }
  if (into.code !== from.code) return into.code === EdgeCode.LINE ? into : from;
  if (along(toInto)) return from;
  if (along(toFrom) || isLevel(into)) return into;
  if (isLevel(from)) return from;
  if (isUpright(into)) return into;
  if (isUpright(from)) return from;
  return toInto < toFrom ? into : from;
}

function lapsOnto(mullion: EdgeData, edge: EdgeData): boolean {
  return [mullion.p1, mullion.p2].some((vertex) => vertex?.lapEdge?.superEdge === edge);
}

/** A segment of a polyline goes with the whole. */
function whole(edge: EdgeData): EdgeData {
  return isComplex(edge.parent) ? edge.parent : edge;
}

/** Whether the span runs along a side of the area: it would cut nothing off. */
function alongSide(area: AreaData, from: PointLike, to: PointLike): boolean {
  const { sections, vertices } = area.shape;
  const holds = (side: Section): boolean =>
    [from, to].every((point) => ShapeSectionUtil.distance(side, point) < SAME_PLACE);
  if (sections.some((side) => !ShapeSectionUtil.isArc(side) && holds(side))) return true;
  const near = (point: PointLike): number =>
    vertices.findIndex((vertex) => Point2DUtil.distance(vertex, point) < SAME_PLACE);
  const [i, j] = [near(from), near(to)];
  if (i < 0 || j < 0) return false;
  const steps = Math.abs(i - j);
  return steps === 1 || steps === vertices.length - 1;
}
