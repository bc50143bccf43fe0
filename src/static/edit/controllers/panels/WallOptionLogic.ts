import { sidesForWall } from '@edit/controllers/parts/freeSides';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { WallAddCommand } from '@edit/edits/walls/WallAddCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { KeyboardManager } from '@edit/framework/core/KeyboardManager';

/** Where a new wall is placed. */
export class WallOptionLogic extends DWLogic {
  displayView(show: boolean): void {
    const { wallOption: panel } = this.views;
    KeyboardManager.enable = !show;
    if (show) {
      const frames = this.plan?.frames ?? [];
      panel?.setProvinceList(frames);
      panel?.setSelectedIndex(frames.length - 1);
      this.setPostionState(frames.at(-1) ?? null);
    }
    this.logics.design.displayView(panel, show);
    if (!show) this.logics.navigator.clearSelected();
  }

  /** Tells the panel which sides of the frame are free. */
  setPostionState(frame: PartFrameData | null): void {
    this.views.wallOption?.setEnables(frame ? sidesForWall(frame) : []);
  }

  /** Adds a wall to a side of the frame: 0 left, 1 above, 2 right, 3 below. */
  add(side: number, frame: PartFrameData | null): void {
    this.displayView(false);
    if (frame) this.execute(new WallAddCommand(side, frame));
  }
}
