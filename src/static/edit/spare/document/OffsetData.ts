/*
 * Reads two offsets and a profile id from a record with the root name `location`; the offsets name
 * 0 as their default, the id names none.
 */
import { BaseData } from '@edit/framework/records/BaseData';

/** How far a profile is moved. */
export class OffsetData extends BaseData {
  constructor(raw?: object | string | null) {
    super(raw, 'location');
  }

  get offsetX(): number {
    return this.getProperty('offsetX', 'number', 0) as number;
  }

  get offsetY(): number {
    return this.getProperty('offsetY', 'number', 0) as number;
  }

  get profileID(): string {
    return this.getProperty('profileID') as string;
  }
}
