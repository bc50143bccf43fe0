import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Where a new wall is placed. */
export class WallOptionLogic extends DWLogic {
  displayView(show: boolean): void {
    this.notBuilt('displayView');
  }

  /** Tells the panel which sides of the frame are free. */
  setPostionState(frame: PartFrameData): void {
    this.notBuilt('setPostionState');
  }
}
