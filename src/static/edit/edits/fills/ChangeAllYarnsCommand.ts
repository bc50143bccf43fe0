import type { ProfileYarnData } from '@edit/catalog/materials/ProfileYarnData';
import type { TemplateYarnData } from '@edit/catalog/templates/TemplateYarnData';
import { PartCode } from '@edit/codes/PartCode';
import { assign } from '@edit/framework/records/assign';
import { hasOption, OfferedChangeCommand } from '../parts/OfferedChangeCommand';

/** Changes all insect screens. */
export class ChangeAllYarnsCommand extends OfferedChangeCommand {
  constructor(readonly profile: ProfileYarnData) {
    super();
  }

  override processExecute(): void {
    const { logics, plan, profile } = this;
    const { label } = profile;
    const offered = this.chooseFrom(
      plan!.partsOf(PartCode.YARN),
      ({ template }) => hasOption((template as TemplateYarnData | null)?.optionYarns, profile),
      ({ bale }) => `单扇-${bale}，不包含纱网材质：${label}`,
    );
    for (const yarn of offered) assign(yarn, { profile, label, yarnInvalid: false });
    if (offered.length) logics.sketch.updateParts(...offered);
  }
}
