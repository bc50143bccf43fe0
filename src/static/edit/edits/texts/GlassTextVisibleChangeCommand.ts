import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Hides the names of all glass, or shows them again. */
export class GlassTextVisibleChangeCommand extends DWCommand {
  constructor(private readonly visibleNew: boolean) {
    super();
  }

  override processExecute(): void {
    const { glassTexts, fillRailTexts } = this.plan!;
    for (const label of [...glassTexts.toArray(), ...fillRailTexts.toArray()]) label.visible = this.visibleNew;
    this.logics.text.update();
  }
}
