import type { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import type { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Another item or pack for a piece of hardware. */
export interface MetalChoice {
  readonly part: PartMetalFrameData;
  readonly profile: ProfileMetalData | ProfileMetalPackData;
}

/** Changes hardware. */
export class MetalChangeCommand extends DWCommand {
  constructor(private readonly choices: readonly MetalChoice[]) {
    super();
  }

  override processExecute(): void {
    const { choices, logics } = this;
    for (const { part, profile } of choices) {
      part.profile = profile;
      if (part.type === 2) part.metalPackUpdateTime = (profile as ProfileMetalPackData).updateTime;
      if (isPart(part, PartCode.METAL_FAN)) part.metalInvalid = false;
    }
    if (choices.length) logics.sketch.updateParts(...choices.map(({ part }) => part));
  }
}
