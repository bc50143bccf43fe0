import type { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { link, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { BudgetItemData } from './BudgetItemData';

/** A line of something that is counted: hardware, or one item of a pack. */
export class BudgetAccessNumData extends record(BudgetItemData, {
  position: text('position'),
  /** A MetalOrient. */
  orient: num('orient', -1),
  unit: text('unit'),
  /** As calculated, and as it is delivered. */
  originNum: num('originNum', 0),
  finalNum: num('finalNum', 0),
  profileID: text('profileID'),
  profile: link('profileID', (id): ProfileMetalData | null => ProfileUtil.retrieveMetal(id)),
}) {
  /** The loaded picture. */
  get image(): unknown {
    return this.profile?.bitmapData ?? null;
  }

  get number(): string {
    return this.profile?.number ?? '';
  }

  get label(): string {
    return this.profile?.label ?? '';
  }

  override toJSONObject(): JsonMap {
    const { profile, number, label } = this;
    return { ...super.toJSONObject(), ...(profile && { image: profile.image }), number, label };
  }
}
