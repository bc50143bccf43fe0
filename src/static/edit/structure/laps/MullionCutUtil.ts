import { LapTypeStick } from '@edit/document/codes/LapTypeStick';
import { PartCode } from '@edit/document/codes/PartCode';
import { childrenOf, isPart } from '@edit/document/parts/kinds';
import type { LapData } from '@edit/document/parts/LapData';
import type { PartStickData } from '@edit/document/parts/PartStickData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { StickBuildUtil } from '../StickBuildUtil';
import { StickLapTypeChangeCommand } from './StickLapTypeChangeCommand';
import { StickLapTypeChangeCommand2 } from './StickLapTypeChangeCommand2';

const { DIRECT_T } = LapTypeStick;

/** Mullions whose ends cut through the frame's bars. */
export class MullionCutUtil extends NoInstance {
  /**
   * Makes all bars whole that the mullions cut, before mullions go or either gets other bars.
   * @returns cuts them again, in the same way; the mullions may have new bars by then
   */
  static close(sticks: readonly PartStickData[]): () => void {
    const closed: { stick: PartStickData; start: boolean; type: string }[] = [];
    for (const stick of sticks)
      for (const start of [true, false]) {
        const lap = lapOf(stick, start);
        if (!lap || !cuts(lap, start)) continue;
        closed.push({ stick, start, type: lap.type });
        if (hasOldPieces(lap)) new StickLapTypeChangeCommand(lap, DIRECT_T, false).execute();
        else new StickLapTypeChangeCommand2(lap, DIRECT_T, false).execute();
      }
    return () => {
      for (const { stick, start, type } of closed) {
        const lap = lapOf(stick, start);
        if (lap && type !== DIRECT_T) new StickLapTypeChangeCommand2(lap, type, false).execute();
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

/** The frame tells, not the joint's type: a new mullion has that of its design and has cut nothing yet. */
function cuts(lap: LapData, start: boolean): boolean {
  const { edge, frame } = lap.host!;
  const end = start ? edge?.p1 : edge?.p2;
  return lap.type !== DIRECT_T || (frame?.area?.edges.some(({ p1 }) => p1 === end) ?? false);
}

/** Earlier editors have stored cuts in another form. */
function hasOldPieces({ part }: LapData): boolean {
  return isPart(part, PartCode.SECTION_FRAME) && childrenOf(part, PartCode.SECTION_FRAME).length > 0;
}
