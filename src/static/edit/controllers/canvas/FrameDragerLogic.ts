import type { EdgeData } from '@edit/document/graph/EdgeData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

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

  /** Starts moving the part that the handles hold. */
  topLeftDownHandler(event: object | null = null): void {
    this.notBuilt('topLeftDownHandler');
  }

  /** Ends the move, which is one step of the history. */
  topLeftUpHandler(event: object | null = null): void {
    this.notBuilt('topLeftUpHandler');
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
