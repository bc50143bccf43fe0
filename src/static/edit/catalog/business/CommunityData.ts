import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** A residential community. */
export class CommunityData extends record(BaseData, {
  communityID: text('community_id'),
  label: text('name'),
  street: text('street'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'community');
  }
}
