/*
 * Maps the number and position of a row and leaves `profile` to the subclasses, which look it up
 * in their own ways; reading it on this class throws.
 */
import type { ProfileData } from '@edit/catalog/materials/ProfileData';
import { AbstractError } from '@edit/framework/errors/errors';
import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** A row of a catalog's detail list. */
export class DetailData extends record(BaseData, {
  number: text('mpart_id'),
  position: text('position_code'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'detail');
  }

  get profile(): ProfileData | null {
    throw new AbstractError('profile');
  }
}
