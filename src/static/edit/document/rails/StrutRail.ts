import { BaseData } from '@edit/framework/records/BaseData';
import { num, record } from '@edit/framework/records/record';
import type { PartFanData } from '../leaves/PartFanData';

/** A horizontal strut of a sash whose opening is divided into stacked fills. */
export class StrutRail extends record(BaseData, {
  /** From the bottom, counted from 1: strut i lies on the top edge of fill i. */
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
