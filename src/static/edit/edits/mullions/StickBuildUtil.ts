import { BaseLabel } from '@edit/codes/BaseLabel';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { EdgeComplexData } from '@edit/document/graph/EdgeComplexData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc, isComplex } from '@edit/document/graph/kinds';
import type { VertexData } from '@edit/document/graph/VertexData';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';

/** The line that a mullion runs on. */
export interface StickLine {
  vertexes: readonly VertexData[];
  edge: EdgeData;
  /** The segments of a polyline; of any other line the edge itself. */
  segments: readonly EdgeData[];
}

/** Makes the lines and joints of mullions. Nothing is entered in the plan. */
export class StickBuildUtil extends NoInstance {
  /**
   * Brings the points of a mullion into the order that all mullions have: from the left or, upright, from below; a
   * polyline from the end that lies further along the outline of the frame.
   */
  static checkReverse(points: readonly PointLike[], outline: Shape2D): readonly PointLike[] {
    if (points.length === 2) return [...points].sort((a, b) => a.x - b.x || b.y - a.y);
    const [first, last] = [points[0]!, points.at(-1)!];
    const [from, to] = [first, last].map((end) => {
      const corner = Shape2DUtil.indexOfPoint(outline, end, DesignConsts.ACCURACY);
      return corner < 0 ? Shape2DUtil.indexOfPointOnSection(outline, end, DesignConsts.ACCURACY) : corner;
    }) as [number, number];
    const section = outline.sections[from];
    // Both may lie on other mullions; then either order will do.
    const further = from === to ? !section || Shape2DUtil.__isReverse(section, first, last) : from > to;
    return further ? points : [...points].reverse();
  }

  /** @param arcHeight of an arched mullion, over its chord; 0 for the usual one */
  static createLine(stick: PartStickData, points: readonly PointLike[], code: number, arcHeight = 0): StickLine {
    const ends = code === EdgeCode.COMPLEX ? points : [points[0]!, points.at(-1)!];
    const vertexes = ends.map(({ x, y }) =>
      assign(VertexUtil.createData({ type: 'stick', typeID: stick.id }), { x, y }),
    );
    const edge = assign(EdgeUtil.createData({ code }), { p1: vertexes[0]!, p2: vertexes.at(-1)! });
    if (isArc(edge) && arcHeight) edge.arcHeight = arcHeight;
    return { vertexes, edge, segments: code === EdgeCode.COMPLEX ? divide(edge, vertexes) : [edge] };
  }

  /** The pieces of a line that bars lie on, from its start. */
  static segmentsOf(edge: EdgeData): readonly EdgeData[] {
    const pieces = isComplex(edge) ? (edge.children?.toArray() ?? []) : [];
    return pieces.length ? [...pieces].sort((a, b) => a.index - b.index) : [edge];
  }

  /** The polyline from the start of an arched mullion over its apex to its end, along which areas are cut. */
  static createArcPath(edge: EdgeArcData): EdgeData {
    const { x, y } = edge.assist;
    const path = EdgeUtil.createData({ code: EdgeCode.COMPLEX }) as EdgeComplexData;
    path.ps = [edge.p1!, VertexUtil.createData({ x, z: y }), edge.p2!];
    return path;
  }

  /** Lays the bars of a mullion along its line. Segments of a polyline are mitred where they meet. */
  static joinBars(
    stick: PartStickData,
    { segments }: Pick<StickLine, 'segments'>,
    start: EdgeData | null,
    end: EdgeData | null,
  ): void {
    const bars = childrenOf(stick, PartCode.SECTION_STICK, PartCode.SECTION_STICK_ACCESS);
    for (const bar of bars) {
      const { index, lapA, lapB, number } = bar;
      const beside = (step: number): PartPositionData | undefined =>
        bars.find((other) => other.number === number && other.index === index + step);
      bar.edge = segments[index] ?? null;
      bar.colorHost = stick.frame;
      if (lapA && index > 0) assign(lapA, { type: '45A', line: BaseLabel.XQS, part: beside(-1) });
      else if (lapA) lapA.part = start?.superPart ?? null;
      if (lapB && index < segments.length - 1) assign(lapB, { type: '45B', line: BaseLabel.XQS, part: beside(1) });
      else if (lapB) lapB.part = end?.superPart ?? null;
    }
  }
}

function divide(edge: EdgeData, vertexes: readonly VertexData[]): EdgeData[] {
  if (isComplex(edge)) edge.ps = vertexes;
  return vertexes.slice(1).map((p2, index) => {
    const segment = EdgeUtil.createData({ code: EdgeCode.LINE, index });
    return assign(segment, { p1: vertexes[index]!, p2, parent: edge });
  });
}
