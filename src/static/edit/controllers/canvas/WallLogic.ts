import type { WallData } from '@edit/document/parts/WallData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { ClassUtil } from '@edit/framework/core/ClassUtil';

/** Walls around the opening. */
export class WallLogic extends DWLogic {
  /** Gives the wall a view. The sketch shows the walls of the plan by itself. */
  addWall(wall: WallData): void {
    const View = ClassUtil.getClassByName('WallView') as (new (wall: WallData) => WallData['view']) | undefined;
    if (View) wall.view ??= new View(wall);
  }
}
