import { assign } from '@edit/framework/records/assign';
import { list, num, record, text } from '@edit/framework/records/record';
import { type JsonMap, VO } from '@edit/framework/records/VO';
import type { ProfileData } from '../materials/ProfileData';

/** How the catalog stores where a profile stands among others. */
export const PLACEMENT = {
  /** In mm. */
  x: num('x', 0),
  y: num('y', 0),
  /** -1 mirrors. */
  scaleX: num('xs', 1),
  scaleY: num('ys', 1),
  /** In degrees. */
  rotation: num('ro', 0),
  /** The face whose colour the profile takes: "A" indoors, "B" outdoors. */
  color: text('color', 'A'),
  /** 1 for the main profile of the edge. */
  isMain: num('isMain', 0),
  /** Tells apart two entries of one profile. */
  partNo: text('partNo'),
  /** The members of a combined profile, in this form too. */
  children: list<JsonMap>('children'),
};

/** Where a profile stands in the cross-section of an edge. */
export class TrackData extends record(VO, { ...PLACEMENT, isBase: num('isBase', 0) }) {
  declare profile: ProfileData | null;
  declare sectionID: string;
  declare sectionName: string;

  constructor(raw?: object | string | null) {
    super(raw, 'track');
  }

  protected override __initProp(): void {
    super.__initProp();
    if (this.profile) return;
    this.profile = null;
    this.sectionID = this.sectionName = '';
  }

  /** @param values x, y and the two scales */
  initData([x, y, scaleX, scaleY]: readonly [number, number, number, number]): void {
    assign(this, { x, y, scaleX, scaleY });
  }
}
