import { childrenOf } from '@edit/codes/kinds';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** Properties that a part takes from its design. */
const DESIGNED = ['label', 'plateID', 'type', 'fanID', 'numSplits', 'numTracks'] as const;

/** Puts new parts in the place of those that another design had. */
export class SchemeSwapUtil extends NoInstance {
  /** @param fresh a part just built from the new design, not in the plan */
  static redesign(part: PartData, fresh: PartData): void {
    part.scheme = fresh.scheme;
    for (const key of DESIGNED) if (key in fresh.data) part.setProperty(key, fresh.data[key]);
    part.invalidateProductBom();
  }

  /**
   * Other bars that ended on an old one end on the new one at its place.
   * @param fresh on their edges
   */
  static replaceBars(
    parent: PartFrameData | PartStickData,
    old: readonly PartPositionData[],
    fresh: readonly PartPositionData[],
  ): void {
    const heirs = new Map<string, PartPositionData | undefined>();
    for (const bar of old) {
      const beside = fresh.filter(({ code, index }) => code === bar.code && index === bar.index);
      const heir = beside.find(({ number }) => number === bar.number) ?? beside[0];
      for (const piece of [bar, ...childrenOf(bar)]) heirs.set(piece.id, heir);
      // A profile picked by hand stays within its series.
      if (heir && bar.profileDiy && bar.bom === heir.bom) assign(heir, { profile: bar.profile, profileDiy: true });
      // The bar is whole again: pieces that a mullion had cut had edges of their own.
      for (const piece of childrenOf(bar, PartUtil.SECTIONS)) if (piece.edge) EdgeUtil.removeData(piece.edge, false);
      PartUtil.removeData(bar);
    }
    for (const bar of fresh) {
      bar.parent = parent;
      PartUtil.createView(bar);
      PartUtil.registData(bar);
    }
    for (const { lapA, lapB } of DWConfig.instance.project.data!.partsOf(PartUtil.SECTIONS))
      for (const lap of [lapA, lapB])
        if (lap && heirs.has(lap.partID)) {
          const heir = heirs.get(lap.partID);
          if (heir) lap.part = heir;
          else lap.partID = ''; // the neighbour that the catalog names
        }
  }
}
