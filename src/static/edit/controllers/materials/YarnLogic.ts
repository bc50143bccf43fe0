/*
 * Puts the choice of a screen, for one part, the whole plan or one piece of a divided leaf, into a
 * command and passes it to `choose`, which may ask the user before it runs.
 */
import type { ProfileYarnData } from '@edit/catalog/materials/ProfileYarnData';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { ChangeAllYarnsCommand } from '@edit/edits/fills/ChangeAllYarnsCommand';
import { YarnChangeCommand } from '@edit/edits/fills/YarnChangeCommand';
import { ChangeFillRailYarnCommand } from '@edit/edits/rails/ChangeFillRailYarnCommand';
import { ChoiceLogic } from './ChoiceLogic';

/** Insect screens. */
export class YarnLogic extends ChoiceLogic {
  /**
   * Shares the panel of the glass controller and leaves the layer out, so that it begins with
   * layer 1.
   */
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
