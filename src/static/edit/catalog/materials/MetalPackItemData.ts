import { BaseData } from '@edit/framework/records/BaseData';
import { num, record } from '@edit/framework/records/record';
import type { ProfileMetalData } from './ProfileMetalData';
import { ProfileUtil } from './ProfileUtil';

/** A hardware item of a pack, and how many of it one pack holds. */
export class MetalPackItemData extends record(BaseData, { num: num('num', 0) }) {
  get metal(): ProfileMetalData | null {
    return ProfileUtil.retrieveMetal(this.id);
  }
}
