import { ProfileType } from '@edit/codes/ProfileType';
import { AbstractError } from '@edit/framework/errors/errors';
import { num, record, text } from '@edit/framework/records/record';
import { TrackData } from '../drawings/TrackData';
import { ResourceData } from './ResourceData';

/** Base of the catalog's materials: bars, fills and hardware. */
export class ProfileData extends record(ResourceData, {
  number: text('codenum'),
  /** A ProfileType. */
  type: num('toptype'),
  materialType: num('materieltype'),
  materialTypeName: text('materieltypeName'),
}) {
  declare private placement?: TrackData;

  constructor(raw?: object | string | null) {
    super(raw, 'profile');
  }

  get typeName(): string {
    return ProfileType.TYPE_NAMES[this.type] ?? ProfileType.OTHER_NAME;
  }

  get color(): number {
    return ProfileType.TYPE_COLORS[this.type] ?? ProfileType.OTHER_COLOR;
  }

  /** Address or id of the outline, texture or 3D model. */
  get source(): string {
    throw new AbstractError('source');
  }

  /** Where the profile stands while an edge material is edited. */
  get trackData(): TrackData {
    return (this.placement ??= new TrackData());
  }

  /** Its entry in the calculated model. */
  toPreview(): object | null {
    return { id: this.id, type: this.type, source: this.source };
  }

  override toString(): string {
    return `[ID：${this.id},名称：${this.label},编号：${this.number}]`;
  }
}
