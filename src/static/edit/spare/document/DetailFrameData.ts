/*
 * Finds the section of a bar by the id under `materielid`, which is a different key from the
 * `materiellogic_id` that `logicp` reads.
 */
import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { record, text } from '@edit/framework/records/record';
import { DetailData } from './DetailData';

/** A bar in a detail list. */
export class DetailFrameData extends record(DetailData, {
  logicp: text('materiellogic_id'),
}) {
  override get profile(): ProfileSectionData | null {
    return this.getLink('materielid', (id) => ProfileUtil.retrieveSection(id)) as ProfileSectionData | null;
  }
}
