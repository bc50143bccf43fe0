import { childrenOf } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PartFrameData } from '../frames/PartFrameData';
import type { AreaData } from '../graph/AreaData';
import { AreaUtil } from '../graph/AreaUtil';
import type { PartStickData } from '../mullions/PartStickData';
import { PartUtil } from '../parts/PartUtil';
import type { PartLeafData } from './PartLeafData';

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
