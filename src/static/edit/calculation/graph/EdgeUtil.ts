import { EdgeCode } from '@edit/document/codes/EdgeCode';
import { PartCode } from '@edit/document/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import { ChildrenUtil } from '@edit/document/graph/ChildrenUtil';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { FoundRecords } from '@edit/framework/records/KeyedCollection';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';
import { AreaUtil } from './AreaUtil';

/** Height of an arc that was never given one, as a share of its chord. */
const DEFAULT_RISE = 1 / 8;
const ORIGIN = new Point();

const isArc = (edge: EdgeData): edge is EdgeArcData => edge.code === EdgeCode.ARC;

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
    const children = edge.home?.find('parentID', edge.id) as readonly EdgeData[] | undefined;
    return children?.length ? KeyedCollection.of(children) : null;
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
    const { accuracy } = DWConfig.instance;
    return new Point(MathUtil.float(x, accuracy), MathUtil.float(y, accuracy));
  }

  /** The signed height that belongs to the arc's centre and direction. */
  static calculateArcHeight(edge: EdgeData): number {
    const center = isArc(edge) ? edge.arcCenter : null;
    if (!center || !isArc(edge)) return edge.distance * DEFAULT_RISE;
    const { radianStart, radianEnd } = new Arc2D(edge.p1!, edge.p2!, center, edge.clockwise);
    const sweep = Math.abs(radianEnd - radianStart);
    const minor = sweep < Math.PI || MathUtil.equal(sweep, Math.PI, DWConfig.instance.accuracy);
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
      const whole = !edge.parent || (edge.level === 1 && edge.parent.code === EdgeCode.COMPLEX);
      if (!whole || !isArc(edge)) continue;
      edge.calculateArcCenter();
      if (edge.arcCenter)
        for (const child of edge.children?.toArray() ?? []) EdgeUtil.setEdgeArcCenter(child, edge.arcCenter);
    }
  }

  static setEdgeArcCenter(edge: EdgeData, center: PointLike): void {
    if (isArc(edge)) {
      edge.arcCenter = center;
      edge.calculateArcHeight();
    }
    for (const child of edge.children?.toArray() ?? []) EdgeUtil.setEdgeArcCenter(child, center);
  }

  static retrieveArcGeom(edge: EdgeArcData): Arc2D {
    return new Arc2D(edge.p1 ?? ORIGIN, edge.p2 ?? ORIGIN, edge.arcCenter ?? edge.lineCenter, edge.clockwise);
  }

  // --- sides and laps ---

  /** Which side of the line through the edge a point lies on; 0 on it. */
  static side(edge: EdgeData, point: PointLike): -1 | 0 | 1 {
    return Segment2DUtil.side(edge.p1 ?? ORIGIN, edge.p2 ?? ORIGIN, point);
  }

  /** Whether both run the same way; their directions may differ by some hundredths of a radian. */
  static samedir(a: EdgeData, b: EdgeData): boolean {
    const turn = MathUtil.moduloAngle(a.angle - b.angle + Math.PI, true) - Math.PI;
    return MathUtil.isZero(turn, DWConfig.instance.accuracy);
  }

  /** The edge's place among the four sides of the area, else -1. */
  static retrieveSideInArea(edge: EdgeData, area: AreaData): number {
    return area.edges.length === 4 ? area.edges.indexOf(edge) : -1;
  }

  static retrieveStickEdgesInFrame(frame: PartFrameData): EdgeData[] {
    return PartUtil.retrieveSticksInFrame(frame)
      .map((stick) => stick.edge)
      .filter((edge) => edge !== null);
  }

  /** Edges of the frame's mullion bars that end on this edge. */
  static findLapEdges(edge: EdgeData): EdgeData[] {
    const frame = (edge.area ?? edge.parent?.area)?.frame;
    if (!frame) return [];
    return PartUtil.retrieveSticksInFrame(frame)
      .flatMap((stick) => stick.children ?? [])
      .filter((part) => part.code === PartCode.SECTION_STICK)
      .map((part) => (part as PartSectionData).edge)
      .filter(
        (other) =>
          other !== null &&
          !EdgeUtil.pointEqual(edge, other) &&
          (other.level === 0 || other.parent?.code === EdgeCode.COMPLEX) &&
          [other.p1, other.p2].some((vertex) => vertex?.lapEdge?.superEdge === edge),
      ) as EdgeData[];
  }

  /** Whether a mullion ends on the edge. */
  static isLaped(edge: EdgeData): boolean {
    if (EdgeUtil.findLapEdges(edge).length) return true;
    return edge.area !== null && AreaUtil.retrieveAllVertices(edge.area).some((vertex) => vertex.lapEdge === edge);
  }

  /** Whether both have the same two ends, in either order. */
  static pointEqual(a: EdgeData, b: EdgeData): boolean {
    if (!a.p1 || !a.p2 || !b.p1 || !b.p2) return false;
    const { accuracy } = DWConfig.instance;
    const equal = (p: PointLike, q: PointLike): boolean => Point2DUtil.equal(p, q, accuracy);
    return (equal(a.p1, b.p1) && equal(a.p2, b.p2)) || (equal(a.p1, b.p2) && equal(a.p2, b.p1));
  }

  // --- what the user may change ---

  /** Whether a straight edge may become an arc, and an arc straight. */
  static retrieveCodeChangable(edge: EdgeData): boolean {
    return arcChangable(edge, true);
  }

  static retrieveArcHeightChangable(edge: EdgeData): boolean {
    return arcChangable(edge, false);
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

function arcChangable(edge: EdgeData, needsEnabled: boolean): boolean {
  const { parent, superPart } = edge;
  if (parent && (parent.parent || parent.code !== EdgeCode.COMPLEX)) return false;
  if (!superPart || (needsEnabled && !(superPart as PartSectionData).enableArc)) return false;
  if (superPart.code === PartCode.SECTION_FRAME) {
    const { area } = parent ?? edge;
    const frame = superPart.frame as PartFrameData | null;
    if (!area || !frame || area.hasLeafOrFan || area.numChildren) return false;
    return !PartUtil.retrieveFrameSideHost(frame, EdgeUtil.retrieveSideInArea(edge, area));
  }
  if (superPart.code !== PartCode.SECTION_STICK) return false;
  const sides = AreaUtil.findSideAreasByStickEdge(edge);
  return sides.length === 2 && !EdgeUtil.isLaped(edge) && sides.every((side) => bendable(edge, side));
}

/** An area beside a mullion that is empty, undivided and would keep a shape when the mullion bends. */
function bendable(edge: EdgeData, area: AreaData): boolean {
  if (area.hasLeafOrFan || area.numChildren) return false;
  return !isArc(edge) || area.edges.length !== 2 || AreaUtil.numArcEdge(area) !== 1;
}
