import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Sets one property of a part, of the plan or of an order's line. */
export class PartPropertyChangeCommand<T extends object, K extends keyof T> extends DWCommand {
  /** What undo gives back: the value at the time when the command is made. */
  readonly valueOld: T[K];
  private readonly updateAll: boolean;

  /** @param options updateAll draws everything anew, not only the part */
  constructor(
    readonly part: T,
    readonly property: K,
    readonly valueNew: T[K],
    { updateAll = false } = {},
  ) {
    super();
    this.updateAll = updateAll;
    this.valueOld = part[property];
  }

  override processExecute(): void {
    const { project, sketch } = this.logics;
    const { plan, property } = this;
    this.part[property] = this.valueNew;
    if (plan && property === 'holeThickness' && (this.part as object) === plan) CasingUtil.followWall(plan);
    if (this.updateAll) project.updateDesign();
    else sketch.updateParts(this.part);
  }

  override processUndo(): void {
    super.processUndo();
    const { part, property, valueOld } = this;
    if (part[property] !== valueOld) part[property] = valueOld;
  }
}
