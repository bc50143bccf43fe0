import type { WallData } from '@edit/document/walls/WallData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { WallSideUtil } from './WallSideUtil';

export class WallDelCommand extends DWCommand {
  constructor(private readonly wall: WallData) {
    super();
  }

  override processExecute(): void {
    const { logics, plan, wall } = this;
    logics.select.leave(wall);
    plan!.walls.delete(wall.id);
    WallSideUtil.part(wall);
    logics.sketch.updateWalls();
  }
}
