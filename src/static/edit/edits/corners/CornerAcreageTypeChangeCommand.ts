import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CornerPlacement } from './CornerPlacement';

/** Lets other faces of a corner post count in its thickness. */
export class CornerAcreageTypeChangeCommand extends DWCommand {
  /** @param typeNew a `CornerAcreageType` */
  constructor(
    readonly corner: PartCornerData,
    readonly typeNew: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { corner } = this;
    const { thickness } = corner;
    corner.acreageType = this.typeNew;
    if (corner.thickness !== thickness) CornerPlacement.fit(corner);
    this.logics.project.updateDesign({ placeTexts: true });
  }
}
