import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { TechnicsListLoadDataCommand } from '@edit/server/materials/TechnicsListLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';

/** The glass technics of a plan that aren't there yet, with their pictures. */
export class TechnicsLoadBitmapInProjectCommand extends DWCommand {
  constructor(private readonly target: ProjectData) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const ids = ProjectUtil.retrieveProjectTechnics(this.target);
    if (ids.length) await runLoads([new TechnicsListLoadDataCommand(ids)]);
  }
}
