import { assign } from '@edit/framework/records/assign';
import { num, record } from '@edit/framework/records/record';
import { VO } from '@edit/framework/records/VO';
import { PLACEMENT } from './TrackData';

/** Where a member stands in a combined section or on a track. */
export class TrackDataCVERP extends record(VO, {
  ...PLACEMENT,
  reverse: num('reverse', 0),
  toptype: num('toptype'),
  stype: num('stype'),
}) {
  declare sectionID: string;
  declare sectionName: string;

  constructor(raw?: object | string | null) {
    super(raw, 'track');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.sectionID ??= '';
    this.sectionName ??= '';
  }

  /** @param values x, y and the two scales */
  initData([x, y, scaleX, scaleY]: readonly number[]): void {
    assign(this, { x, y, scaleX, scaleY });
  }

  get available(): boolean {
    return !Number.isNaN(this.x) && !Number.isNaN(this.y);
  }
}
