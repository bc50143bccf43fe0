import { PartCode } from '@edit/document/codes/PartCode';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { PartStickData } from '@edit/document/parts/PartStickData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { ProjectUpdateSchemesCommand } from '@edit/workflow/ProjectUpdateSchemesCommand';

type Designed = PartFrameData | PartStickData | PartLeafData;

/** Finds frames, mullions and leaves whose design the catalog has changed since. */
export class ProjectCheckSchemesOutdated extends DWCommand {
  outdated = false;
  outdatedFrames: readonly PartFrameData[] = [];
  outdatedSticks: readonly PartStickData[] = [];
  outdatedLeafs: readonly PartLeafData[] = [];

  /** @param change gives them the new design */
  constructor(private readonly change = false) {
    super(true, false);
  }

  override processExecute(): void {
    const plan = this.plan!;
    this.outdatedFrames = plan.frames.filter(isOutdated);
    this.outdatedSticks = plan.partsOf(PartCode.STICK).filter(isOutdated);
    this.outdatedLeafs = plan.partsOf(PartCode.LEAF).filter(isOutdated);
    const { change, outdatedFrames: frames, outdatedLeafs: leafs, outdatedSticks: sticks } = this;
    this.outdated = frames.length + sticks.length + leafs.length > 0;
    if (!this.outdated) return;
    if (change) {
      new ProjectUpdateSchemesCommand(frames, sticks, leafs).execute();
      this.outdated = false;
    } else this.logics.project.invalidateSave();
  }
}

const isOutdated = (part: Designed): boolean =>
  ((part.template as { editTime?: number } | null)?.editTime ?? 0) > part.editTime;
