import { PartPropertyChangeCommand } from '@edit/edits/parts/PartPropertyChangeCommand';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Changes how many windows like the plan are wanted, in the plan and in the line of its order. */
export class ProjectCountChangeCommand extends DWCommand {
  constructor(readonly count: number) {
    super();
  }

  override get available(): boolean {
    return this.plan !== null;
  }

  override processExecute(): void {
    new PartPropertyChangeCommand(this.config.project.data!, 'count', this.count).execute();
    this.updateLine();
  }

  override processUndo(): void {
    super.processUndo();
    this.updateLine();
  }

  override processRedo(): void {
    super.processRedo();
    this.updateLine();
  }

  /** The plan may have been ordered since, and then has another line. */
  private updateLine(): void {
    this.config.order.rec.goods_num = this.config.project.data!.count;
  }
}
