import type { SchemeRailData } from '@edit/catalog/schemes/SchemeRailData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { FanAddRailCommand } from './FanAddRailCommand';
import { RailAdjustHeightCommand } from './RailAdjustHeightCommand';
import { RailHeightUtil } from './RailHeightUtil';

/** Divides the fills of all sashes of a kind in a leaf with rails, which stand in line. */
export class FanAllAddRailCommand extends DWCommand {
  /** @param type a FanType; 99 for that of the sash */
  constructor(
    readonly fan: PartFanData,
    readonly rail: SchemeRailData,
    readonly type = 99,
  ) {
    super();
  }

  override get available(): boolean {
    return this.fan.leaf !== null;
  }

  override processExecute(): void {
    const { fan, logics, rail, type } = this;
    const alike = RailHeightUtil.retrieveFans(fan.leaf!, type === 99 ? fan.type : type);
    const fans = alike.filter((each) => !each.areaStickFan?.splits.length);
    for (const each of fans) new FanAddRailCommand(each, rail).execute();
    if (fans[0]) new RailAdjustHeightCommand(fans[0], fans).execute();
    logics.sketch.updateParts(fan.leaf!);
    logics.rail.updateProperty();
  }
}
