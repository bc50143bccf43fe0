import type { Command } from '@edit/framework/commands/Command';
import type { PriceData } from '@edit/document/plan/PriceData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { runLoads } from '@edit/server/runLoads';

/** Base of the controllers behind the choosers of materials. */
export abstract class ChoiceLogic extends DWLogic {
  /**
   * Carries a choice out. It resets the lists and prices of the plan, so the user is asked first if they have changed
   * them by hand.
   * @param keep shows the former choice again, after a no
   */
  protected choose(command: DWCommand, keep: () => void = () => {}): void {
    const { plan } = this;
    if (!plan?.budgetPriceModified) return this.apply(command);
    const text = '您修改了算料或报价数据，此操作会触发报价单与算料单重置，是否继续执行？';
    const buttons = [
      { label: '是', callback: this.forPlan(() => this.apply(new ResetCommand(command, plan.price))) },
      { label: '否', callback: keep },
    ];
    CVAlert.show('提示', text, null, ...buttons);
  }

  /** Carries the choice out and ends the selection, whose blue would hide the new look. */
  private apply(command: DWCommand): void {
    this.execute(command);
    this.logics.select.disselect();
  }

  /** As `choose`, after loading the pictures that it is drawn with. One that can't be loaded is left out. */
  protected chooseLoaded(loads: readonly Command[], command: () => DWCommand): void {
    if (!loads.length) return this.choose(command());
    void runLoads(loads).then(this.forPlan(() => this.choose(command())));
  }
}

/** A choice for which the user has given up their changes to the price. An undo brings those back, too. */
class ResetCommand extends DWCommand {
  constructor(
    private readonly choice: DWCommand,
    private readonly sheet: PriceData | null,
  ) {
    super();
  }

  override get available(): boolean {
    return this.choice.available;
  }

  override processExecute(): void {
    if (this.sheet) this.sheet.modified = false; // the check needn't ask once more
    this.choice.execute();
  }
}
