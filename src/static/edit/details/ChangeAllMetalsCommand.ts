import { PartCode } from '@edit/document/codes/PartCode';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { MetalChangeCommand, type MetalChoice } from './MetalChangeCommand';

/** Changes all hardware that may be of this kind. */
export class ChangeAllMetalsCommand extends DWCommand {
  constructor(readonly profile: MetalChoice['profile']) {
    super();
  }

  override processExecute(): void {
    const { profile } = this;
    const metals = this.plan!.partsOf<'metal_fan' | 'metal_frame'>(PartCode.METAL_FAN, PartCode.METAL_FRAME);
    const offered = metals.filter(({ temMetal }) => temMetal?.optionIDs.includes(profile.id));
    new MetalChangeCommand(offered.map((part) => ({ part, profile }))).execute();
  }
}
