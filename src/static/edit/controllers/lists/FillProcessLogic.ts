import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Processing drawings of fills. */
export class FillProcessLogic extends DWLogic {
  /** @param record the drawing of one pane */
  displayView(show: boolean, record: object | null = null): void {
    this.notBuilt('displayView');
  }

  /** The drawing of a pane that is no plain rectangle. */
  addProcess(glass: PartGlassData): object | null {
    return this.notBuilt('addProcess', null);
  }
}
