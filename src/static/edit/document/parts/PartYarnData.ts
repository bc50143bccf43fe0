import { ProfileUtil } from '@edit/calculation/profiles/ProfileUtil';
import type { ProfileYarnData } from '@edit/catalog/resources/ProfileYarnData';
import { PartFillData } from './PartFillData';
import { undoable } from './undoable';

/** An insect screen. */
export class PartYarnData extends undoable(PartFillData, 'yarnInvalid') {
  /** The profile is missing or no longer in the catalog; the view then draws no texture. */
  declare yarnInvalid: boolean;

  protected override __initProp(): void {
    super.__initProp();
    this.yarnInvalid ??= false;
  }

  override get profileID(): string {
    return this.getProperty('profileID') as string;
  }

  override set profileID(value: string) {
    if (value === this.profileID) return;
    this.setProperty('profileID', value);
    this.pass('profileID', value);
  }

  override get profile(): ProfileYarnData | null {
    return this.getLink('profileID', (id) => ProfileUtil.retrieveYarn(id)) as ProfileYarnData | null;
  }

  override set profile(value: ProfileYarnData | null) {
    if (value === this.profile) return;
    this.setLink('profileID', value);
    this.pass('profile', value);
  }
}
