import { LeafType } from '@edit/document/codes/LeafType';
import { PartCode } from '@edit/document/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import { childrenOf } from '@edit/document/parts/kinds';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { PartStickData } from '@edit/document/parts/PartStickData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { AreaUtil } from '@edit/calculation/graph/AreaUtil';

/** Leaves: what fills the openings of a frame. */
export class LeafUtil extends NoInstance {
  static findLeafsInFrame(frame: PartFrameData): PartLeafData[] {
    return childrenOf(frame, PartCode.LEAF);
  }

  /** The leaves beside the mullions: without these, their openings are gone. */
  static findRelativeLeafsToDel(sticks: readonly PartStickData[]): PartLeafData[] {
    const areas = sticks.flatMap(({ edge }) => (edge ? AreaUtil.findSideAreasByStickEdge(edge) : []));
    const leaves = areas.map((area) => PartUtil.retrieveLeafByArea(area)).filter((leaf) => leaf !== null);
    return [...new Set(leaves)];
  }

  /** Whether the leaf holds a sash. */
  static hasChild(leaf: PartLeafData): boolean {
    return childrenOf(leaf, PartCode.FAN).length > 0;
  }

  /** Whether a fixed leaf fills the area. */
  static hasbright(area: AreaData | null): boolean {
    const leaf = area && PartUtil.retrieveLeafByArea(area);
    return leaf?.area != null && leaf.type === LeafType.BRIGHT;
  }
}
