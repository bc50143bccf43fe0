import type { ProfileMetalData } from '@edit/catalog/resources/ProfileMetalData';
import type { PartFanData } from '@edit/document/parts/PartFanData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Hardware. */
export class MetalLogic extends DWLogic {
  displayView(show: boolean, data: object | null = null): void {
    this.notBuilt('displayView');
  }

  changeMetal(list: readonly { part: PartFanData; profile: ProfileMetalData }[]): void {
    this.notBuilt('changeMetal');
  }

  changeAllMetals(profile: ProfileMetalData): void {
    this.notBuilt('changeAllMetals');
  }
}
