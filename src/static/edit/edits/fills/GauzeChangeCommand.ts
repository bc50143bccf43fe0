import type { ProfileGauzeData } from '@edit/catalog/materials/ProfileGauzeData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGauzeData } from '@edit/document/fills/PartGauzeData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Changes a security mesh, with all that mullions have divided it into. */
export class GauzeChangeCommand extends DWCommand {
  constructor(
    readonly part: PartGauzeData,
    readonly profileNew: ProfileGauzeData,
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, part, profileNew } = this;
    const pieces = [part, ...childrenOf(part, PartCode.GAUZE)];
    for (const each of pieces) each.profile = profileNew;
    logics.sketch.updateParts(...pieces);
  }
}
