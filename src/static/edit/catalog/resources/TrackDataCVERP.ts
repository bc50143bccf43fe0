import { list, num, record, text } from '@edit/framework/records/record';
import { type JsonMap, VO } from '@edit/framework/records/VO';

/** Where a member stands in a combined section or on a track. */
export class TrackDataCVERP extends record(VO, {
  /** In mm. */
  x: num('x', 0),
  y: num('y', 0),
  scaleX: num('xs', 1),
  scaleY: num('ys', 1),
  /** In degrees. */
  rotation: num('ro', 0),
  color: text('color', 'A'),
  isMain: num('isMain', 0),
  partNo: text('partNo'),
  reverse: num('reverse', 0),
  children: list<JsonMap>('children'),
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
    Object.assign(this, { x, y, scaleX, scaleY });
  }

  get available(): boolean {
    return !Number.isNaN(this.x) && !Number.isNaN(this.y);
  }
}
