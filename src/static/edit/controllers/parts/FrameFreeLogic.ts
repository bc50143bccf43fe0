import type { SchemeFrameData } from '@edit/catalog/resources/SchemeFrameData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';

/** Drawing the outline of a frame, wall or hole by hand. */
export class FrameFreeLogic extends DWLogic {
  /** The outline drawn last, until a frame has taken it. */
  drawShape: Shape2D | null = null;

  drawFreeStart(scheme: SchemeFrameData): void {
    this.notBuilt('drawFreeStart');
  }

  /** @param shape the closed outline, if there is one */
  drawFreeEnd(shape: Shape2D | null = null): void {
    this.notBuilt('drawFreeEnd');
  }

  /** Starts the outline again. */
  drawCancel(): void {
    this.notBuilt('drawCancel');
  }

  /** Gives the last side another length, in mm, and angle, in degrees. */
  changeDrawLines(length: number, angle: number): void {
    this.notBuilt('changeDrawLines');
  }
}
