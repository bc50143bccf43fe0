/*
 * Finds the profile of a piece of hardware by `metal_id`, the same key that `profileID` reads as
 * text, so renaming the key concerns both places.
 */
import type { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { record, text } from '@edit/framework/records/record';
import { DetailData } from './DetailData';

/** A piece of hardware in a detail list. */
export class DetailMetalData extends record(DetailData, {
  profileID: text('metal_id'),
}) {
  override get profile(): ProfileMetalData | null {
    return this.getLink('metal_id', (id) => ProfileUtil.retrieveMetal(id)) as ProfileMetalData | null;
  }
}
