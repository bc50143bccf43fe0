import type { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import { AreaCode } from '@edit/codes/AreaCode';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { edgeOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import type { JsonMap } from '@edit/framework/records/VO';
import { createView } from '@edit/framework/registries/createView';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Point, PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import type { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Shape2D, type Section } from '@edit/geometry/plane/Shape2D';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartFanData } from '../leaves/PartFanData';
import { OpenPlan } from '../plan/OpenPlan';
import { PlanMemo } from '../plan/PlanMemo';
import { ShapeLines } from '../profiles/ShapeLines';
import type { AreaStickFanData } from '../sashBars/AreaStickFanData';
import { AreaBuildUtil } from './AreaBuildUtil';
import type { AreaData } from './AreaData';
import { AreaOutlineUtil } from './AreaOutlineUtil';
import type { AreaSubData } from './AreaSubData';
import type { AreaTopData } from './AreaTopData';
import { ChildrenUtil } from './ChildrenUtil';
import type { EdgeData } from './EdgeData';
import { EdgeUtil } from './EdgeUtil';
import { isArc, isComplex, linesOf } from './kinds';
import type { VertexData } from './VertexData';
import { VertexUtil } from './VertexUtil';

/** An outline as other programs read it: `z` is the drawing's y. */
export interface Contour {
  length: number;
  height: number;
  rect: Rectangle;
  points: { x: number; z: number }[];
}

const LEAF_OR_FAN: readonly string[] = [PartCode.LEAF, PartCode.FAN, PartCode.GLASS];
const ORIGIN: Readonly<PointLike> = { x: 0, y: 0 };
/** Width and height of a new frame, in mm, when none are given. */
const FRAME_SIZE = 2000;
/** How far a vertex may be from the point that it is looked for at, in mm. */
const NEAR = 3;

type Source = EdgeData | AreaData;

const childrenIn = new PlanMemo('places', (area: AreaData): readonly AreaSubData[] | null => {
  const children = area.home?.find('parentID', area.id) as readonly AreaSubData[] | undefined;
  if (!children?.length) return null;
  if (children.length === 1) return children;
  return children
    .map((child) => ({ child, x: Math.round(child.center.x), y: Math.round(child.center.y) }))
    .sort((a, b) => a.x - b.x || a.y - b.y)
    .map(({ child }) => child);
});

/** What of an area is entered or taken out with it; `deep` counts all areas below it. */
export interface AreaScope {
  edges?: boolean;
  vertices?: boolean;
  deep?: boolean;
}

/** The areas of the open plan: makes, enters and finds them, and answers how they lie to each other. */
export class AreaUtil extends NoInstance {
  /** Record classes by area code, "" for every other code. Start-up fills it. */
  static readonly DATAS: Record<string, new (raw?: JsonMap) => AreaData> = Object.create(null);

  static readonly EMPTY_CONTOUR: Contour = { length: 0, height: 0, rect: new Rectangle(), points: [] };

  // --- new areas, which the caller enters ---

  /**
   * The opening of a new frame.
   * @param place a drawn outline, clockwise from its lower left corner; or the centre
   * @param width in mm, as the height; -1 for the usual size
   */
  static createData(
    template: TemplateFrameData | null,
    place: Shape2D | PointLike | null = null,
    width = -1,
    height = -1,
  ): AreaTopData | null {
    if (!template) return null;
    const area = AreaUtil.construct({ code: AreaCode.TOP });
    // Rounded like all vertices, so that what is cut from the area later meets its corners.
    const vertexAt = ({ x, y }: PointLike): VertexData =>
      VertexUtil.createData({ x: MathUtil.float(x, 3), z: MathUtil.float(y, 3), type: 'area', typeID: area.id });
    const [w, h] = [width, height].map((size) => (size === -1 ? FRAME_SIZE : size)) as [number, number];
    const center = place instanceof Shape2D ? ORIGIN : (place ?? ORIGIN);
    const drawn = place instanceof Shape2D ? place : AreaOutlineUtil.round(template.shape, w, center);
    if (drawn) AreaBuildUtil.encloseShape(area, drawn.vertices.map(vertexAt), drawn);
    else {
      const { positions } = template;
      const corners = outlineOf(template, w, h, center).vertexes;
      AreaBuildUtil.enclose(area, corners.map(vertexAt), (index) => {
        const position = positions[index] ?? positions[0];
        return { code: position?.enableArc ? position.edgeCode : EdgeCode.LINE };
      });
    }
    AreaUtil.createView(area);
    return area;
  }

  static createDataByRaw(raw: JsonMap): AreaData {
    const area = AreaUtil.construct(raw);
    AreaUtil.createView(area);
    return area;
  }

  /** The area that mullions inside a sash divide: its corners are the sash's, its sides copies of the sash's. */
  static createStickFanArea(fan: PartFanData): AreaStickFanData {
    const area = AreaUtil.construct({ code: AreaCode.STICK_FAN }) as AreaStickFanData;
    area.vertexes = fan.area?.vertexes ?? [];
    area.edges = (fan.area?.edges ?? []).map((edge) => {
      const { id, areaID, parentID, ...raw } = edge.toJSONObject();
      const copy = EdgeUtil.createData(raw);
      assign(copy, { p1: edge.p1, p2: edge.p2, area, parent: edge });
      if (isArc(edge) && isArc(copy)) copy.arcCenter = edge.arcCenter;
      return copy;
    });
    AreaUtil.createView(area);
    return area;
  }

  /** An area of the class that its code stands for. */
  static construct(raw: JsonMap): AreaData {
    return new (AreaUtil.DATAS[String(raw.code ?? '')] ?? AreaUtil.DATAS['']!)(raw);
  }

  static createView(area: AreaData): void {
    area.view = createView('AreaView2D', area);
  }

  /** An L shape; the name is that of the corner opposite the missing quarter. None for an unknown name. */
  static gaprect(
    width: number,
    height: number,
    x = 0,
    y = 0,
    _position: unknown = null,
    shape = 'missing_tr',
  ): Polygon2D | null {
    return AreaOutlineUtil.gap(shape, width, height, { x, y });
  }

  /** A rectangle without one of its corners. None for an unknown name. */
  static createPolygon(
    width: number,
    height: number,
    x = 0,
    y = 0,
    _position: unknown = null,
    shape = 'missing_tr',
  ): Polygon2D | null {
    return AreaOutlineUtil.ladder(shape, width, height, { x, y });
  }

  /** A rectangle with notched corners. @param corners such as "bl|tr" */
  static gapAngle(width: number, height: number, x = 0, y = 0, corners = ''): Polygon2D {
    return AreaOutlineUtil.notched(corners.split('|'), width, height, { x, y });
  }

  // --- registry ---

  /** The area with an id. A stored record is entered when its id is new; a known area stays as it is. */
  static retrieveData(source: string | JsonMap | null | undefined): AreaData | null {
    const areas = OpenPlan.data?.areas;
    const id = typeof source === 'object' ? source?.id : source;
    if (!areas || id == null || id === '') return null;
    const known = areas.get(String(id));
    if (known || typeof source !== 'object') return known ?? null;
    const area = AreaUtil.createDataByRaw(source!);
    areas.set(area.id, area);
    return area;
  }

  /** Enters an area in the plan, by default with its edges, without their pieces, and vertices. */
  static registData(area: AreaData, { edges = true, vertices = true, deep = false }: AreaScope = {}): void {
    const children = (deep && area.children) || [];
    OpenPlan.data?.areas.set(area.id, area);
    if (edges) for (const edge of area.edges) EdgeUtil.registData(edge, false);
    if (vertices) for (const vertex of area.vertexes) VertexUtil.registData(vertex);
    for (const child of children) AreaUtil.registData(child, { edges, vertices, deep: true });
    ChildrenUtil.settle(area);
  }

  /** Takes an area out of the plan, by default with its edges, their pieces, and vertices. */
  static removeData(area: AreaData, { edges = true, vertices = true, deep = false }: AreaScope = {}): void {
    const children = (deep && area.children) || [];
    if (deep) ChildrenUtil.detach(area);
    for (const child of children) AreaUtil.removeData(child, { edges, vertices, deep: true });
    OpenPlan.data?.areas.delete(area.id);
    if (edges) for (const edge of area.edges) EdgeUtil.removeData(edge);
    if (vertices) for (const vertex of area.vertexes) VertexUtil.removeData(vertex);
  }

  /** Enters the area that the mullions of a sash divide. It hangs below the sash's own area, which is entered with it. */
  static registAreaStickFan(fan: PartFanData): void {
    if (fan.areaStickFan && fan.area) AreaUtil.registData(fan.area, { deep: true });
  }

  /** Takes that area out with all its pieces. The vertices that it shares with the sash stay. */
  static removeAreaStickFan({ areaStickFan }: PartFanData): void {
    if (!areaStickFan) return;
    const vertexes = AreaUtil.retrieveAllVertices(areaStickFan);
    AreaUtil.removeData(areaStickFan, { vertices: false, deep: true });
    for (const vertex of vertexes) if (vertex.stickFan) VertexUtil.removeData(vertex);
  }

  // --- lookups ---

  /** By the x, then the y of their centres in whole millimetres; none when there are none. */
  static retrieveChildren(area: AreaData): readonly AreaSubData[] | null {
    return childrenIn.get(area);
  }

  /** The first area that the edge is a side of. */
  static findAreaByEdge(edge: EdgeData): AreaData | null {
    return (edge.home?.plan ?? OpenPlan.data)?.areas.find('edge', edge.id)[0] ?? null;
  }

  /** The sides that meet at a corner: first the one that ends there, then the one that starts. */
  static findRelativeEdgesByPoint(area: AreaData, point: PointLike, superEdges = false): EdgeData[] {
    const meets = (vertex: VertexData | null): boolean => vertex !== null && Point2DUtil.equal(vertex, point, 1);
    const edges = [
      ...area.edges.filter((edge) => meets(edge.p2)).reverse(),
      ...area.edges.filter((edge) => meets(edge.p1)),
    ];
    return superEdges ? edges.map((edge) => edge.superEdge) : edges;
  }

  /** Corners and the vertices of the splits, of the area and everything below it, each once. */
  static retrieveAllVertices(area: AreaData): VertexData[] {
    const lines = area.splits.flatMap((split) => [split, ...linesOf(split)]);
    const own = [...area.vertexes, ...lines.flatMap(({ p1, p2 }) => [p1, p2])];
    const below = (area.children ?? []).flatMap((child) => AreaUtil.retrieveAllVertices(child));
    return [...new Set([...own, ...below])].filter((vertex) => vertex !== null);
  }

  /** Sides and splits, of the area and everything below it, each once. */
  static retrieveAllEdges(area: AreaData): EdgeData[] {
    const pieces = area.splits.flatMap((split) => linesOf(split));
    const below = (area.children ?? []).flatMap((child) => AreaUtil.retrieveAllEdges(child));
    return [...new Set([...area.edges, ...area.splits, ...pieces, ...below])];
  }

  static retrieveAllAreaVertices(): VertexData[] {
    return (OpenPlan.data?.areas.toArray() ?? []).flatMap((area) => area.vertexes);
  }

  /** The whole edges of the frame: of its bars, and of its mullions; a polyline counts with its segments. */
  static retrieveTopEdgesInFrame(frame: PartFrameData): EdgeData[] {
    return frame.children.flatMap((child) => {
      const edge = edgeOf(child);
      if (!edge) return [];
      if (isPart(child, PartCode.SECTION_FRAME)) return [edge];
      if (!isPart(child, PartCode.STICK)) return [];
      return linesOf(edge);
    });
  }

  /** The areas that have the vertex for a corner; none when there are none. */
  static retrieveAreasByVertex(vertex: VertexData): readonly AreaData[] | null {
    const areas = OpenPlan.data?.areas.find('vertex', vertex.id);
    return areas?.length ? areas : null;
  }

  /** The first vertex within reach of a point, from the ends of edges and the corners of areas. */
  static findVertex(point: PointLike, ...sources: (Source | readonly Source[])[]): VertexData | null {
    const near = (vertex: VertexData | null): boolean => vertex !== null && Point2DUtil.distance(vertex, point) < NEAR;
    for (const source of sources.flat() as Source[]) {
      const vertexes = 'p1' in source ? [source.p1, source.p2] : source.vertexes;
      const found = vertexes.find(near);
      if (found) return found;
    }
    return null;
  }

  /** The first edge of the section's kind that holds both points. */
  static findEdge(edges: readonly EdgeData[], section: Section, from: PointLike, to: PointLike): EdgeData | null {
    const code = ShapeSectionUtil.isArc(section) ? EdgeCode.ARC : EdgeCode.LINE;
    const found = edges.find(
      (edge) => edge.code === code && EdgeUtil.containsVertex(edge, from) && EdgeUtil.containsVertex(edge, to),
    );
    return found ?? null;
  }

  /** What lies at a point: a corner of the area, else an edge in it or below it. */
  static findElementByPoint(area: AreaData, point: PointLike, superEdge = false): VertexData | EdgeData | null {
    const corner = area.vertexes.find((vertex) => Point2DUtil.equal(vertex, point, DesignConsts.ACCURACY));
    if (corner) return corner;
    const edge = EdgeUtil.retrieveEdgesInArea(area).find((each) => EdgeUtil.containsVertex(each, point));
    return (superEdge ? edge?.superEdge : edge) ?? null;
  }

  /** The whole edge at a point; at a corner of the area the corner. */
  static findEdgeByPoint(area: AreaData, point: PointLike): VertexData | EdgeData | null {
    return AreaUtil.findElementByPoint(area, point, true);
  }

  /** The areas beside a mullion. */
  static findSideAreasByStickEdge(edge: EdgeData, found: AreaData[] = []): AreaData[] {
    for (const child of edge.children?.toArray() ?? []) {
      if (isComplex(edge)) AreaUtil.findSideAreasByStickEdge(child, found);
      else if (child.area) found.push(child.area);
    }
    return found;
  }

  /** Sorts the areas of the edge and its pieces by the side of a line that their centres lie on. */
  static getEdgeSideArea(edge: EdgeData, left: AreaData[] | null, right: AreaData[] | null, line: EdgeData): void {
    if (edge.area) sortBySide(edge.area, line, left, right);
    for (const child of edge.children?.toArray() ?? []) AreaUtil.getEdgeSideArea(child, left, right, line);
  }

  /** Sorts the areas beside an edge by the side of it that their centres lie on. */
  static pushIntoSide(edge: EdgeData, left: AreaData[] | null, right: AreaData[] | null): void {
    for (const { area } of edge.children?.toArray() ?? []) if (area) sortBySide(area, edge, left, right);
  }

  /** The same for the segments of a polyline, each by its own line. */
  static getEdgeSideArea2(edge: EdgeData, left: AreaData[] | null, right: AreaData[] | null): void {
    const lines = linesOf(edge);
    for (const line of lines) AreaUtil.pushIntoSide(line, left, right);
  }

  /** Openings of the current product's frames that a fixed light can be put into. */
  static retrieveAreasEmpty(): AreaData[] {
    return (OpenPlan.data?.areas.toArray() ?? []).filter((area) => AreaUtil.brightAddable(area));
  }

  // --- what an area is like ---

  static brightAddable(area: AreaData): boolean {
    if (area.hasLeafOrFan || area.code === AreaCode.STICK_FAN || area.numChildren) return false;
    const { frame } = area;
    if (!frame || (frame.product ?? null) !== (DWConfig.instance.product.data ?? null)) return false;
    return !(area as AreaSubData).parent?.hasLeafOrFan;
  }

  static getVertexPoints(area: AreaData): Point[] {
    return area.vertexPoints;
  }

  /** Whether the area lies below the other one. */
  static isChild(area: AreaData, ancestor: AreaData): boolean {
    let { parent } = area as AreaSubData;
    while (parent && parent !== ancestor) ({ parent } = parent as AreaSubData);
    return Boolean(parent);
  }

  /** Whether the edge is a side of the area or divides it; with deep, also of an area below it. */
  static containsEdge(area: AreaData, edge: EdgeData, deep = false): boolean {
    if (area.edges.includes(edge) || area.splits.includes(edge)) return true;
    return deep && (area.children ?? []).some((child) => AreaUtil.containsEdge(child, edge, true));
  }

  /**
   * The edges on the outermost line of one side; none when an arc is among them.
   * @param side 0 left, 1 top, 2 right, 3 bottom
   */
  static findSideEdge(area: AreaData, side: number): EdgeData[] | null {
    const key = side % 2 ? 'y' : 'x';
    const values = area.vertexes.map((vertex) => vertex[key]);
    const extreme = side < 2 ? Math.min(...values) : Math.max(...values);
    const edges = area.edges.filter(({ p1, p2 }) => p1?.[key] === extreme && p2?.[key] === extreme);
    return edges.some(isArc) ? null : edges;
  }

  /** Whether the area holds a leaf, sash or glass; with either flag off, any part. */
  static containsLeafOrFan(area: AreaData, leaf = true, fan = true): boolean {
    const parts = area.parts?.toArray() ?? [];
    return leaf && fan ? parts.some((part) => LEAF_OR_FAN.includes(part.code)) : parts.length > 0;
  }

  static containsArcEdge(area: AreaData): boolean {
    return area.edges.some(isArc);
  }

  static numArcEdge(area: AreaData): number {
    return area.edges.filter(isArc).length;
  }

  /** An upright rectangle of straight sides that begins with an upright one. */
  static isRectangle(area: AreaData): boolean {
    const [a, b, c, d] = area.vertexes;
    if (area.vertexes.length !== 4 || !a || !b || !c || !d) return false;
    const same = (p: number, q: number): boolean => MathUtil.equal(p, q, DesignConsts.ACCURACY);
    const upright = same(a.x, b.x) && same(b.y, c.y) && same(c.x, d.x) && same(d.y, a.y);
    return upright && area.edges.every((edge) => edge.code === EdgeCode.LINE);
  }

  /** The plan's area with the main frame in it. */
  static retrieveMain(): AreaData | null {
    const tops = OpenPlan.data?.areas.find('code', String(AreaCode.TOP)) ?? [];
    return tops.find((area) => area.main) ?? null;
  }

  /** @param normalise moves the outline so that its smallest x and y are 0 */
  static calculateContour(area: AreaData | null, normalise = true): Contour | null {
    if (!area) return null;
    const points = area.shapePoints;
    if (!points.length) return AreaUtil.EMPTY_CONTOUR;
    const { left, top, width: length, height } = ShapeLines.calcRect(points);
    const [dx, dy] = normalise ? [left, top] : [0, 0];
    return {
      length,
      height,
      rect: new Rectangle(left - dx, top - dy, length, height),
      points: points.map(({ x, y }) => ({ x: x - dx, z: y - dy })),
    };
  }
}

function outlineOf(
  { shape, numEdges }: TemplateFrameData,
  width: number,
  height: number,
  center: PointLike,
): Polygon2D {
  if (numEdges === 4) return AreaOutlineUtil.square(width, height, center);
  const named =
    AreaOutlineUtil.ladder(shape, width, height, center) ?? AreaOutlineUtil.gap(shape, width, height, center);
  return named?.numVertexes === numEdges ? named : AreaOutlineUtil.regular(numEdges, width, height, center);
}

function sortBySide(area: AreaData, line: EdgeData, left: AreaData[] | null, right: AreaData[] | null): void {
  const side = EdgeUtil.side(line, area.center);
  if (side === -1) left?.push(area);
  if (side === 1) right?.push(area);
}
