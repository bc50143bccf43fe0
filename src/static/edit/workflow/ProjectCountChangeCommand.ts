import { DWCommand } from '@edit/framework/commands/DWCommand';
import { PartPropertyChangeCommand } from '../structure/PartPropertyChangeCommand';

/** Changes how many windows like the plan are wanted, in the plan and in the line of its order. */
export class ProjectCountChangeCommand extends DWCommand {
  constructor(readonly count: number) {
    super();
  }

  override get available(): boolean {
    return this.plan !== null;
  }

  override processExecute(): void {
    const { order, project } = this.config;
    new PartPropertyChangeCommand(project.data!, 'count', this.count).execute();
    if (order.rec) new PartPropertyChangeCommand(order.rec, 'goods_num', this.count).execute();
    this.logics.project.invalidateValidate();
    this.logics.project.invalidateSave(true, true);
  }
}
