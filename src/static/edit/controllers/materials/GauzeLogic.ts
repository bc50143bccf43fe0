import type { ProfileGauzeData } from '@edit/catalog/resources/ProfileGauzeData';
import { ChangeAllGauzesCommand } from '@edit/details/ChangeAllGauzesCommand';
import { GauzeChangeCommand } from '@edit/details/GauzeChangeCommand';
import type { PartGauzeData } from '@edit/document/parts/PartGauzeData';
import { ChoiceLogic } from './ChoiceLogic';

/** Security meshes. */
export class GauzeLogic extends ChoiceLogic {
  displayView(show: boolean, data: object | null = null): void {
    this.logics.glass.displayView(show, data);
  }

  changeGauze(part: PartGauzeData, profile: ProfileGauzeData): void {
    this.choose(new GauzeChangeCommand(part, profile));
  }

  changeAllGauzes(profile: ProfileGauzeData): void {
    this.choose(new ChangeAllGauzesCommand(profile));
  }
}
