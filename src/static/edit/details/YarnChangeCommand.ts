import type { ProfileYarnData } from '@edit/catalog/resources/ProfileYarnData';
import type { PartYarnData } from '@edit/document/parts/PartYarnData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Changes an insect screen. */
export class YarnChangeCommand extends DWCommand {
  constructor(
    readonly part: PartYarnData,
    readonly profileNew: ProfileYarnData,
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, part, profileNew } = this;
    part.profile = profileNew;
    part.label = profileNew.label;
    part.yarnInvalid = false;
    logics.sketch.updateParts(part);
    logics.rail.updateProperty();
    logics.project.invalidateDesign();
  }
}
