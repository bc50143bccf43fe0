import { EdgeCode } from '@edit/codes/EdgeCode';
import { edgeOf } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Rect2D } from '@edit/geometry/plane/Rect2D';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { PartUtil } from '../parts/PartUtil';
import { LapUtil } from '../profiles/LapUtil';
import type { AreaData } from './AreaData';
import { AreaUtil } from './AreaUtil';
import type { EdgeArcData } from './EdgeArcData';
import type { EdgeData } from './EdgeData';
import { EdgeLapUtil } from './EdgeLapUtil';
import { EdgeUtil } from './EdgeUtil';
import { isArc } from './kinds';

const { DIRECT_D, DIVIDE_L, DIVIDE_R, DIRECT_L, DIRECT_R } = LapTypeStick;
/** A dragged side stays this far away from other corners, in mm. */
const CLEARANCE = 1;
/** Half a millimetre. */
const DRAWN = 0;

/** The bounds of a rectangle that limit a mullion's way, and the axis that it moves along. */
const ACROSS = {
  horizontal: { axis: 'y', along: 'x', low: 'top', high: 'bottom' },
  other: { axis: 'x', along: 'y', low: 'left', high: 'right' },
} as const;

const across = (edge: EdgeData): (typeof ACROSS)['horizontal' | 'other'] =>
  ACROSS[edge.direction === 'horizontal' ? 'horizontal' : 'other'];

/** Whether and how far frame sides and mullions can be dragged. Nothing is changed here. */
export class EdgeDragUtil extends NoInstance {
  // --- frame sides ---

  /** Only a side at whose end a single mullion cuts through the frame, and on the right side of it. */
  static dragable(edge: EdgeData): boolean {
    const { area } = edge;
    const frame = area?.frame;
    if (!area || !frame) return false;
    const index = area.edges.indexOf(edge);
    const beside = [area.edges.at(index - 1), area.edges[(index + 1) % area.edges.length]];
    if (beside.some(isArc)) return false;
    const [stick, ...others] = EdgeLapUtil.findStickEdgesBreakThisEdge(edge);
    if (stick?.code !== EdgeCode.LINE || others.length) return false;
    if (edge.children?.toArray().some((piece) => piece.area?.hasLeafOrFan)) return false;
    if (AreaUtil.retrieveAllVertices(area).some((vertex) => vertex.lapEdge === edge)) return false;

    const bar = PartUtil.retrieveSectionMainByEdge(stick);
    const bars = EdgeLapUtil.retrieveStickBars(frame).filter((other) => other !== bar);
    if (!bar || bars.some((other) => other.edge && touches(other.edge, edge))) return false;

    const start = LapUtil.getLapKey2(edge, stick) === 'lapA';
    const type = (start ? bar.lapA : bar.lapB)?.type;
    if (type === DIRECT_D) return !EdgeLapUtil.otherDraged(edge, stick, start ? 'p1' : 'p2');
    const side = EdgeUtil.side(stick, edge.lineCenter) * (start ? 1 : -1);
    return side === 1
      ? type === DIVIDE_L || type === DIRECT_L
      : side === -1 && (type === DIVIDE_R || type === DIRECT_R);
  }

  /** The way that a side can be dragged, from the middle of its chord: along the mullion, up to the next corner. */
  static getDragLimitLine(edge: EdgeData): Vector2D {
    const { lineCenter: center, chord } = edge;
    const length = chord.length || 1;
    const normal = { x: -chord.v / length, y: chord.u / length };
    const reach = ({ x, y }: PointLike): number => (x - center.x) * normal.x + (y - center.y) * normal.y;
    let [from, to] = [0, length];
    const [stick] = EdgeLapUtil.findStickEdgesBreakThisEdge(edge);
    if (stick?.p1 && stick.p2) {
      const start = LapUtil.getLapKey2(edge, stick) === 'lapA';
      [from, to] = start ? [reach(stick.p1), reach(stick.p2)] : [reach(stick.p2), reach(stick.p1)];
    }
    const areas = new Set((edge.children?.toArray() ?? []).map((piece) => piece.area).filter((area) => area !== null));
    for (const vertex of new Set([...areas].flatMap((area) => AreaUtil.retrieveAllVertices(area)))) {
      const limit = reach(vertex) - CLEARANCE;
      const nearer =
        MathUtil.between(limit, from, to, DesignConsts.ACCURACY) && Math.abs(limit - from) < Math.abs(to - from);
      if (nearer && !EdgeUtil.containsVertex(edge, vertex)) to = limit;
    }
    return new Vector2D(normal.x * from, normal.y * from, normal.x * to, normal.y * to);
  }

  // --- mullions ---

