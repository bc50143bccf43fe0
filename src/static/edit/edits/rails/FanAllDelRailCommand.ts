import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { FanDelRailCommand } from './FanDelRailCommand';
import { RailHeightUtil } from './RailHeightUtil';

/** Takes the rails out of the sashes of a leaf. */
export class FanAllDelRailCommand extends DWCommand {
  /** @param fanType only of sashes like this FanType; -1 for all */
  constructor(
    readonly leaf: PartLeafData,
    readonly fanType = -1,
  ) {
    super();
  }

  override processExecute(): void {
    const { fanType, leaf, logics } = this;
    const fans = fanType < 0 ? PartUtil.retrieveFansByLeaf(leaf) : RailHeightUtil.retrieveFans(leaf, fanType);
    const divided = fans.filter((fan) => fan.fillRails?.length);
    for (const fan of divided) new FanDelRailCommand(fan).execute();
    // Glass in one piece is named as a whole again.
    const glasses = PartTextUtil.getFanGlasses(leaf).filter((glass) => divided.some((fan) => fan === glass.fan));
    const named = glasses.filter((glass) => GlassUtil.isNamedBySeries(glass) && !PartTextUtil.getGlasses(glass));
    PartTextUtil.add(...named.map((glass) => PartTextUtil.createGlass(glass)));
    logics.text.update();
    logics.sketch.updateParts(leaf);
    if (divided.length) logics.rail.updateProperty();
  }
}
