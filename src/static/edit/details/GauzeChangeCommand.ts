import type { ProfileGauzeData } from '@edit/catalog/resources/ProfileGauzeData';
import type { PartGauzeData } from '@edit/document/parts/PartGauzeData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Changes a security mesh. */
export class GauzeChangeCommand extends DWCommand {
  constructor(
    readonly part: PartGauzeData,
    readonly profileNew: ProfileGauzeData,
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, part, profileNew } = this;
    part.profile = profileNew;
    logics.sketch.updateParts(part);
    logics.project.invalidateDesign();
  }
}
