import { LapTypeStick } from '@edit/codes/LapTypeStick';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { LapData } from '@edit/document/parts/LapData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { LapUtil } from '@edit/document/profiles/LapUtil';
import { OldCutCloseCommand } from '@edit/edits/mullions/OldCutCloseCommand';
import { StickJointChangeCommand } from '@edit/edits/mullions/StickJointChangeCommand';
import { NoInstance } from '@edit/framework/core/NoInstance';

const { DIRECT_T } = LapTypeStick;

/** Repairs joints of mullions that earlier editors have stored wrong. */
export class MullionLapUtil extends NoInstance {
  /** A square end meets the main bar that the mullion ends on; after a change of product some met another. */
  static rejoin(section: PartSectionData): void {
    const { edge, lapA, lapB } = section;
    if (lapA?.type === DIRECT_T && edge?.p1?.lapEdge) joinTo(lapA, LapUtil.autoFindLapMain(section, true));
    if (lapB?.type === DIRECT_T && edge?.p2?.lapEdge) joinTo(lapB, LapUtil.autoFindLapMain(section, false));
  }

  /**
   * Some bars that a mullion cuts in two have wrong pieces: closing the cut and making it again builds them anew.
   * @param kept types of joints to leave alone
   */
  static cutAgain(sticks: readonly PartStickData[], ...kept: string[]): void {
    const laps = sticks
      .map(({ edge }) => PartUtil.retrieveSectionMainByEdge(edge))
      .flatMap((main) => [main?.lapA, main?.lapB])
      .filter(
        (lap) => lap != null && lap.type !== DIRECT_T && !kept.includes(lap.type) && isCut(lap.part),
      ) as LapData[];
    const opening = laps.map((lap) => new StickJointChangeCommand(lap, lap.type, { update: false }));
    for (const lap of laps) new OldCutCloseCommand(lap).execute();
    for (const command of opening) command.execute();
  }
}

export function joinTo(lap: LapData, part: PartData | null): void {
  if (part !== lap.part) lap.part = part;
}

function isCut(part: PartData | null): boolean {
  return Boolean((part as { children?: readonly PartData[] | null } | null)?.children);
}
