import type { WallData } from '@edit/document/walls/WallData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { checkNumbers } from '../parts/checkNumbers';

/** Moves a wall, in mm. */
export class WallDragCommand extends DWCommand {
  constructor(
    private readonly wall: WallData,
    private readonly offsetX = 0,
    private readonly offsetY = 0,
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, offsetX, offsetY, wall } = this;
    checkNumbers(offsetX, offsetY);
    wall.left += offsetX;
    wall.right += offsetX;
    wall.top += offsetY;
    wall.bottom += offsetY;
    logics.sketch.updateWalls();
  }
}
