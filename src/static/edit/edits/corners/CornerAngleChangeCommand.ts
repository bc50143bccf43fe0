import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CornerPlacement } from './CornerPlacement';

const STRAIGHT = 180;

/** Turns a corner post. One that no longer runs straight on, or does so now, has another thickness. */
export class CornerAngleChangeCommand extends DWCommand {
  /** @param valueNew in degrees */
  constructor(
    readonly corner: PartCornerData,
    readonly valueNew: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { corner, valueNew } = this;
    const wasStraight = corner.angle === STRAIGHT;
    corner.angle = valueNew;
    if (wasStraight !== (corner.angle === STRAIGHT)) CornerPlacement.fit(corner);
    this.logics.project.updateDesign({ placeTexts: true });
  }
}
