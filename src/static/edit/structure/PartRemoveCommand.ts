import { isPart } from '@edit/document/parts/kinds';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { PartSectionFrameData } from '@edit/document/parts/PartSectionFrameData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Takes one bar out of a frame, which stays. */
export class PartRemoveCommand extends DWCommand {
  constructor(readonly data: PartSectionFrameData) {
    super();
  }

  override processExecute(): void {
    const { data, logics } = this;
    // The bars beside it end on nothing now.
    for (const lap of [neighbour(data.lapA)?.lapB, neighbour(data.lapB)?.lapA]) if (lap?.part === data) lap.part = null;
    PartUtil.removeData(data);
    logics.select.leave(data);
    logics.project.updateDesign();
  }
}

const neighbour = (lap: PartSectionFrameData['lapA']): PartSectionData | null =>
  lap && isPart(lap.part, PartUtil.SECTIONS) ? lap.part : null;
