import { AreaCode } from '@edit/codes/AreaCode';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { LeafType } from '@edit/codes/LeafType';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { FoundRecords } from '@edit/framework/records/KeyedCollection';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { JsonMap } from '@edit/framework/records/VO';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';
import type { Section } from '@edit/geometry/plane/Shape2D';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';
import type { PartFrameData } from '../frames/PartFrameData';
import { PartUtil } from '../parts/PartUtil';
import { OpenPlan } from '../plan/OpenPlan';
import { PlanMemo } from '../plan/PlanMemo';
import type { ProjectData } from '../plan/ProjectData';
import type { AreaData } from './AreaData';
import { ChildrenUtil } from './ChildrenUtil';
import type { EdgeArcData } from './EdgeArcData';
import { EdgeChangeUtil } from './EdgeChangeUtil';
import type { EdgeData } from './EdgeData';
import { isArc, isComplex, linesOf } from './kinds';
import type { VertexData } from './VertexData';

/** Height of an arc that was never given one, as a share of its chord. */
const DEFAULT_RISE = 1 / 8;
/**
 * Digits of an arc's centre. Where an arch runs on from a straight side, half a hundredth of a millimetre in its centre
 * would shift the joint by 2 mm.
 */
const CENTER = 6;
const ORIGIN = new Point();
const piecesOf = new PlanMemo('structure', (edge: EdgeData): FoundRecords<EdgeData> | null => {
  const pieces = edge.home?.find('parentID', edge.id) as readonly EdgeData[] | undefined;
  return pieces?.length ? KeyedCollection.of(pieces) : null;
});
/** Half a millimetre: how exactly edges are drawn onto each other. */
const DRAWN = 0;

/** The edges of the open plan: makes, enters and finds them, works out arcs, and answers how edges lie to each other. */
export class EdgeUtil extends NoInstance {
  /** Record classes by edge code, "" for every other code. Start-up fills it. */
  static readonly EDGES: Record<string, new (raw?: JsonMap) => EdgeData> = Object.create(null);

  // --- registry ---

  static createData(raw: JsonMap = {}): EdgeData {
    return new (EdgeUtil.EDGES[String(raw.code ?? '')] ?? EdgeUtil.EDGES['']!)(raw);
  }

  /** Enters an edge in the plan, by default with its pieces. */
  static registData(edge: EdgeData, deep = true): void {
    const children = (deep && edge.children?.toArray()) || [];
    OpenPlan.data?.edges.set(edge.id, edge);
    for (const child of children) EdgeUtil.registData(child);
    ChildrenUtil.settle(edge);
  }

  /** Takes an edge out of the plan, by default with its pieces; it keeps them and can come back. */
  static removeData(edge: EdgeData, deep = true): void {
    const children = (deep && edge.children?.toArray()) || [];
    if (deep) ChildrenUtil.detach(edge);
    for (const child of children) EdgeUtil.removeData(child);
    OpenPlan.data?.edges.delete(edge.id);
  }

  /** The edge with an id. A stored record is entered when its id is new; a known edge stays as it is. */
  static retrieveData(source: string | JsonMap | null | undefined): EdgeData | null {
    const edges = OpenPlan.data?.edges;
    const id = typeof source === 'object' ? source?.id : source;
    if (!edges || id == null || id === '') return null;
    const known = edges.get(String(id));
    if (known || typeof source !== 'object') return known ?? null;
    const edge = EdgeUtil.createData(source!);
    edges.set(edge.id, edge);
    return edge;
  }

  static retrieveChildren(edge: EdgeData): FoundRecords<EdgeData> | null {
    return piecesOf.get(edge);
  }

  /** The ends of all pieces and the apexes of the arcs among them, each once. */
  static retrieveVertexes(edge: EdgeData): PointLike[] {
    const points = (edge.children?.toArray() ?? []).flatMap((child) => [
      child.p1,
      child.p2,
      isArc(child) ? child.assist : null,
      ...EdgeUtil.retrieveVertexes(child),
    ]);
    return [...new Set(points)].filter((point) => point !== null);
  }

  // --- arcs ---

  /** The middle of the arc: the chord's middle, moved by the height. */
  static retrieveArcAssist(
    edge: EdgeData,
    height = isArc(edge) ? edge.arcHeight : edge.distance * DEFAULT_RISE,
  ): Point {
    return Point2DUtil.offset(edge.lineCenter, outward(edge), height);
  }

