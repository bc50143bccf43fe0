import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { PartStickData } from '@edit/document/parts/PartStickData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { PLAN_UPDATES } from './PLAN_UPDATES';

type Designed = PartFrameData | PartStickData | PartLeafData;

/** Gives parts whose design was changed in the catalog the new one. */
export class ProjectUpdateSchemesCommand extends DWCommand {
  constructor(
    private readonly frames: readonly PartFrameData[],
    private readonly sticks: readonly PartStickData[],
    private readonly leafs: readonly PartLeafData[],
  ) {
    super(true, false);
  }

  override processExecute(): void {
    const { applyFrame, applyStick, applyLeaf } = PLAN_UPDATES;
    apply(this.frames, applyFrame);
    apply(this.sticks, applyStick);
    apply(this.leafs, applyLeaf);
  }
}

/** Parts that can't be given the new design stay marked as outdated. */
function apply<T extends Designed>(parts: readonly T[], create?: (part: T) => DWCommand): void {
  if (!create) return;
  for (const part of parts) {
    create(part).execute();
    const { editTime } = (part.scheme?.part ?? {}) as { editTime?: number };
    if (editTime !== undefined) part.editTime = editTime;
  }
}
