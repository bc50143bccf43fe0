import { MetalRulerData } from '@edit/document/rulers/MetalRulerData';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Hides a ruler, or shows it again. A hidden one stays faintly in sight, except in pictures. */
export class RulerVisibleChangeCommand extends DWCommand {
  constructor(
    private readonly ruler: RulerData,
    private readonly visibleNew: boolean,
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, ruler, visibleNew } = this;
    ruler.visible = visibleNew;
    // From now on the user decides, not the editor's setting.
    if (ruler instanceof MetalRulerData) ruler.visibleChanged = true;
    logics.ruler.showRuler(ruler);
  }
}
