import type { Module } from '@edit/codes/kinds';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { ModuleMoveUtil } from './ModuleMoveUtil';

/** Moves a frame or corner post with all that is joined to it. */
export class ModuleMoveCommand extends DWCommand {
  /** @param frame a neighbour to line up with: it stays, and so does all beyond it. Offsets in mm */
  constructor(
    readonly host: Module,
    readonly frame: PartFrameData | null,
    readonly offsetX = 0,
    readonly offsetY = 0,
  ) {
    super();
  }

  override processExecute(): void {
    for (const part of ProjectUtil.getLinkedParts(this.host, this.frame) as Module[]) {
      if (this.offsetX) ModuleMoveUtil.move(part, 'x', this.offsetX);
      if (this.offsetY) ModuleMoveUtil.move(part, 'y', this.offsetY);
    }
    this.logics.project.updateDesign({ placeTexts: true });
  }
}
