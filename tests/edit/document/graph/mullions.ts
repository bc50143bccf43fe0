/*
 * Adds frames to the open plan and divides or rejoins their openings, in the same steps as the
 * editing commands. A frame has to be added first, since a mullion is entered under the top area
 * of the opening it divides. Both addMullion and removeMullion first work out the new openings,
 * then hang every side of them on the edge it lies on, and only then change what is registered. At
 * the end they clear the lists of children, which are gathered anew when next read.
 */
import { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import { EdgeCode } from '@edit/codes/EdgeCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { AreaSubData } from '@edit/document/graph/AreaSubData';
import type { AreaTopData } from '@edit/document/graph/AreaTopData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeComplexData } from '@edit/document/graph/EdgeComplexData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { AreaSplitUtil } from '@edit/edits/mullions/AreaSplitUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';

type Place = readonly [x: number, y: number];

/** Enters the opening of a frame in the open plan. */
export function addFrame(template: JsonMap, place: Shape2D | PointLike | null = null, w = -1, h = -1): AreaTopData {
  const area = AreaUtil.createData(new TemplateFrameData(template), place, w, h)!;
  AreaUtil.registData(area);
  return area;
}

/** A rectangle from the origin. */
export const addRectangle = (width: number, height: number): AreaTopData =>
  addFrame({ shape: 'square', numEdges: 4 }, { x: width / 2, y: height / 2 }, width, height);

/** Divides an opening as the command that adds a mullion does. */
export function addMullion(area: AreaData, ...places: Place[]): { edge: EdgeData; pieces: AreaSubData[] } {
  // For an undivided frame this is the area itself. The mullion is always entered on the top area,
  // also when it divides an opening further down.
  const top = area.superArea;
  const vertexes = places.map(([x, z]) => VertexUtil.createData({ x, z }));
  const polyline = vertexes.length > 2;
  const edge = EdgeUtil.createData({ code: polyline ? EdgeCode.COMPLEX : EdgeCode.LINE });
  Object.assign(edge, { p1: vertexes[0], p2: vertexes.at(-1), area: top });
  // Three places make one complex edge and two lines with it as parent. The sides of the openings
  // lie on the lines, not on the whole, so the lines are what is offered as parents; a straight
  // mullion is its own only line.
  const lines = polyline
    ? vertexes.slice(1).map((p2, index) => {
        const line = EdgeUtil.createData({ code: EdgeCode.LINE, index });
        return Object.assign(line, { p1: vertexes[index], p2, parent: edge });
      })
    : [edge];
  if (polyline) (edge as EdgeComplexData).ps = vertexes;

  const pieces = AreaSplitUtil.splitData(area, edge);
  // The edges above the opening's sides are used, not those sides themselves: when an opening is
  // divided again, its own sides go with it and could not serve as parents.
  const parents = [...area.edges.map((side) => side.superEdge), ...lines];
  for (const piece of pieces) {
    piece.parent = top;
    for (const side of piece.edges) {
      side.parent = EdgeUtil.findConcidence(side, parents);
      // A side without a parent would be missing from every list of children, so places that do
      // not fit the opening stop here and not in a later expectation.
      if (!side.parent) throw new Error(`${side} lies on no edge`);
    }
  }
  // The divided opening gives way to its pieces, but its corners stay because the pieces still
  // stand on them. A top area is never removed.
  if (area !== top) AreaUtil.removeData(area, { vertices: false });
  top.splits = [...top.splits, edge];
  for (const vertex of vertexes) VertexUtil.registData(vertex);
  EdgeUtil.registData(edge);
  for (const piece of pieces) AreaUtil.registData(piece, { vertices: false });
  // This comes after the registration, as a list gathered earlier would lack the new pieces.
  for (const parent of [top, ...parents]) parent.children = null;
  return { edge, pieces };
}

/** Takes a mullion out as the command does: its two openings become one. */
export function removeMullion(edge: EdgeData): AreaData {
  const top = edge.area!;
  // A polyline can meet the same opening once per line, so repeats are dropped. The cast counts on
  // exactly two openings being left.
  const sides = [...new Set(AreaUtil.findSideAreasByStickEdge(edge))] as [AreaSubData, AreaSubData];
  const own = edge.code === EdgeCode.COMPLEX ? edge.children!.toArray() : [edge];
  const parents = sides
    .flatMap((side) => side.edges.map(({ parent }) => parent!))
    .filter((each) => !own.includes(each));
  // When the last mullion goes, the top area is itself the opening again, so nothing is joined and
  // top is returned.
  const joined = top.splits.length > 1 ? AreaSplitUtil.combineData(...sides)! : null;
  if (joined) {
    joined.parent = top;
    for (const side of joined.edges) side.parent = EdgeUtil.findConcidence(side, parents);
  }
  for (const side of sides) AreaUtil.removeData(side, { vertices: false });
  if (joined) AreaUtil.registData(joined, { vertices: false });
  EdgeUtil.removeData(edge);
  top.splits = top.splits.filter((split) => split !== edge);
  // The inner corner of a polyline ends one line and starts the next, so the set keeps it from
  // being removed twice.
  for (const vertex of new Set(own.flatMap(({ p1, p2 }) => [p1!, p2!]))) VertexUtil.removeData(vertex);
  for (const parent of [top, ...parents]) parent.children = null;
  return joined ?? top;
}

export const cornersOf = (area: AreaData): Place[] => area.vertexes.map(({ x, y }) => [x, y] as const);
