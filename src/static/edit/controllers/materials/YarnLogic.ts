import type { ProfileYarnData } from '@edit/catalog/resources/ProfileYarnData';
import { ChangeAllYarnsCommand } from '@edit/details/ChangeAllYarnsCommand';
import { ChangeFillRailYarnCommand } from '@edit/details/ChangeFillRailYarnCommand';
import { YarnChangeCommand } from '@edit/details/YarnChangeCommand';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { PartYarnData } from '@edit/document/parts/PartYarnData';
import { ChoiceLogic } from './ChoiceLogic';

/** Insect screens. */
export class YarnLogic extends ChoiceLogic {
  displayView(show: boolean, data: object | null = null): void {
    this.logics.glass.displayView(show, data);
  }

  changeYarn(part: PartYarnData, profile: ProfileYarnData): void {
    this.choose(new YarnChangeCommand(part, profile));
  }

  changeAllYarns(profile: ProfileYarnData): void {
    this.choose(new ChangeAllYarnsCommand(profile));
  }

  /** @param railIndex of the piece, from 1 */
  changeFillRailYarns(leaf: PartLeafData, profile: ProfileYarnData, railIndex: number): void {
    this.choose(new ChangeFillRailYarnCommand(leaf, profile, railIndex));
  }
}
