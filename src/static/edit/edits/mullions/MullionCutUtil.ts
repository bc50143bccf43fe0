import { childrenOf, isPart } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { PartCode } from '@edit/codes/PartCode';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { isArc } from '@edit/document/graph/kinds';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { LapData } from '@edit/document/parts/LapData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import type { PointLike } from '@edit/geometry/plane/Point';
import { BreakedEdgeDragCommand } from './BreakedEdgeDragCommand';
import { FrameBarUtil } from './FrameBarUtil';
import { OldCutCloseCommand } from './OldCutCloseCommand';
import { StickBuildUtil } from './StickBuildUtil';
import { StickJointChangeCommand } from './StickJointChangeCommand';

const { DIRECT_T } = LapTypeStick;

/** Which cuts come back once bars have been replaced. */
export type Recut = 'all' | 'bent' | 'none';

/** A piece of a cut bar that was dragged away from the mullion's end, and where it ends. */
interface Step extends PointLike {
  readonly side: 'leftEdge' | 'rightEdge';
}

interface Cut {
  readonly stick: PartStickData;
  readonly start: boolean;
  readonly type: string;
  readonly steps: readonly Step[];
  /** Of arched pieces, left and right: they may have got circles of their own. */
  readonly heights: readonly (number | undefined)[];
}

/** Mullions whose ends cut through the frame's bars. */
export class MullionCutUtil extends NoInstance {
  /**
   * Makes all bars whole that the mullions cut, before mullions go or either gets other bars.
   * @param recut "bent" for those whose pieces go different ways: one bar can't take their place without changing the
   * frame's outline
   * @returns cuts them again in the same way, with everything where it was; the mullions may have new bars by then
   */
  static close(sticks: readonly PartStickData[], recut: Recut): () => void {
    const cutting = sticks
      .flatMap((stick) => [true, false].map((start) => ({ stick, start })))
      .filter(({ stick, start }) => cuts(lapOf(stick, start)));
    const staying = cutting.filter(({ stick, start }) => returns(lapOf(stick, start)!, recut));
    for (const end of cutting) if (!staying.includes(end)) closeCut(lapOf(end.stick, end.start)!, false);
    const first = staying[0] && lapOf(staying[0].stick, staying[0].start);
    const places = first ? cornersOf(first).map((corner) => [corner, corner.point] as const) : [];
    const closed = staying.map((end): Cut => {
      const lap = lapOf(end.stick, end.start)!;
      const { leftEdge, rightEdge } = endOf(lap)!;
      const heights = [leftEdge, rightEdge].map((piece) => (isArc(piece) ? piece.arcHeight : undefined));
      const cut = { ...end, type: lap.type, steps: findSteps(lap), heights };
      closeCut(lap, true);
      return cut;
    });
    return () => {
      // The last one first, so that each finds the bar that it was taken from.
      for (const cut of closed.reverse()) cutAgain(cut);
      for (const [corner, { x, y }] of places) if (corner.home) assign(corner, { x, y });
    };
  }
}

function returns(lap: LapData, recut: Recut): boolean {
  if (lap.type === DIRECT_T || recut === 'none') return false;
  return recut === 'all' || (!hasOldPieces(lap) && isBent(endOf(lap)!));
}

/** @param passing the bar is cut again soon */
function closeCut(lap: LapData, passing: boolean): void {
  if (hasOldPieces(lap)) new OldCutCloseCommand(lap, false).execute();
  else new StickJointChangeCommand(lap, DIRECT_T, { update: false, passing }).execute();
}

function cutAgain({ heights, start, steps, stick, type }: Cut): void {
  const lap = lapOf(stick, start);
  if (!lap) return;
  new StickJointChangeCommand(lap, type, { update: false, passing: true }).execute();
  const end = endOf(lap)!;
  for (const { side, x, y } of steps) {
    const piece = end[side];
    if (piece) new BreakedEdgeDragCommand(piece, lap.host!.edge!, x - end.x, y - end.y, false).execute();
  }
  [end.leftEdge, end.rightEdge].forEach((piece, i) => {
    if (isArc(piece) && heights[i]) piece.arcHeight = heights[i];
  });
}

function lapOf({ edge }: PartStickData, start: boolean): LapData | null {
  if (!edge) return null;
  const segment = StickBuildUtil.segmentsOf(edge).at(start ? 0 : -1)!;
  const bar = PartUtil.retrieveSectionMainByEdge(segment);
  return (start ? bar?.lapA : bar?.lapB) ?? null;
}

const endOf = ({ host, start }: LapData): VertexData | null => (start ? host?.edge?.p1 : host?.edge?.p2) ?? null;

/** The frame tells, not the joint's type: a new mullion has that of its design and has cut nothing yet. */
function cuts(lap: LapData | null): boolean {
  if (!lap) return false;
  const end = endOf(lap);
  return hasOldPieces(lap) || (lap.host?.frame?.area?.edges.some(({ p1 }) => p1 === end) ?? false);
}

const isBent = ({ leftEdge, rightEdge }: VertexData): boolean =>
  leftEdge !== null && rightEdge !== null && FrameBarUtil.isBent(leftEdge, rightEdge);

const cornersOf = ({ host }: LapData): VertexData[] => AreaUtil.retrieveAllVertices(host!.frame!.area!);

/** The pieces that were dragged away from the mullion's end. */
function findSteps(lap: LapData): Step[] {
  const end = endOf(lap);
  const { edges = [], vertexes = [] } = lap.host?.frame?.area ?? {};
  return vertexes
    .filter(({ breaked }) => breaked !== null && breaked === end)
    .map((vertex) => ({
      side: edges.some(({ p1, p2 }) => p1 === vertex && p2 === end) ? 'leftEdge' : 'rightEdge',
      x: vertex.x,
      y: vertex.y,
    }));
}

/** Earlier editors have stored cuts in another form. */
function hasOldPieces({ part }: LapData): boolean {
  return isPart(part, PartCode.SECTION_FRAME) && childrenOf(part, PartCode.SECTION_FRAME).length > 0;
}
