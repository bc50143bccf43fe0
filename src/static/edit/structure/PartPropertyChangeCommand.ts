import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Sets one property of a part, of the plan or of an order's line. */
export class PartPropertyChangeCommand extends DWCommand {
  /** What undo gives back: the value at the time when the command is made. */
  readonly valueOld: unknown;

  /**
   * @param needSave marks the plan as unsaved, also when the change is undone
   * @param needValidate marks the plan's results as stale
   * @param updateAll draws everything anew, not only the part
   */
  constructor(
    readonly part: object,
    readonly property: string,
    readonly valueNew: unknown,
    readonly needSave = false,
    readonly needValidate = false,
    readonly updateAll = false,
  ) {
    super();
    this.valueOld = this.value;
  }

  private get value(): unknown {
    return (this.part as Record<string, unknown>)[this.property];
  }

  private set value(value: unknown) {
    (this.part as Record<string, unknown>)[this.property] = value;
  }

  override processExecute(): void {
    const { project, sketch } = this.logics;
    this.value = this.valueNew;
    if (this.updateAll) project.alignDesign();
    else sketch.updateParts(this.part);
    if (this.needSave) project.invalidateSave(true, true);
    if (this.needValidate) project.invalidateValidate();
  }

  override processUndo(): void {
    super.processUndo();
    if (this.value !== this.valueOld) this.value = this.valueOld;
  }
}
