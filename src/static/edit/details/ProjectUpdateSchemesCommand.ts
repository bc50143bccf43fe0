import type { SchemeFrameData } from '@edit/catalog/resources/SchemeFrameData';
import type { SchemeLeafData } from '@edit/catalog/resources/SchemeLeafData';
import type { SchemeStickData } from '@edit/catalog/resources/SchemeStickData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { PartStickData } from '@edit/document/parts/PartStickData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { FrameApplySchemeCommand } from './FrameApplySchemeCommand';
import { LeafApplySchemeCommand } from './LeafApplySchemeCommand';
import { StickApplySchemeCommand } from './StickApplySchemeCommand';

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
    const { frames, leafs, sticks } = this;
    for (const frame of frames) new FrameApplySchemeCommand(frame, frame.scheme as SchemeFrameData, true).execute();
    for (const stick of sticks) new StickApplySchemeCommand(stick, stick.scheme as SchemeStickData).execute();
    for (const leaf of leafs) new LeafApplySchemeCommand(leaf, leaf.scheme as SchemeLeafData, true).execute();
    for (const part of [...frames, ...sticks, ...leafs]) {
      const { editTime } = (part.scheme?.part ?? {}) as { editTime?: number };
      if (editTime !== undefined) part.editTime = editTime;
    }
  }
}
