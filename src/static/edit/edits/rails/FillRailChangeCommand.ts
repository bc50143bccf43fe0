import { FanType } from '@edit/codes/FanType';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { FillRail } from '@edit/document/rails/FillRail';
import { OfferedChangeCommand } from '../parts/OfferedChangeCommand';

const GLAZED: readonly number[] = [FanType.BRIGHT, FanType.GLASS];

/** Base of changes to one piece of a divided fill: all sashes of the leaf that are filled alike keep matching pieces. */
export abstract class FillRailChangeCommand extends OfferedChangeCommand {
  /**
   * The piece of each sash.
   * @param index from the bottom, from 1
   */
  protected railsOf(leaf: PartLeafData, index: number, types = GLAZED): FillRail[] {
    return PartUtil.retrieveFansByLeaf(leaf)
      .filter(({ type }) => types.includes(type))
      .flatMap(({ fillRails }) => fillRails?.find((rail) => rail.index === index) ?? []);
  }

  protected nameOf({ fan, index }: FillRail): string {
    return `单扇-${fan?.bale}，第${index}个子扇`;
  }

  /** Shows them as they are now. */
  protected draw(rails: readonly FillRail[]): void {
    if (!rails.length) return;
    this.logics.sketch.updateParts(...rails);
    this.logics.text.update();
  }
}
