import { WallType } from '@edit/codes/WallType';
import type { WallData } from '@edit/document/walls/WallData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { checkNumbers, checkSizes } from '../parts/checkNumbers';

type Side = 'left' | 'top' | 'right' | 'bottom';

/** Moves sides of a wall. */
export class WallChangeCommand extends DWCommand {
  /** @param offsets how far each of the sides goes, in mm */
  constructor(
    private readonly part: WallData,
    private readonly sides: readonly Side[],
    private readonly offsets: readonly number[],
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, offsets, part: wall, plan, sides } = this;
    checkNumbers(...offsets);
    sides.forEach((side, i) => (wall[side] += offsets[i]!));
    checkSizes(wall.width, wall.height);
    // The wall under the frames is as wide as the sill.
    if (wall.type === WallType.FRAME) plan!.sillWidth = wall.width;
    // From now on it no longer follows the size of its frame.
    if (wall.type === WallType.RIGUP) wall.autoSuit = false;
    logics.sketch.updateWalls();
  }
}
