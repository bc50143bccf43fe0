import type { PartSectionFrameData } from '@edit/document/frames/PartSectionFrameData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Takes one bar out of a frame, which stays. */
export class PartRemoveCommand extends DWCommand {
  constructor(readonly data: PartSectionFrameData) {
    super();
  }

  override processExecute(): void {
    const { data, logics } = this;
    // The bars beside it and the mullions that stood on it end on nothing now.
    for (const { lapA, lapB } of PartUtil.retrieveLappingSections(data))
      for (const lap of [lapA, lapB]) if (lap?.part === data) lap.part = null;
    PartUtil.removeData(data);
    logics.select.leave(data);
    logics.project.updateDesign();
  }
}
