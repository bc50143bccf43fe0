import type { FillRail } from '@edit/document/rails/FillRail';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { MathUtil } from '@edit/geometry/MathUtil';
import { RailAdjustHeightCommand } from './RailAdjustHeightCommand';
import { RailHeightUtil } from './RailHeightUtil';

/** Sets the height of one of the stacked fills of a sash; the one above it gives way, for the top one that below. */
export class RailFillChangeHeightCommand extends DWCommand {
  /** @param height in mm */
  constructor(
    readonly fill: FillRail,
    readonly height: number,
  ) {
    super();
  }

  override get available(): boolean {
    return (this.fill.fan?.fillRails?.length ?? 0) > 1 && this.fill.fan!.leaf !== null;
  }

  override processExecute(): void {
    const { fill, height, logics } = this;
    const fan = fill.fan!;
    const rails = fan.fillRails!;
    const neighbour = rails[fill.index] ?? rails[fill.index - 2]!;
    const both = (fill.percentHeight + neighbour.percentHeight) * RailHeightUtil.heightOf(fan);
    const own = MathUtil.clamp(height, 0, both);
    RailHeightUtil.set(fill, fan, own);
    RailHeightUtil.set(neighbour, fan, both - own);
    new RailAdjustHeightCommand(fan, RailHeightUtil.retrieveFans(fan.leaf!, fan.type)).execute();
    logics.sketch.updateParts(fan.leaf!);
  }
}
