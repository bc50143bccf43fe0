import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import { AreaCode } from '@edit/codes/AreaCode';
import { AreaBuildUtil } from '@edit/document/graph/AreaBuildUtil';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { AreaSubData } from '@edit/document/graph/AreaSubData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc, isComplex } from '@edit/document/graph/kinds';
import type { VertexData } from '@edit/document/graph/VertexData';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { AreaStickFanData } from '@edit/document/sashBars/AreaStickFanData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { KXError } from '@edit/framework/errors/KXError';
import type { JsonMap } from '@edit/framework/records/VO';
import { assign } from '@edit/framework/records/assign';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';

/** How far a corner may be from the vertex that it stands for, in mm. */
const NEAR = 3;
/** Half a millimetre: mullions are drawn, and outlines cut and joined, no more exactly. */
const DRAWN = 0;

/** The openings of a divided leaf and the lines between them, from left to right. */
export interface LeafDivision {
  edges: EdgeData[];
  areas: AreaSubData[];
}

/**
 * Cuts areas into pieces and joins them again. Every new area begins at its lower left corner and runs clockwise. It is
 * entered nowhere, and its sides don't know yet which edges they lie on: both is up to the command that asks.
 */
export class AreaSplitUtil extends NoInstance {
  /** Cuts an area along a mullion, which may be a polyline. */
  static splitData(area: AreaData, split: EdgeData): AreaSubData[] {
    const path = vertexesOf(split);
    const known = [...path, ...area.vertexes];
    return Shape2DUtil.splitPolyline(area.shape, DRAWN, path).map((piece, i) => pieceOf(area, i, piece, known));
  }

  /**
   * Cuts an area along an arched mullion.
   * @param split its start, a point between and its end, as a polyline
   */
  static splitData2(area: AreaData, split: EdgeData, center: PointLike): AreaSubData[] {
    const path = vertexesOf(split);
    const [start, middle, end] = path as [VertexData, VertexData, VertexData];
    const away = (clockwise: boolean): number => Arc2DUtil.distance(new Arc2D(start, end, center, clockwise), middle);
    const clockwise = away(true) < away(false);
    const known = [...path, ...area.vertexes];
    return Shape2DUtil.splitPolyline(area.shape, DRAWN, path).map((piece, i) => {
      const sections = [...piece.sections];
      // Two legs meet in the point between; the arc takes their place, run as the piece runs there.
      const first = sections.findIndex((section) => Point2DUtil.equal(section.end, middle, DRAWN));
      const second = (first + 1) % sections.length;
      const [from, to] = [sections[first]!.start, sections[second]!.end];
      const forth = Point2DUtil.equal(from, start, DRAWN);
      sections[first] = new Arc2D(from, to, center, clockwise === forth);
      sections.splice(second, 1);
      return pieceOf(area, i, new Shape2D(sections), known);
    });
  }

  /** Joins two areas that lie beside each other; none when they have no side in common. */
  static combineData(a: AreaData, b: AreaData): AreaSubData | null {
    const shared = new Set<EdgeData>();
    for (const edge of a.edges) {
      const twin = b.edges.find((other) => sameLine(edge, other));
      if (twin) shared.add(edge).add(twin);
    }
    if (!shared.size) return null;
    const own = [a, b].map(({ edges }) => edges.filter((edge) => !shared.has(edge)));
    const ends = [...shared].flatMap(({ p1, p2 }) => [p1!, p2!]);
    const outline = joinOutlines(
      a,
      b,
      ends.filter((end) => runsOn(own, end)),
    );
    if (!outline) return null;
    // Only whole edges keep their ends: the shared side goes, and its ends with it.
    const known = new Set(own.flat().flatMap(({ superEdge }) => [superEdge.p1!, superEdge.p2!]));
    return fill(AreaUtil.construct(rawOf(a)) as AreaSubData, outline, [...known]);
  }

  /** Divides the rectangular area of a leaf into openings side by side; the pieces hang on the area. */
  static divideLeaf(area: AreaData, template: TemplateLeafData): LeafDivision {
    const { numSplits, averageOptimize, leafOrder, leafMagnification } = template;
    const [bottomLeft, topLeft, topRight, bottomRight] = area.vertexes as [
      VertexData,
      VertexData,
      VertexData,
      VertexData,
    ];
    const shares = Array.from({ length: numSplits }, (_, i) =>
      averageOptimize && i + 1 === leafOrder ? leafMagnification || 1 : 1,
    );
    const unit = (topRight.x - bottomLeft.x) / shares.reduce((sum, share) => sum + share, 0);
    let { x } = bottomLeft;
    const edges = shares.slice(1).map((_share, i) => {
      x += shares[i]! * unit;
      const raw = { x: MathUtil.float(x, 3), leaf: true };
      const [p1, p2] = [bottomLeft.y, topLeft.y].map((z) => VertexUtil.createData({ ...raw, z }));
      return assign(EdgeUtil.createData(), { p1, p2 });
    });

    const uprights = [[bottomLeft, topLeft], ...edges.map(({ p1, p2 }) => [p1, p2]), [bottomRight, topRight]];
    const areas = uprights.slice(1).map((right, index) => {
      const left = uprights[index]!;
      const piece = AreaUtil.construct({ code: AreaCode.SUB, leaf: true, index }) as AreaSubData;
      piece.parent = area;
      AreaBuildUtil.enclose(piece, [left[0]!, left[1]!, right[1]!, right[0]!], () => ({ leaf: true }));
      for (const edge of piece.edges) edge.parent = AreaUtil.findEdge(area.edges, edge.geom, edge.p1!, edge.p2!);
      AreaUtil.createView(piece);
      return piece;
    });
    return { edges, areas };
  }

