import { PartCode } from '@edit/codes/PartCode';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { MetalChangeCommand, type MetalChoice } from './MetalChangeCommand';

/** Changes all hardware that may be of these kinds; where several may be, the first counts. */
export class ChangeAllMetalsCommand extends DWCommand {
  readonly profiles: readonly MetalChoice['profile'][];

  constructor(...profiles: MetalChoice['profile'][]) {
    super();
    this.profiles = profiles;
  }

  override processExecute(): void {
    const metals = this.plan!.partsOf<'metal_fan' | 'metal_frame'>(PartCode.METAL_FAN, PartCode.METAL_FRAME);
    const choices = metals.flatMap((part): MetalChoice[] => {
      const profile = this.profiles.find(({ id }) => part.temMetal?.optionIDs.includes(id));
      return profile ? [{ part, profile }] : [];
    });
    new MetalChangeCommand(choices).execute();
  }
}
