import { AreaCode } from '@edit/document/codes/AreaCode';
import { EdgeCode } from '@edit/document/codes/EdgeCode';
import { PartCode } from '@edit/document/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { AreaSubData } from '@edit/document/graph/AreaSubData';
import { ChildrenUtil } from '@edit/document/graph/ChildrenUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { VertexData } from '@edit/document/graph/VertexData';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import { ClassUtil } from '@edit/framework/core/ClassUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { EdgeUtil } from './EdgeUtil';

/** An outline as other programs read it: `z` is the drawing's y. */
export interface Contour {
  length: number;
  height: number;
  rect: Rectangle;
  points: { x: number; z: number }[];
}

const LEAF_OR_FAN: readonly string[] = [PartCode.LEAF, PartCode.FAN, PartCode.GLASS];

/** The areas of the open plan: makes, enters and finds them, and answers how they lie to each other. */
export class AreaUtil extends NoInstance {
  /** Record classes by area code, "" for every other code. Start-up fills it. */
  static readonly DATAS: Record<string, new (raw?: JsonMap) => AreaData> = Object.create(null);

  static readonly EMPTY_CONTOUR: Contour = { length: 0, height: 0, rect: new Rectangle(), points: [] };

  // --- registry ---

  static createDataByRaw(raw: JsonMap): AreaData {
    const area = new (AreaUtil.DATAS[String(raw.code ?? '')] ?? AreaUtil.DATAS['']!)(raw);
    const View = ClassUtil.getClassByName('AreaView2D') as (new (area: AreaData) => object) | undefined;
    if (View) area.view = new View(area);
    return area;
  }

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
  static registData(area: AreaData, edges = true, vertices = true, deep = false): void {
    const children = (deep && area.children) || [];
    OpenPlan.data?.areas.set(area.id, area);
    if (edges) for (const edge of area.edges) EdgeUtil.registData(edge, false);
    if (vertices) for (const vertex of area.vertexes) VertexUtil.registData(vertex);
    for (const child of children) AreaUtil.registData(child, edges, vertices, true);
    ChildrenUtil.settle(area);
  }

  /** Takes an area out of the plan, by default with its edges, their pieces, and vertices. */
  static removeData(area: AreaData, edges = true, vertices = true, deep = false): void {
    const children = (deep && area.children) || [];
    if (deep) ChildrenUtil.detach(area);
    for (const child of children) AreaUtil.removeData(child, edges, vertices, true);
    OpenPlan.data?.areas.delete(area.id);
    if (edges) for (const edge of area.edges) EdgeUtil.removeData(edge);
    if (vertices) for (const vertex of area.vertexes) VertexUtil.removeData(vertex);
  }

  // --- lookups ---

  /** By the x, then the y of their centres in whole millimetres; none when there are none. */
  static retrieveChildren(area: AreaData): readonly AreaSubData[] | null {
    const children = area.home?.find('parentID', area.id) as readonly AreaSubData[] | undefined;
    if (!children?.length) return null;
    if (children.length === 1) return children;
    return children
      .map((child) => ({ child, x: Math.round(child.center.x), y: Math.round(child.center.y) }))
      .sort((a, b) => a.x - b.x || a.y - b.y)
      .map(({ child }) => child);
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

  /** Corners and ends of the splits, of the area and everything below it, each once. */
  static retrieveAllVertices(area: AreaData): VertexData[] {
    const own = [...area.vertexes, ...area.splits.flatMap((split) => [split.p1, split.p2])];
    const below = (area.children ?? []).flatMap((child) => AreaUtil.retrieveAllVertices(child));
    return [...new Set([...own, ...below])].filter((vertex) => vertex !== null);
  }

  /** The areas beside a mullion. */
  static findSideAreasByStickEdge(edge: EdgeData, found: AreaData[] = []): AreaData[] {
    for (const child of edge.children?.toArray() ?? []) {
      if (edge.code === EdgeCode.COMPLEX) AreaUtil.findSideAreasByStickEdge(child, found);
      else if (child.area) found.push(child.area);
    }
    return found;
  }

  /** Sorts the areas of the edge and its pieces by the side of a line that their centres lie on. */
  static getEdgeSideArea(edge: EdgeData, left: AreaData[] | null, right: AreaData[] | null, line: EdgeData): void {
    const { area } = edge;
    const side = area && EdgeUtil.side(line, area.center);
    if (side === -1) left?.push(area!);
    if (side === 1) right?.push(area!);
    for (const child of edge.children?.toArray() ?? []) AreaUtil.getEdgeSideArea(child, left, right, line);
  }

  // --- what an area is like ---

  /** Whether the area holds a leaf, sash or glass; with either flag off, any part. */
  static containsLeafOrFan(area: AreaData, leaf = true, fan = true): boolean {
    const parts = area.parts?.toArray() ?? [];
    return leaf && fan ? parts.some((part) => LEAF_OR_FAN.includes(part.code)) : parts.length > 0;
  }

  static containsArcEdge(area: AreaData): boolean {
    return area.edges.some((edge) => edge.code === EdgeCode.ARC);
  }

  static numArcEdge(area: AreaData): number {
    return area.edges.filter((edge) => edge.code === EdgeCode.ARC).length;
  }

  /** An upright rectangle of straight sides that begins with an upright one. */
  static isRectangle(area: AreaData): boolean {
    const [a, b, c, d] = area.vertexes;
    if (area.vertexes.length !== 4 || !a || !b || !c || !d) return false;
    const { accuracy } = DWConfig.instance;
    const same = (p: number, q: number): boolean => MathUtil.equal(p, q, accuracy);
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
    const xs = points.map(({ x }) => x);
    const ys = points.map(({ y }) => y);
    const left = Math.min(...xs);
    const top = Math.min(...ys);
    const length = Math.max(...xs) - left;
    const height = Math.max(...ys) - top;
    const [dx, dy] = normalise ? [left, top] : [0, 0];
    return {
      length,
      height,
      rect: new Rectangle(left - dx, top - dy, length, height),
      points: points.map(({ x, y }) => ({ x: x - dx, z: y - dy })),
    };
  }
}
