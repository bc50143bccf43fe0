import type { ProfileGauzeData } from '@edit/catalog/materials/ProfileGauzeData';
import { PartCode } from '@edit/codes/PartCode';
import { hasOption, OfferedChangeCommand } from '../parts/OfferedChangeCommand';

/** Changes all security meshes. */
export class ChangeAllGauzesCommand extends OfferedChangeCommand {
  constructor(readonly profile: ProfileGauzeData) {
    super();
  }

  override processExecute(): void {
    const { logics, plan, profile } = this;
    const offered = this.chooseFrom(
      plan!.partsOf(PartCode.GAUZE),
      ({ temGauze }) => hasOption(temGauze?.optionGauzes, profile),
      ({ bale }) => `单扇-${bale}，不包含防盗网材质：${profile.label}`,
    );
    for (const gauze of offered) gauze.profile = profile;
    if (offered.length) logics.sketch.updateParts(...offered);
  }
}
