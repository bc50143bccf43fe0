import { ProfileUtil } from '@edit/calculation/profiles/ProfileUtil';
import { followed } from './followed';
import { PartFillData } from './PartFillData';
import { undoable } from './undoable';

/** An insect screen. */
export class PartYarnData extends undoable(
  followed(
    PartFillData,
    'profile',
    (id) => ProfileUtil.retrieveYarn(id),
    (yarn) => yarn.children,
  ),
  'yarnInvalid',
) {
  /** The profile is missing or no longer in the catalog; the view then draws no texture. */
  declare yarnInvalid: boolean;

  protected override __initProp(): void {
    super.__initProp();
    this.yarnInvalid ??= false;
  }
}
