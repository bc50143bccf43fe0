import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CornerPlacement } from './CornerPlacement';

/** Gives a corner post a length of its own. From then on it no longer follows its neighbours, which stay as they are. */
export class CornerLengthChangeCommand extends DWCommand {
  /**
   * @param heightNew in mm
   * @param direction "right" moves its lower or right end, "left" the other one
   */
  constructor(
    readonly corner: PartCornerData,
    readonly heightNew: number,
    readonly direction: 'left' | 'right' = 'right',
  ) {
    super();
  }

  override get available(): boolean {
    return this.corner.edge !== null && this.heightNew > 0;
  }

  override processExecute(): void {
    const { corner, direction, heightNew, logics } = this;
    const { p1, p2 } = corner.edge!;
    const upright = corner.shape === CornerPlacement.UPRIGHT;
    const axis = upright ? 'y' : 'x';
    const growth = heightNew - corner.height;
    corner.autoSuit = false;
    // An upright post runs upwards, a level one to the right.
    if (direction === 'right') {
      (upright ? p1! : p2!)[axis] += growth;
      const label = PartTextUtil.getCorner(corner);
      if (label) label[axis] += growth;
    } else (upright ? p2! : p1!)[axis] -= growth;
    logics.project.updateDesign();
  }
}
