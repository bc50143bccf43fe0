import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { type AddStick, StickUtil } from '@edit/document/mullions/StickUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import type { Line2D } from '@edit/geometry/plane/Line2D';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point } from '@edit/geometry/plane/Point';
import type { StickAddCommand } from './StickAddCommand';

/** One stroke adds at most so many mullions. */
const MOST = 10;

/** Adds a mullion to every opening that a drawn line crosses. */
export class StickAddAllCommand extends DWCommand {
  /**
   * @param cmd adds the first one
   * @param drawPoints where the line was drawn, in rising order
   * @param exclude middles of the crossings used so far: that of the first mullion
   */
  constructor(
    readonly cmd: StickAddCommand,
    readonly line: Line2D,
    readonly drawPoints: readonly [PointLike, PointLike],
    readonly exclude: readonly PointLike[],
    readonly scheme: SchemeStickData,
  ) {
    super();
  }

  override processExecute(): void {
    this.cmd.execute();
    const used = [...this.exclude];
    for (let added = 1; added < MOST; added++) {
      const next = StickUtil.getAddStickCommand(
        this.line,
        this.drawPoints,
        used,
        this.scheme,
      ) as AddStick<StickAddCommand> | null;
      if (!next) break;
      next.cmd.execute();
      used.push(Point.interpolate(next.sp, next.ep, 0.5));
    }
  }
}
