import type { WallRulerData } from '@edit/document/graph/WallRulerData';
import type { WallData } from '@edit/document/parts/WallData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { createView } from '@edit/framework/registries/createView';

/** Walls around the opening. */
export class WallLogic extends DWLogic {
  /** Gives the wall a view. The sketch shows the walls of the plan by itself. */
  addWall(wall: WallData): void {
    wall.view ??= createView('WallView', wall);
  }

  /** @param wall by default the selected one */
  delWall(wall: WallData | null = null): void {
    this.notBuilt('delWall');
  }

  /** @param to place of one of the wall's rulers, in mm from its side; as `from` */
  moveWallRuler(ruler: WallRulerData, from: number, to: number): void {
    this.notBuilt('moveWallRuler');
  }

  /** Collects what the sides of a wall snap to. */
  resetMoveOffset(
    wall: WallData,
    xSides: readonly ('left' | 'right')[] = ['left', 'right'],
    ySides: readonly ('top' | 'bottom')[] = ['top', 'bottom'],
  ): void {
    this.notBuilt('resetMoveOffset');
  }

  /** The offset nearest to a value, if one is near. */
  getCloseOffset(value: number, offsets: readonly number[]): number | null {
    return this.notBuilt('getCloseOffset', null);
  }
}
