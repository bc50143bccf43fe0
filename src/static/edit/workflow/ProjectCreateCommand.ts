import type { ModelingData } from '@edit/catalog/products/ModelingData';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { QueueClearCommand } from '@edit/framework/commands/QueueClearCommand';
import type { JsonMap } from '@edit/framework/records/VO';
import { designOfModel } from './library/designOfModel';

/** Opens a new plan, empty or with the design of a library model. */
export class ProjectCreateCommand extends DWCommand {
  data: ProjectData | null = null;

  constructor(
    readonly raw: JsonMap,
    readonly modeling: ModelingData | null = null,
  ) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { config, logics, modeling, presenter } = this;
    const plan = (this.data = config.project.data = new ProjectData(this.raw));
    plan.version = config.version.version;
    if (config.menu.quick) config.menu.quick.enabled = false;
    if (modeling?.json) plan.parse(designOfModel(modeling.json), false);
    if (plan.mainFrame || plan.mainCorner) ProjectUtil.calculateSize(plan); // its file may have the size of a single frame
    plan.needSave = Boolean(modeling?.json);

    logics.notice.clear();
    logics.sketch.parseData();
    logics.d3Preview.clearBackground();
    presenter.execute(new QueueClearCommand());
  }
}
