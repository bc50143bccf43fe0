import { WallType } from '@edit/codes/WallType';
import type { WallRulerData } from '@edit/document/rulers/WallRulerData';
import { WallData } from '@edit/document/walls/WallData';
import { WallRulerMoveCommand } from '@edit/edits/rulers/WallRulerMoveCommand';
import { WallChangeCommand } from '@edit/edits/walls/WallChangeCommand';
import { WallDelCommand } from '@edit/edits/walls/WallDelCommand';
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
    const chosen = wall ?? this.logics.select.currSelected[0];
    if (chosen instanceof WallData) this.execute(new WallDelCommand(chosen));
  }

  /** @param to place of one of the wall's rulers, in mm from its side; as `from` */
  moveWallRuler(ruler: WallRulerData, from: number, to: number): void {
    this.execute(new WallRulerMoveCommand(ruler, from, to));
  }

  /** A wall that stands above or left of its frame grows away from it. @param direction "v" is the height */
  changeSize(wall: WallData, direction: 'v' | 'h', size: number): void {
    const grows = wall.type === WallType.RIGUP && wall.position === (direction === 'v' ? 1 : 0);
    const by = size - (direction === 'v' ? wall.height : wall.width);
    const [near, far] = direction === 'v' ? (['top', 'bottom'] as const) : (['left', 'right'] as const);
    this.execute(new WallChangeCommand(wall, [grows ? near : far], [grows ? -by : by]));
  }
}
