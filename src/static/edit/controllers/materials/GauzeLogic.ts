import type { ProfileGauzeData } from '@edit/catalog/resources/ProfileGauzeData';
import type { PartGauzeData } from '@edit/document/parts/PartGauzeData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Security mesh. */
export class GauzeLogic extends DWLogic {
  displayView(show: boolean, data: object | null = null): void {
    this.notBuilt('displayView');
  }

  changeGauze(part: PartGauzeData, profile: ProfileGauzeData): void {
    this.notBuilt('changeGauze');
  }

  changeAllGauzes(profile: ProfileGauzeData): void {
    this.notBuilt('changeAllGauzes');
  }
}
