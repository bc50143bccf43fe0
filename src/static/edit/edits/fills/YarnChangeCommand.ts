/*
 * Sets one profile on a screen and its child pieces, then hands them all to the sketch and updates
 * the rail property last.
 */
import type { ProfileYarnData } from '@edit/catalog/materials/ProfileYarnData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';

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
    const pieces = [part, ...childrenOf(part, PartCode.YARN)];
    // The label is a copy taken from the profile, so setting the profile alone would leave each
    // piece with its former label.
    for (const each of pieces) assign(each, { profile: profileNew, label: profileNew.label, yarnInvalid: false });
    logics.sketch.updateParts(...pieces);
    logics.rail.updateProperty();
  }
}