  /** The band between the areas beside a mullion that it can move in; none when it can't move. */
  static getEdgeMoveRectangle(edge: EdgeData): Rectangle | null {
    const sides = AreaUtil.findSideAreasByStickEdge(edge);
    const [one, other] = sides;
    if (sides.length !== 2 || !one || !other || !edge.p1 || !edge.p2) return null;
    const { axis, along, low, high } = across(edge);
    const rect = new Rect2D();
    rect[low] = Math.min(one.bounds[low], other.bounds[low]);
    rect[high] = Math.max(one.bounds[high], other.bounds[high]);
    for (const area of sides) {
      if (!EdgeDragUtil.offsetCurve(area, edge, rect)) return null;
      if (!EdgeDragUtil.checkCenterArc(area, edge)) EdgeDragUtil.offsetSlope(edge, rect, area);
    }

    const whole = Shape2DUtil.combine2(one.shape, other.shape, true, DRAWN);
    if (!whole) return null;
    const { p1, p2 } = edge;
    if ([p1, p2].some((end) => Shape2DUtil.indexOfPoint(whole, end, DRAWN) >= 0)) return null;
    const tops = whole.sections.flatMap((section) => {
      if (!ShapeSectionUtil.isArc(section)) return [];
      const { x, y } = section.center;
      return axis === 'y'
        ? (Arc2DUtil.evalY(section, x, DesignConsts.ACCURACY) ?? []).map((hit) => ({ x, y: hit }))
        : (Arc2DUtil.evalX(section, y, DesignConsts.ACCURACY) ?? []).map((hit) => ({ x: hit, y }));
    });
    for (const point of [...whole.vertices, ...tops]) {
      if (!MathUtil.between(point[along], p1[along], p2[along], DesignConsts.ACCURACY)) continue;
      if (point[axis] < p1[axis]) rect[low] = Math.max(rect[low], point[axis]);
      if (point[axis] > p1[axis]) rect[high] = Math.min(rect[high], point[axis]);
    }
    return rect.toRenderer();
  }

  /** Keeps the mullion off an arched side that runs as it does. Whether it can move at all beside the area's arcs. */
  static offsetCurve(area: AreaData, edge: EdgeData, rect: Rect2D): boolean {
    const { axis, low, high } = across(edge);
    const position = edge.p1![axis];
    for (const side of area.edges) {
      if (!isArc(side)) continue;
      if (area.edges.length === 2) return false;
      const arc = (isArc(side.parent) ? side.parent : side) as EdgeArcData;
      const start = arc.p1![axis];
      if (start === position || arc.direction !== edge.direction) continue;
      if (start > position) rect[high] -= Math.abs(arc.arcHeight);
      else rect[low] += Math.abs(arc.arcHeight);
      break;
    }
    return true;
  }

  /** Whether an arch stands level or upright on the area, just as the mullion runs. */
  static checkCenterArc(area: AreaData, edge: EdgeData): boolean {
    return area.edges.some(
      ({ code, p1, p2, direction }) =>
        code === EdgeCode.ARC && (p1?.x === p2?.x || p1?.y === p2?.y) && direction === edge.direction,
    );
  }

  /** Takes the nearest corners on the edges that the mullion ends on for the bounds of its way. */
  static offsetSlope(edge: EdgeData, rect: Rect2D, area: AreaData): void {
    const bar = PartUtil.retrieveSectionMainByEdge(edge);
    const start = edgeOf(bar?.lapA?.part) ?? edge.p1?.lapEdge;
    const end = edgeOf(bar?.lapB?.part) ?? edge.p2?.lapEdge;
    if (!start || !end) return;
    const { axis, low, high } = across(edge);
    const isApex = (point: PointLike): boolean => !('id' in point);
    const places = [...start.vertexes, ...end.vertexes]
      .filter((point) => isApex(point) || EdgeUtil.vertexInEdge(point, area.edges))
      .map((point) => point[axis]);
    const position = edge.p1![axis];
    const beyond = places.filter((place) => MathUtil.normal(place - position, true, 3) === 1);
    const before = places.filter((place) => MathUtil.normal(place - position, true, 3) === -1);
    if (beyond.length) rect[high] = Math.min(...beyond);
    if (before.length) rect[low] = Math.max(...before);
  }

  /** The corners that a mullion can't be dragged past; none when it ends at a corner itself. */
  static getLapEdgeVertexs(edge: EdgeData): PointLike[] {
    const { area, p1, p2 } = edge;
    if (!area || !p1 || !p2) return [];
    if (EdgeLapUtil.getLapEdgesInArea(area).some((other) => other !== edge && touches(other, edge))) return [];
    const bar = PartUtil.retrieveSectionMainByEdge(edge);
    const { along } = across(edge);
    const found = [bar?.lapA?.part, bar?.lapB?.part].flatMap((part) => {
      const lapped = edgeOf(part);
      return lapped ? EdgeLapUtil.findChildVerticesOnSideArea(lapped, area) : [];
    });
    found.push(
      ...area.vertexes.filter((vertex) => MathUtil.between(vertex[along], p1[along], p2[along], DesignConsts.ACCURACY)),
    );
    return [...new Set(found)].filter((point) => point !== p1 && point !== p2);
  }
}

/** Whether an end of one lies where an end of the other does. */
function touches(edge: EdgeData, other: EdgeData): boolean {
  return [edge.p1, edge.p2].some((end) =>
    [other.p1, other.p2].some((vertex) => end && vertex && Point2DUtil.equal(end, vertex, DesignConsts.ACCURACY)),
  );
}
