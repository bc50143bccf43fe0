import type { EdgeData } from '@edit/document/graph/EdgeData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { Press } from '@edit/views/base/Drag';

/** The handles by which frames, corner posts and walls are resized and moved. */
export class FrameDragerLogic extends DWLogic {
  partSelect(part: object): void {
    const sketch = this.views.sketch;
    if (!sketch) return;
    sketch.frameDrager.target = part;
    sketch.sideDrager.data = part;
    this.updatePos();
    sketch.groupContainer.addChild(sketch.frameDrager);
    sketch.groupContainer.addChild(sketch.sideDrager);
  }

  /** Puts the handles around what they hold, after it was moved. */
  updatePos(): void {
    const sketch = this.views.sketch;
    if (!(sketch?.frameDrager.target as { view?: object | null } | null)?.view) return;
    sketch!.groupContainer.x = sketch!.groupContainer.y = 0;
    sketch!.frameDrager.refresh();
  }

  /** Lets the part that the handles hold follow the pointer. */
  topLeftDownHandler(press: Press): void {
    this.notBuilt('topLeftDownHandler');
  }

  /** Moves the main frame with all that is joined to it, in mm. */
  moveFrameHandler(dx: number, dy: number): void {
    this.notBuilt('moveFrameHandler');
  }

  /** @param stickEdge the mullion that laps on the edge */
  dragSide(edge: EdgeData, stickEdge: EdgeData | null, dx: number, dy: number): void {
    this.notBuilt('dragSide');
  }
}