  /** None for an arc without height. */
  static retrieveArcCenter(edge: EdgeArcData): Point | null {
    const { arcHeight, distance } = edge;
    if (!arcHeight || !distance) return null;
    const radius = (distance ** 2 / 4 + arcHeight ** 2) / (2 * arcHeight); // signed like the height
    const { x, y } = Point2DUtil.offset(edge.assist, outward(edge), -radius);
    return new Point(MathUtil.float(x, CENTER), MathUtil.float(y, CENTER));
  }

  /** The signed height that belongs to the arc's centre and direction. */
  static calculateArcHeight(edge: EdgeData): number {
    const center = isArc(edge) ? edge.arcCenter : null;
    if (!center || !isArc(edge)) return edge.distance * DEFAULT_RISE;
    const { radianStart, radianEnd } = new Arc2D(edge.p1!, edge.p2!, center, edge.clockwise);
    const sweep = Math.abs(radianEnd - radianStart);
    const minor = sweep < Math.PI || MathUtil.equal(sweep, Math.PI, DesignConsts.ACCURACY);
    const toChord = Point2DUtil.distance(center, edge.lineCenter);
    const height = Point2DUtil.distance(center, edge.p1!) + (minor ? -toChord : toChord);
    return edge.clockwise === (planOf(edge)?.coords === 'a3d') ? height : -height;
  }

  /**
   * Works out all arcs anew, after vertices have moved or the coordinates were switched. The pieces of a divided arc take
   * its centre and find their own heights.
   */
  static updateArcsCenter(plan: ProjectData | null = OpenPlan.data): void {
    for (const edge of plan?.edges.find('code', String(EdgeCode.ARC)) ?? []) {
      const whole = !edge.parent || (edge.level === 1 && isComplex(edge.parent));
      if (!whole || !isArc(edge)) continue;
      edge.calculateArcCenter();
      if (edge.arcCenter)
        for (const child of edge.children?.toArray() ?? []) EdgeUtil.setEdgeArcCenter(child, edge.arcCenter);
    }
  }

  static setEdgeArcCenter(edge: EdgeData, center: PointLike): void {
    if (isArc(edge) && edge.p1 && edge.p2) {
      edge.arcCenter = center;
      edge.calculateArcHeight();
    }
    for (const child of edge.children?.toArray() ?? []) EdgeUtil.setEdgeArcCenter(child, center);
  }

  static retrieveArcGeom(edge: EdgeArcData): Arc2D {
    return new Arc2D(edge.p1 ?? ORIGIN, edge.p2 ?? ORIGIN, edge.arcCenter ?? edge.lineCenter, edge.clockwise);
  }

  static retrieveGeom(edge: EdgeData): Section {
    return edge.geom;
  }

  // --- directions and places ---

  /** Which side of the line through the edge a point lies on; 0 on it. */
  static side(edge: EdgeData, point: PointLike): -1 | 0 | 1 {
    return Segment2DUtil.side(edge.p1 ?? ORIGIN, edge.p2 ?? ORIGIN, point);
  }

  /** Whether both run the same way; their directions may differ by some hundredths of a radian. */
  static samedir(a: EdgeData, b: EdgeData): boolean {
    const turn = MathUtil.moduloAngle(a.angle - b.angle + Math.PI, true) - Math.PI;
    return MathUtil.isZero(turn, DesignConsts.ACCURACY);
  }

  /** Whether one of the edges runs upward on the canvas, or level to the right, and the other one doesn't. */
  static flip(a: EdgeData, b: EdgeData): boolean {
    const turned = ({ angle }: EdgeData): boolean => {
      const degrees = MathUtil.moduloAngle(MathUtil.radianToAngle(angle));
      return degrees === 0 || degrees > 180;
    };
    return turned(a) !== turned(b);
  }

  /** Whether the point lies on the edge; on an arc, give or take 2 mm. */
  static containsVertex(edge: EdgeData, point: PointLike): boolean {
    if (isComplex(edge))
      return edge.children?.toArray().some((child) => EdgeUtil.containsVertex(child, point)) ?? false;
    return ShapeSectionUtil.holds(edge.geom, point, DesignConsts.ACCURACY);
  }

  /** Whether the edge lies on the stretch of another one, of the same kind, between two points. */
  static contains(edge: EdgeData, whole: EdgeData, from: PointLike, to: PointLike): boolean {
    if (edge.code !== whole.code || !edge.p1 || !edge.p2) return false;
    const stretch = ShapeSectionUtil.between(whole.geom, from, to);
    const digits = isArc(whole) ? DRAWN : DesignConsts.ACCURACY;
    return [edge.p1, edge.p2].every((end) => ShapeSectionUtil.holds(stretch, end, digits));
  }

