/*
 * Puts the choice of a mesh, for one part or for the whole plan, into a command and passes it to
 * `choose`, which may ask the user before it runs. The panel is the one that the glass controller
 * shows.
 */
import type { ProfileGauzeData } from '@edit/catalog/materials/ProfileGauzeData';
import type { PartGauzeData } from '@edit/document/fills/PartGauzeData';
import { ChangeAllGauzesCommand } from '@edit/edits/fills/ChangeAllGauzesCommand';
import { GauzeChangeCommand } from '@edit/edits/fills/GauzeChangeCommand';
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
