import { EdgeCode } from '@edit/codes/EdgeCode';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { Axis } from '@edit/document/graph/EdgeChangeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeDragUtil } from '@edit/document/graph/EdgeDragUtil';
import { EdgeLapUtil } from '@edit/document/graph/EdgeLapUtil';
import { isArc } from '@edit/document/graph/kinds';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import type { PartEdgeData } from '@edit/document/parts/PartEdgeData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';

/** A dragged mullion stays this far from what limits its way, in mm. */
const CLEARANCE = 80;
/** Within this distance it jumps into line with another one, in mm. */
const NEAR = 100;

/** Where a mullion stands on the axis that it is dragged along, and how far it may go. In mm on the sketch. */
export interface StickWay {
  readonly axis: Axis;
  readonly from: number;
  readonly low: number;
  readonly high: number;
  /** Places in line with other mullions. */
  readonly spots: readonly number[];
}

/** Whether, how far and to which places a mullion can be dragged. */
export class StickDragUtil extends NoInstance {
  /**
   * The band that the bar can move in. Only a straight level or upright mullion moves: one that no other ends on, whose
   * own ends are on no arch, nor in a corner of a free shape.
   */
  static findBand({ edge }: PartSectionStickData): Rectangle | null {
    if (edge?.code !== EdgeCode.LINE || edge.direction === 'oblique' || !edge.p1 || !edge.p2) return null;
    if (EdgeLapUtil.isLaped(edge) || [edge.p1, edge.p2].some(({ lapEdge }) => isArc(lapEdge))) return null;
    const bar = PartUtil.retrieveSectionMainByEdge(edge);
    if (!endsFreely(bar?.lapA?.part, edge.p1) || !endsFreely(bar?.lapB?.part, edge.p2)) return null;
    const axis = axisOf(edge);
    const limits = new Set(EdgeDragUtil.getLapEdgeVertexs(edge).map((point) => point[axis]));
    if (limits.size < 2 || Math.max(...limits) < edge.p1[axis]) return null;
    return EdgeDragUtil.getEdgeMoveRectangle(edge);
  }

  /** @param band as `findBand` gives it. In a narrow one the mullion stays where it is */
  static findWay(section: PartSectionStickData, band: Rectangle, plan: ProjectData): StickWay {
    const edge = section.edge!;
    const axis = axisOf(edge);
    const from = edge.p1![axis];
    const [low, high] = axis === 'x' ? [band.left, band.right] : [band.top, band.bottom];
    const sticks = plan.frames.flatMap((frame) => childrenOf(frame, PartCode.STICK));
    const others = sticks.filter((stick) => stick.edge !== edge && stick.number === section.stick?.number);
    const places = others.flatMap((stick) => stick.edge?.p1?.[axis] ?? []);
    return {
      axis,
      from,
      low: Math.min(low + CLEARANCE, from),
      high: Math.max(high - CLEARANCE, from),
      spots: [...new Set(places)],
    };
  }

  /**
   * Where the mullion goes for a place of the pointer. Near another one it jumps into line with it.
   * @param last where it is held while the place in line is out of reach
   */
  static place({ high, low, spots }: StickWay, aim: number, last: number): number {
    const near = spots.filter((spot) => Math.abs(spot - aim) < NEAR);
    const [spot] = near.sort((a, b) => Math.abs(a - aim) - Math.abs(b - aim));
    // A whole number from the side that limits it, as it is shown on the way.
    if (spot === undefined) return low + Math.round(MathUtil.clamp(aim, low, high) - low);
    return spot > low && spot < high ? spot : last;
  }
}

const axisOf = (edge: EdgeData): Axis => (edge.direction === 'horizontal' ? 'y' : 'x');

/** @param part that the mullion ends on, if any */
function endsFreely(part: object | null | undefined, end: PointLike): boolean {
  if (!part) return true;
  const { edge, scheme } = part as PartEdgeData;
  if (!scheme || isArc(edge)) return false;
  const inCorner = [edge?.p1, edge?.p2].some((corner) => corner && corner.x === end.x && corner.y === end.y);
  return scheme.part?.shape !== 'free' || !inCorner;
}
