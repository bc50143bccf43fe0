import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';

/** Takes the rails out of a sash. Part of a larger change, which has the design drawn anew. */
export class FanDelRailCommand extends DWCommand {
  constructor(readonly fan: PartFanData) {
    super();
  }

  override processExecute(): void {
    const { fan, logics } = this;
    PartTextUtil.remove(...PartTextUtil.getFillRails(fan.fillRails ?? []));
    logics.text.update();
    assign(fan, { rail: null, strutRails: null, fillRails: null });
    fan.fillRuler.offset = 0;
    fan.fillRuler.visible = true;
  }
}
