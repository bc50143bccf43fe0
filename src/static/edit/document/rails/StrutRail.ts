import { BaseData } from '@edit/framework/records/BaseData';
import { num, record } from '@edit/framework/records/record';
import type { PartFanData } from '../leaves/PartFanData';

/** A cross-piece between two of the panes that stand above one another in a sash. */
export class StrutRail extends record(BaseData, {
  /** That of the pane below it. The lowest pane has 1. */
  index: num('index', 0),
  viewHeight: num('viewHeight', 0),
  realHeight: num('realHeight', 0),
}) {
  declare fan: PartFanData | null;

  constructor(raw?: object | string | null) {
    super(raw, 'strutRail');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.fan ??= null;
  }
}
