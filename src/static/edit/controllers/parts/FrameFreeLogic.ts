import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';

/** Drawing the outline of a frame, wall or hole by hand. */
export class FrameFreeLogic extends DWLogic {
  /** The outline drawn last, until a frame has taken it. */
  drawShape: Shape2D | null = null;
}