  /** Whether two edges in one piece cross or touch. */
  static intersect(a: EdgeData, b: EdgeData): boolean {
    const whole = ({ code }: EdgeData): boolean => code === EdgeCode.LINE || code === EdgeCode.ARC;
    if (!whole(a) || !whole(b)) return false;
    const digits = a.code === b.code ? DesignConsts.ACCURACY : 1;
    if (EdgeChangeUtil.intersect(a.geom, b.geom, digits).length) return true;
    // Straight edges on one line touch without a crossing.
    const endsOn = ({ p1, p2 }: EdgeData, line: EdgeData): boolean =>
      [p1, p2].some((end) => end !== null && EdgeUtil.containsVertex(line, end));
    return a.code === EdgeCode.LINE && b.code === EdgeCode.LINE && (endsOn(a, b) || endsOn(b, a));
  }

  /** The edge's place among the four sides of the area, else -1. */
  static retrieveSideInArea(edge: EdgeData, area: AreaData): number {
    return area.edges.length === 4 ? area.edges.indexOf(edge) : -1;
  }

  /** For logs. */
  static override toString({ index, p1, p2 }: EdgeData, dx = 0, dy = 0): string {
    const place = (point: PointLike): string => `(${point.x - dx},${point.y - dy})`;
    return `[index:${index}, ${place(p1 ?? ORIGIN)},${place(p2 ?? ORIGIN)}]`;
  }

  // --- lookups ---

  /**
   * Sides and splits of an area, polylines by their segments.
   * @param options.wholeOnly leaves out sides that are pieces of others
   * @param options.deep with those of all areas below it
   */
  static retrieveEdgesInArea(
    area: AreaData,
    { wholeOnly = false, deep = true }: { wholeOnly?: boolean; deep?: boolean } = {},
  ): EdgeData[] {
    const sides = wholeOnly ? area.edges.filter((edge) => edge.level === 0) : area.edges;
    const splits = area.splits.flatMap((split) => linesOf(split));
    const children = (deep && area.children) || [];
    return [...sides, ...splits, ...children.flatMap((child) => EdgeUtil.retrieveEdgesInArea(child, { wholeOnly }))];
  }

  /** The side between two corners of the area, whichever way it runs. */
  static findEdgeInAreaByVertexes(area: AreaData, a: VertexData, b: VertexData): EdgeData | null {
    const found = area.edges.find(({ p1, p2 }) => (p1 === a && p2 === b) || (p1 === b && p2 === a));
    return found ?? null;
  }

  /** All sides of the areas that the edges border, each once. */
  static findRelativeTopEdges(edges: readonly EdgeData[]): EdgeData[] {
    return [...new Set(edges.flatMap(({ area }) => area?.edges ?? []))];
  }

  /** The areas along the edge's pieces that hold parts. */
  static findNearestAreasHasLeaf(edge: EdgeData): AreaData[] {
    return (edge.children?.toArray() ?? []).flatMap((child) => [
      ...(child.area?.parts ? [child.area] : []),
      ...EdgeUtil.findNearestAreasHasLeaf(child),
    ]);
  }

  static retrieveStickEdgesInFrame(frame: PartFrameData): EdgeData[] {
    return PartUtil.retrieveSticksInFrame(frame)
      .map((stick) => stick.edge)
      .filter((edge) => edge !== null);
  }

  /** @param wholeOnly leaves out pieces of other edges; the segments of a polyline are whole */
  static retrieveEdgesByVertex(vertex: VertexData, wholeOnly = false): EdgeData[] {
    return (OpenPlan.data?.edges.toArray() ?? []).filter(
      ({ p1, p2, parent }) => (p1 === vertex || p2 === vertex) && !(wholeOnly && parent && !isComplex(parent)),
    );
  }

  /** The edges that a new mullion can start from: those of openings that are empty or have a fixed light. */
  static findAddStickTopEdges(plan: ProjectData | null = OpenPlan.data): EdgeData[] {
    const open = new Map<AreaData, boolean>();
    return (plan?.edges.toArray() ?? []).filter(({ area }) => {
      if (!area) return false;
      if (!open.has(area)) open.set(area, isOpen(area));
      return open.get(area)!;
    });
  }

  /** Whether the edge is reached from the other one by way of its parents. */
  static inherit(edge: EdgeData, from: EdgeData): boolean {
    let { parent } = from;
    while (parent && parent !== edge) ({ parent } = parent);
    return parent !== null;
  }

