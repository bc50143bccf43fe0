import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { FrameApplySchemeCommand } from '../frames/FrameApplySchemeCommand';
import { LeafApplySchemeCommand } from '../leaves/LeafApplySchemeCommand';
import { StickApplySchemeCommand } from '../mullions/StickApplySchemeCommand';

/** Gives parts whose design was changed in the catalog the new one. */
export class ProjectUpdateSchemesCommand extends DWCommand {
  constructor(
    private readonly frames: readonly PartFrameData[],
    private readonly sticks: readonly PartStickData[],
    private readonly leafs: readonly PartLeafData[],
  ) {
    super({ revokable: false });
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
