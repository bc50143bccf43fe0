import type { ProfileSectionData } from '@edit/catalog/resources/ProfileSectionData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Gives a bar a profile chosen by hand, which the validation then leaves alone. */
export class ProfileChangeCommand extends DWCommand {
  constructor(
    readonly part: PartSectionData,
    readonly profileNew: ProfileSectionData,
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, part, profileNew } = this;
    part.profile = profileNew;
    part.profileDiy = true;
    logics.project.invalidateDesign();
  }
}
