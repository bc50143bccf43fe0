import { AreaCode } from '@edit/codes/AreaCode';
import { childrenOf } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PointLike } from '@edit/geometry/plane/Point';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartSectionData } from '../parts/PartSectionData';
import { PartUtil } from '../parts/PartUtil';
import type { AreaData } from './AreaData';
import { AreaUtil } from './AreaUtil';
import type { EdgeData } from './EdgeData';
import { EdgeUtil } from './EdgeUtil';
import { isArc, isComplex } from './kinds';
import type { VertexData } from './VertexData';

/** An end of an edge. */
export type EndKey = 'p1' | 'p2';

/** How far the end of a mullion may be from the bar that it ends on, in mm. */
const ON_BAR = 1;
/** Ends nearer than this on an axis stand in one line, in mm: those that were found by crossing lines are rounded. */
export const SAME_PLACE = 0.01;

/**
 * How mullions end on other edges. One that cuts through a frame side splits the side's vertex in two, the break
 * partners, so that the pieces can be dragged apart.
 */
export class EdgeLapUtil extends NoInstance {
  /** The main bars of the frame's mullions. */
  static retrieveStickBars(frame: PartFrameData): PartSectionData[] {
    return PartUtil.retrieveSticksInFrame(frame).flatMap((stick) => childrenOf(stick, PartCode.SECTION_STICK));
  }

  /** Edges of the frame's mullion bars that end on this edge. */
  static findLapEdges(edge: EdgeData): EdgeData[] {
    const frame = (edge.area ?? edge.parent?.area)?.frame;
    if (!frame) return [];
    return EdgeLapUtil.retrieveStickBars(frame)
      .map((bar) => bar.edge)
      .filter(
        (other) =>
          other !== null &&
          !EdgeUtil.pointEqual(edge, other) &&
          (other.level === 0 || isComplex(other.parent)) &&
          [other.p1, other.p2].some((vertex) => vertex?.lapEdge?.superEdge === edge),
      ) as EdgeData[];
  }

  /** Whether a mullion ends on the edge. */
  static isLaped(edge: EdgeData): boolean {
    if (EdgeLapUtil.findLapEdges(edge).length) return true;
    // Also a side of the frame that was dragged along it.
    const { area } = isComplex(edge.parent) ? edge.parent : edge;
    return area !== null && AreaUtil.retrieveAllVertices(area).some((vertex) => vertex.lapEdge === edge);
  }

  /**
   * Whether an end moves when all that stands at a place on the axis does. Under an arch or a slanted bar an upright
   * mullion stays as high as that is there, and beside one a level mullion as long.
   */
  static movesAlong(end: VertexData, mullion: EdgeData | null, axis: 'x' | 'y', position: number): boolean {
    const { lapEdge } = end;
    if (Math.abs(end[axis] - position) > SAME_PLACE) return false;
    if (!lapEdge || mullion?.direction !== (axis === 'x' ? 'horizontal' : 'vertical')) return true;
    return !isArc(lapEdge) && lapEdge.direction !== 'oblique';
  }

  /**
   * Whether a mullion's end is on the bar that it ends on.
   * @param place of the end, and the line of the bar, when both are only being tried
   */
  static isOnBar(end: VertexData, place: PointLike = end, line = end.lapEdge?.superEdge.geom): boolean {
    return !end.lapEdge || !line || ShapeSectionUtil.distance(line, place) < ON_BAR;
  }

  /** The mullions that cut through the frame at one of the side's ends; one that does so at both comes twice. */
  static findStickEdgesBreakThisEdge(edge: EdgeData): EdgeData[] {
    const { p1, p2, area } = edge;
    const step = p1 && p2 && (p1.breaked === p2 || p2.breaked === p1); // the short side between pieces dragged apart
    const frame = area?.code === AreaCode.TOP ? area.frame : null;
    if (step || !frame) return [];
    const ends = [p1, p2, p1?.breaked, p2?.breaked];
    return EdgeLapUtil.retrieveStickBars(frame).flatMap(({ edge: stick, lapA, lapB }) => {
      const breaks = (end: VertexData | null, type?: string): boolean =>
        end !== null && ends.includes(end) && type !== LapTypeStick.DIRECT_T;
      if (!stick) return [];
      return [breaks(stick.p1, lapA?.type), breaks(stick.p2, lapB?.type)].filter(Boolean).map(() => stick);
    });
  }

  /** The side that meets the mullion's end from across the edge. */
  static findOtherBreakEdge(edge: EdgeData, stick: EdgeData, key: EndKey): EdgeData | null {
    const end = stick[key];
    if (!end || !edge.area) return null;
    const [near, far]: EndKey[] = edge.p1 === end || edge.p1?.breaked === end ? ['p1', 'p2'] : ['p2', 'p1'];
    const found = edge.area.edges.find(
      (other) => other[far!] === end || (other[far!]?.breaked === end && other[near!] !== end),
    );
    return found ?? null;
  }

  /** Whether the side across the mullion has been dragged away from its end already. */
  static otherDraged(edge: EdgeData, stick: EdgeData, key: EndKey): boolean {
    const other = EdgeLapUtil.findOtherBreakEdge(edge, stick, key);
    return other !== null && [other.p1, other.p2].some((vertex) => vertex != null && vertex.breaked === stick[key]);
  }

  /** What mullions can lap onto: the sides, and the mullions below the area's own where each divides its piece alone. */
  static getLapEdgesInArea(area: AreaData): EdgeData[] {
    const lone = ({ splits, children }: AreaData): EdgeData[] =>
      splits.length === 1 ? [...splits, ...(children ?? []).flatMap(lone)] : [];
    const [, ...below] = lone(area);
    return [...area.edges, ...below];
  }

  /** Ends, and apexes of arcs, of the edge and its pieces where they border the area or what lies below it. */
  static findChildVerticesOnSideArea(edge: EdgeData, area: AreaData | null): PointLike[] {
    if (!area) return [];
    const found = new Set<PointLike | null>([edge.p1, edge.p2].filter((end) => end && area.vertexes.includes(end)));
    const visit = (whole: EdgeData): void => {
      for (const piece of whole.children?.toArray() ?? []) {
        if (!piece.area) continue;
        const inside = piece.area === area || AreaUtil.isChild(piece.area, area);
        if (inside) {
          found.add(piece.p1).add(piece.p2);
          if (isArc(piece)) found.add(piece.assist);
        }
        if (inside || AreaUtil.isChild(area, piece.area)) visit(piece);
      }
    };
    visit(edge);
    return [...found].filter((point) => point !== null);
  }
}
