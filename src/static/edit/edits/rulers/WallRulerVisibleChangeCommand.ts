import type { WallRulerData } from '@edit/document/rulers/WallRulerData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Hides a dimension line of a wall, or shows it again. A hidden one stays faintly in sight. */
export class WallRulerVisibleChangeCommand extends DWCommand {
  constructor(
    private readonly ruler: WallRulerData,
    private readonly visibleNew: boolean,
  ) {
    super();
  }

  override processExecute(): void {
    this.ruler.visible = this.visibleNew;
    this.logics.sketch.updateWalls();
  }
}