  /** Makes the openings of a divided leaf equally wide. */
  static updateDivideLeaf({ area }: PartLeafData): void {
    if (!area) return;
    const { splits, bounds } = area;
    const [bottom, top] = area.vertexes;
    splits.forEach(({ p1, p2 }, i) => {
      const x = bounds.left + ((i + 1) * bounds.width) / (splits.length + 1);
      if (p1) assign(p1, { x, y: bottom!.y });
      if (p2) assign(p2, { x, y: top!.y });
    });
  }
}

function vertexesOf(edge: EdgeData): VertexData[] {
  return isComplex(edge) ? [...edge.ps] : [edge.p1!, edge.p2!];
}

function pieceOf(area: AreaData, index: number, outline: Shape2D, known: readonly VertexData[]): AreaSubData {
  return fill(AreaUtil.construct({ ...rawOf(area), index }) as AreaSubData, outline, known);
}

/** The pieces of an area inside a sash belong to the sash, too. */
function rawOf(area: AreaData): JsonMap {
  const { STICK_FAN, SUB } = AreaCode;
  return area.code === STICK_FAN ? { code: STICK_FAN, fanID: (area as AreaStickFanData).fanID } : { code: SUB };
}

function fill(area: AreaSubData, outline: Shape2D, known: readonly VertexData[]): AreaSubData {
  const { sections, vertices } = Shape2DUtil.adjust(outline);
  // An upright mullion's end that was drawn beside an arch is taken onto it, and so may come to lie left of the other one.
  const [first] = [...vertices].sort((a, b) => Math.round(a.x - b.x) || b.y - a.y);
  const start = vertices.indexOf(first!);
  const shape = new Shape2D([...sections.slice(start), ...sections.slice(0, start)]);
  const vertexes = shape.vertices.map((corner) => nearest(known, corner));
  AreaBuildUtil.encloseShape(area, vertexes, shape);
  AreaUtil.createView(area);
  return area;
}

/**
 * Of several within reach the nearest, since a mullion may end beside a corner. Of those at one place the first: a new
 * mullion's own end goes before that of another one, which may be taken out later.
 */
function nearest(known: readonly VertexData[], point: PointLike): VertexData {
  let best: VertexData | null = null;
  let least = NEAR;
  for (const vertex of known) {
    const distance = Point2DUtil.distance(vertex, point);
    if (distance < least && !(best && Point2DUtil.equal(best, vertex, DRAWN))) [best, least] = [vertex, distance];
  }
  if (!best) throw new KXError('没有找到顶点！');
  return best;
}

/** Ends alone don't tell: both arcs of a circle have the same ones, and so may the mullion between them. */
function sameLine(a: EdgeData, b: EdgeData): boolean {
  const same = (p: PointLike | null, q: PointLike | null): boolean => Point2DUtil.equal(p!, q!, DRAWN);
  const forth = same(a.p1, b.p1) && same(a.p2, b.p2);
  const back = same(a.p1, b.p2) && same(a.p2, b.p1);
  if (a.code !== b.code || !(forth || back)) return false;
  return !isArc(a) || !isArc(b) || same(a.assist, b.assist);
}

/** Whether the sides that meet there are pieces of one edge; those of two edges keep the corner between them. */
function runsOn([ofA, ofB]: readonly EdgeData[][], corner: VertexData): boolean {
  const [a, b] = [ofA, ofB].map((edges) =>
    edges!.find(({ p1, p2 }) => [p1, p2].some((end) => Point2DUtil.equal(end!, corner, DRAWN))),
  );
  return !a?.parent || !b?.parent || a.superEdge === b.superEdge;
}

/** @param joints where sides that go on straight, or on one circle, become one */
function joinOutlines(a: AreaData, b: AreaData, joints: readonly PointLike[]): Shape2D | null {
  const joined = Shape2DUtil.combine2(a.shape, b.shape, false, DRAWN);
  if (!joined || !joints.length) return joined;
  return new Shape2D(Shape2DUtil.__optimize(joined.sections, DRAWN, joints));
}
