import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { link, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { BudgetItemData } from './BudgetItemData';

/** A line of something that is cut to length. Lengths in mm. */
export class BudgetAccessLenData extends record(BudgetItemData, {
  /** Kind of bar, see `BudgetUtil.getOrder`. */
  order: num('order', 0),
  partName: text('partName'),
  partNumber: text('partNumber'),
  position: text('position'),
  unit: text('unit'),
  /** As calculated, and as it is cut. */
  originSize: num('originSize', 0),
  finalSize: num('finalSize', 0),
  /** Cuts at the start and at the end: "90", or an angle and the way it leans, "45/" or "45\". */
  lapA: text('lapA'),
  lapB: text('lapB'),
  count: num('count', 1),
  profileID: text('profileID'),
  profile: link('profileID', (id): ProfileSectionData | null => ProfileUtil.retrieveSection(id)),
}) {
  get image(): string {
    return this.profile?.image ?? '';
  }

  get number(): string {
    return this.profile?.number ?? (this.getProperty('number') as string);
  }

  get label(): string {
    return this.profile?.label ?? (this.getProperty('label') as string);
  }

  /** Weight of the profile, in kg per metre. */
  get kgpm(): number {
    return this.profile?.kgpm ?? 0;
  }

  /** Of the profile's walls. */
  get thickness(): number {
    return this.profile?.thickness ?? 0;
  }

  get cut(): string {
    return [this.lapA, this.lapB].filter(Boolean).join('-');
  }

  override toJSONObject(): JsonMap {
    const { profile, image, number, label } = this;
    return { ...super.toJSONObject(), ...(profile && { image }), number, label };
  }
}
