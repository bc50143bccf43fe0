import { asPart, childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc } from '@edit/document/graph/kinds';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { LapData } from '@edit/document/parts/LapData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ShapeLines } from '@edit/document/profiles/ShapeLines';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import { assign } from '@edit/framework/records/assign';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';

/** An edge of a frame, or a piece of one, with the bars on it: the main one first, then its accessories. */
export interface BarEdge {
  readonly edge: EdgeData;
  readonly bars: readonly PartPositionData[];
}

/** Half a millimetre: how exactly sides are drawn. */
const DRAWN = 0;

type LapValues = Partial<Pick<LapData, 'type' | 'line' | 'part'>>;

/** Cuts the bars of a frame into pieces and joins them again. */
export class FrameBarUtil extends NoInstance {
  static of(edge: EdgeData): BarEdge {
    const parts: readonly PartData[] = PartUtil.retrieveEdgeParts(edge);
    return { edge, bars: parts.filter((part) => isPart(part, PartCode.SECTION_FRAME, PartCode.SECTION_FRAME_ACCESS)) };
  }

  static mainOf({ bars }: BarEdge): PartPositionData | null {
    return bars.find((bar) => isPart(bar, PartCode.SECTION_FRAME)) ?? null;
  }

  /** Part of an edge, or of the line that several go on along; it isn't entered in the plan yet. */
  static createStretch(along: EdgeData, p1: VertexData | null, p2: VertexData | null, raw: JsonMap = {}): EdgeData {
    const edge = assign(EdgeUtil.createData({ code: along.code, ...raw }), { p1, p2 });
    if (isArc(edge)) {
      const { arcCenter, clockwise } = along as EdgeArcData;
      edge.clockwise = clockwise;
      edge.arcCenter = arcCenter;
      edge.calculateArcHeight();
    }
    return edge;
  }

  /** Whether the pieces of a cut edge run in different directions, or on different circles. */
  static isBent(left: EdgeData, right: EdgeData): boolean {
    if (isArc(left) || isArc(right)) return !ShapeSectionUtil.aligned(left.geom, right.geom, DRAWN);
    return !ShapeLines.isParallel(left.chord, right.chord);
  }

  /** The edge that two pieces were cut from. Arches that have got circles of their own become one through both. */
  static createWhole(left: EdgeData, right: EdgeData): EdgeData {
    if (!isArc(left) || !FrameBarUtil.isBent(left, right)) return FrameBarUtil.createStretch(left, left.p1, right.p2);
    const { clockwise, arcHeight } = left;
    const edge = assign(EdgeUtil.createData({ code: left.code, clockwise }), { p1: left.p1, p2: right.p2 });
    if (isArc(edge)) edge.arcHeight = heightThrough(edge, left.p2!) || arcHeight;
    return edge;
  }

  /**
   * Bars like the given ones for another edge, with the profiles that the user has chosen. They aren't entered yet.
   * @param parentOf by default that of the bar itself
   */
  static createBars(
    bars: readonly PartPositionData[],
    edge: EdgeData,
    parentOf = (bar: PartPositionData): PartData | null => bar.parent,
  ): BarEdge {
    return {
      edge,
      bars: bars.map((like) => {
        const { colorHost, position, profileDiy, profileID, visible } = like;
        const bar = createBar(like);
        // All sides of a free shape share one design, so that only the place tells which one this is.
        assign(bar, { parent: parentOf(like), colorHost, edge, position, profileDiy, profileID, visible });
        if (isPart(bar, PartCode.SECTION_FRAME) && isPart(like, PartCode.SECTION_FRAME)) bar.baseline = like.baseline;
        return bar;
      }),
    };
  }

  /** Gives a joint what the other one has. */
  static copyLap(from: LapData | null | undefined, to: LapData | null): void {
    if (from) FrameBarUtil.setLap(to, { type: from.type, line: from.line, part: from.part });
  }

  static setLap(lap: LapData | null, values: LapValues): void {
    if (lap) assign(lap, values);
  }

  /** The bar that another one with this number meets: one with the same number, else the main one. */
  static findMet(to: BarEdge, number: string): PartPositionData | null {
    const alike = to.bars.find((bar) => isPart(bar, PartCode.SECTION_FRAME_ACCESS) && bar.number === number);
    return alike ?? FrameBarUtil.mainOf(to);
  }

  /** Every bar that ends on one of the old ones goes on to that of the new ones which lies there. */
  static rejoin(plan: ProjectData, old: readonly PartPositionData[], now: readonly BarEdge[]): void {
    const gone = new Set(old.map(({ id }) => id));
    // Only what is in the same frame ends on its bars, and posts beside it.
    const holders = new Set<PartData | null>([...old.map(({ frame }) => frame), ...plan.corners]);
    for (const host of [...holders].flatMap(barsIn))
      for (const [lap, end] of [
        [host.lapA, host.edge?.p1],
        [host.lapB, host.edge?.p2],
      ] as const) {
        if (!lap || !gone.has(lap.partID)) continue;
        const there = now.find(({ edge }) => end && EdgeUtil.containsVertex(edge, end)) ?? now.at(-1)!;
        lap.part = FrameBarUtil.findMet(there, host.number);
      }
  }
}

function barsIn(part: PartData | null): PartSectionData[] {
  return childrenOf(part).flatMap((child) =>
    isPart(child, PartUtil.SECTIONS) ? [child, ...barsIn(child)] : barsIn(child),
  );
}

/** The height of the arc over an edge that runs through a point; 0 for a point on the chord. */
function heightThrough(edge: EdgeData, { x, y }: PointLike): number {
  const { distance, lineCenter: middle } = edge;
  const outward = EdgeUtil.retrieveArcAssist(edge, 1);
  const [dx, dy] = [x - middle.x, y - middle.y];
  const above = dx * (outward.x - middle.x) + dy * (outward.y - middle.y);
  if (MathUtil.isZero(above, DRAWN)) return 0;
  const half = distance / 2;
  const center = (dx ** 2 + dy ** 2 - half ** 2) / (2 * above);
  return center + Math.sign(above) * Math.hypot(center, half);
}

function createBar(like: PartPositionData): PartPositionData {
  const { template } = like;
  if (template) return asPart(PartUtil.createData(template), PartUtil.PLACED_BARS);
  const { id: _own, ...raw } = like.toJSONObject(); // the catalog has dropped its design
  return asPart(PartUtil.construct(like.code, raw), PartUtil.PLACED_BARS);
}
