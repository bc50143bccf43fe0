import { ChangeAllMetalsCommand } from '@edit/details/ChangeAllMetalsCommand';
import { MetalChangeCommand, type MetalChoice } from '@edit/details/MetalChangeCommand';
import { ChoiceLogic } from './ChoiceLogic';

/** Hardware. */
export class MetalLogic extends ChoiceLogic {
  /** Whether a height that is typed counts for all hardware at once. */
  useAll = true;

  displayView(show: boolean, data: object | null = null): void {
    this.notBuilt('displayView');
  }

  changeMetal(list: readonly MetalChoice[]): void {
    this.choose(new MetalChangeCommand(list));
  }

  changeAllMetals(profile: MetalChoice['profile']): void {
    this.choose(new ChangeAllMetalsCommand(profile));
  }
}
