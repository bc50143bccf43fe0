import type { ProfileYarnData } from '@edit/catalog/resources/ProfileYarnData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { PartYarnData } from '@edit/document/parts/PartYarnData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Insect screens. */
export class YarnLogic extends DWLogic {
  displayView(show: boolean, data: object | null = null): void {
    this.notBuilt('displayView');
  }

  changeYarn(part: PartYarnData, profile: ProfileYarnData): void {
    this.notBuilt('changeYarn');
  }

  changeAllYarns(profile: ProfileYarnData): void {
    this.notBuilt('changeAllYarns');
  }

  changeFillRailYarns(leaf: PartLeafData, profile: ProfileYarnData, railIndex: number): void {
    this.notBuilt('changeFillRailYarns');
  }
}
