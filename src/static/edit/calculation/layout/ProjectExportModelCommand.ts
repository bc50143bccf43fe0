import { OpenPlan } from '@edit/document/plan/OpenPlan';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { withCoords } from '@edit/document/plan/withCoords';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { ModelExport } from './ModelExport';

/** Makes the model that the 3D preview shows, from the layout of the last calculation. */
export class ProjectExportModelCommand extends DWCommand {
  constructor(readonly project: ProjectData) {
    super(true, false);
  }

  override processExecute(): void {
    const { project } = this;
    project.model = OpenPlan.within(project, () => withCoords(project, 'a3d', () => new ModelExport(project).export()));
    this.logics.project.invalidateModel(false);
  }
}