  /** The areas along an edge, or along the segments of a polyline. */
  static getNearAreas(edge: EdgeData): AreaData[] {
    if (isComplex(edge)) return (edge.children?.toArray() ?? []).flatMap(EdgeUtil.getNearAreas);
    const { superEdge } = edge;
    return (edge.area?.children ?? []).filter((area) => area.edges.some((side) => side.superEdge === superEdge));
  }

  /** The far end of the side that continues the edge, seen from the end that lies on the line of another one. */
  static getSidePoint(edge: EdgeData, area: AreaData, line: EdgeData): VertexData | null {
    const onLine = edge.p1 !== null && Line2DUtil.nexusPoint(line.chord, edge.p1, DRAWN) === 0;
    const [near, far] = onLine ? (['p1', 'p2'] as const) : (['p2', 'p1'] as const);
    return area.edges.find((side) => side[near] === edge[far])?.[far] ?? null;
  }

  // --- edges on one line ---

  static lineConcidence(a: Vector2D, b: Vector2D): boolean {
    return Line2DUtil.nexus(a, b, DRAWN) === 0;
  }

  static coincidence(a: EdgeData, b: EdgeData): boolean {
    return EdgeUtil.lineConcidence(a.chord, b.chord);
  }

  static retrieveCoincidence(area: AreaData, edge: EdgeData): EdgeData | null {
    return area.edges.find((side) => EdgeUtil.coincidence(side, edge)) ?? null;
  }

  /** Whether both have the same two ends, in either order. */
  static pointEqual(a: EdgeData, b: EdgeData): boolean {
    return sameEnds(a, b) || sameEnds(a, b, true);
  }

  /**
   * Of several edges the one that this one lies on: that with the same ends, else one that holds both ends, else the
   * least divided. An arc lies on one of the same circle.
   */
  static findConcidence(edge: EdgeData, ...candidates: (EdgeData | readonly EdgeData[])[]): EdgeData | null {
    const alike = candidates.flat().filter(({ code }) => code === edge.code);
    const byLevel = (found: EdgeData[]): EdgeData | null => found.sort((a, b) => a.level - b.level)[0] ?? null;
    if (isArc(edge)) {
      const { arcCenter, assist } = edge;
      const onCircle = (other: EdgeArcData): boolean =>
        arcCenter !== null && other.arcCenter !== null && Point2DUtil.equal(arcCenter, other.arcCenter, DRAWN);
      return byLevel(
        (alike as EdgeArcData[]).filter((other) => onCircle(other) && ShapeSectionUtil.holds(other.geom, assist, 1)),
      );
    }
    const inLine = edge.code === EdgeCode.LINE ? alike.filter((other) => EdgeUtil.coincidence(edge, other)) : [];
    const holds = (other: EdgeData): boolean =>
      [edge.p1, edge.p2].every((end) => end !== null && EdgeUtil.containsVertex(other, end));
    return (
      inLine.find((other) => sameEnds(edge, other)) ??
      inLine.find((other) => sameEnds(edge, other, true)) ??
      inLine.find(holds) ??
      byLevel(inLine)
    );
  }

  // --- laps ---

  /** Whether an end of one of the edges lies at the point. */
  static vertexInEdge(point: PointLike, edges: readonly EdgeData[]): boolean {
    return edges.some(({ p1, p2 }) => [p1, p2].some((end) => end !== null && Point2DUtil.equal(end, point, 1)));
  }
}

/** The record's own plan: an edge that isn't entered yet belongs to the one that is being edited. */
function planOf(edge: EdgeData): ProjectData | null {
  return edge.home?.plan ?? OpenPlan.data;
}

/** Where an arc of positive height bulges to: upward on the canvas for an edge from left to right. */
function outward(edge: EdgeData): number {
  return edge.angle - (planOf(edge)?.offsetAngle ?? Math.PI / 2);
}

/** Whether an opening has room for a mullion. Mullions inside a sash don't count. */
function isOpen(area: AreaData): boolean {
  if (area.code === AreaCode.STICK_FAN) return false;
  if (area.numChildren && area.children![0]!.code !== AreaCode.STICK_FAN) return false;
  return !area.hasLeafOrFan || PartUtil.retrieveLeafByArea(area)?.type === LeafType.BRIGHT;
}

function sameEnds(a: EdgeData, b: EdgeData, reversed = false): boolean {
  const [from, to] = reversed ? [b.p2, b.p1] : [b.p1, b.p2];
  if (!a.p1 || !a.p2 || !from || !to) return false;
  return Point2DUtil.equal(a.p1, from, DesignConsts.ACCURACY) && Point2DUtil.equal(a.p2, to, DesignConsts.ACCURACY);
}
