import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { childrenOf, isPart } from '@edit/codes/kinds';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';

/** Gives a bar, with all its pieces, a profile chosen by hand, which the validation then leaves alone. */
export class ProfileChangeCommand extends DWCommand {
  constructor(
    readonly part: PartSectionData,
    readonly profileNew: ProfileSectionData,
  ) {
    super();
  }

  override processExecute(): void {
    const { part, profileNew } = this;
    const whole = part.isself && isPart(part.parent, PartUtil.SECTIONS) ? part.parent : part;
    const pieces = childrenOf(whole, PartUtil.SECTIONS).filter(({ isself }) => isself);
    for (const bar of [whole, ...pieces]) assign(bar, { profile: profileNew, profileDiy: true });
  }
}
