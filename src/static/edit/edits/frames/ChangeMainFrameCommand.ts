import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Makes a frame the main one: the casing goes along, and the sill and the hanging feet stand below it. */
export class ChangeMainFrameCommand extends DWCommand {
  constructor(readonly frame: PartFrameData) {
    super();
  }

  override get available(): boolean {
    return this.frame.area !== null && this.plan !== null;
  }

  override processExecute(): void {
    const { frame, logics } = this;
    const plan = this.plan!;
    const old = plan.frames.find(({ area }) => area?.main);
    for (const { area } of plan.frames) if (area) area.main = area === frame.area;
    plan.setMainCount++;
    plan.isSettedMain = true;
    if (old && old !== frame) CasingUtil.hand(old, frame);
    logics.pocket.update();
    logics.project.updateDesign();
  }
}
