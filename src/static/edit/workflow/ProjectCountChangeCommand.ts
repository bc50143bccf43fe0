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

  /** Sets the count of the present line, which may be another one by the time of an undo. */
  private updateLine(): void {
    this.config.order.rec.goods_num = this.config.project.data!.count;
  }
}
