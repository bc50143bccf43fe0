import { LapTypeStick } from '@edit/document/codes/LapTypeStick';
import { PartCode } from '@edit/document/codes/PartCode';
import type { VertexData } from '@edit/document/graph/VertexData';
import { childrenOf, isPart } from '@edit/document/parts/kinds';
import type { LapData } from '@edit/document/parts/LapData';
import type { PartStickData } from '@edit/document/parts/PartStickData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PointLike } from '@edit/geometry/plane/Point';
import { StickBuildUtil } from '../StickBuildUtil';
import { BreakedEdgeDragCommand } from './BreakedEdgeDragCommand';
import { StickLapTypeChangeCommand } from './StickLapTypeChangeCommand';
import { StickLapTypeChangeCommand2 } from './StickLapTypeChangeCommand2';

const { DIRECT_T } = LapTypeStick;

/** How far a piece of a cut bar is away from the mullion's end. */
interface Step extends PointLike {
  readonly side: 'leftEdge' | 'rightEdge';
}

/** Mullions whose ends cut through the frame's bars. */
export class MullionCutUtil extends NoInstance {
  /**
   * Makes all bars whole that the mullions cut, before mullions go or either gets other bars.
   * @returns cuts them again, in the same way; the mullions may have new bars by then
   */
  static close(sticks: readonly PartStickData[]): () => void {
    const closed: { stick: PartStickData; start: boolean; type: string; steps: Step[] }[] = [];
    for (const stick of sticks)
      for (const start of [true, false]) {
        const lap = lapOf(stick, start);
        if (!lap || !cuts(lap)) continue;
        closed.push({ stick, start, type: lap.type, steps: findSteps(lap) });
        if (hasOldPieces(lap)) new StickLapTypeChangeCommand(lap, DIRECT_T, false).execute();
        else new StickLapTypeChangeCommand2(lap, DIRECT_T, false).execute();
      }
    return () => {
      for (const { start, steps, stick, type } of closed) {
        const lap = lapOf(stick, start);
        if (!lap || type === DIRECT_T) continue;
        new StickLapTypeChangeCommand2(lap, type, false).execute();
        for (const { side, x, y } of steps) {
          const piece = endOf(lap)?.[side];
          if (piece) new BreakedEdgeDragCommand(piece, lap.host!.edge!, x, y, false).execute();
        }
      }
    };
  }
}

function lapOf({ edge }: PartStickData, start: boolean): LapData | null {
  if (!edge) return null;
  const segment = StickBuildUtil.segmentsOf(edge).at(start ? 0 : -1)!;
  const bar = PartUtil.retrieveSectionMainByEdge(segment);
  return (start ? bar?.lapA : bar?.lapB) ?? null;
}

const endOf = ({ host, start }: LapData): VertexData | null => (start ? host?.edge?.p1 : host?.edge?.p2) ?? null;

/** The frame tells, not the joint's type: a new mullion has that of its design and has cut nothing yet. */
function cuts(lap: LapData): boolean {
  const end = endOf(lap);
  return hasOldPieces(lap) || (lap.host?.frame?.area?.edges.some(({ p1 }) => p1 === end) ?? false);
}

/** The pieces that were dragged away from the mullion's end. */
function findSteps(lap: LapData): Step[] {
  const end = endOf(lap);
  const { edges = [], vertexes = [] } = lap.host?.frame?.area ?? {};
  return vertexes
    .filter(({ breaked }) => breaked !== null && breaked === end)
    .map((vertex) => ({
      side: edges.some(({ p1, p2 }) => p1 === vertex && p2 === end) ? 'leftEdge' : 'rightEdge',
      x: vertex.x - end!.x,
      y: vertex.y - end!.y,
    }));
}

/** Earlier editors have stored cuts in another form. */
function hasOldPieces({ part }: LapData): boolean {
  return isPart(part, PartCode.SECTION_FRAME) && childrenOf(part, PartCode.SECTION_FRAME).length > 0;
}
