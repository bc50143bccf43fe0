import { DWLogic } from '@edit/framework/commands/DWLogic';
import { SelectSectionCommand } from '../server/SelectSectionCommand';

/** Searches the profiles that a selector lists. No panel has one yet. */
export class SelectorLogic extends DWLogic {
  /** Kind of profiles. */
  mtype = 0;
  /** Whether they come from the groups of the series. */
  fromSectionGroup = false;

  show(type: number, fromSectionGroup = true): void {
    Object.assign(this, { mtype: type, fromSectionGroup });
  }

  typeChange(list: number | string): void {
    new SelectSectionCommand(list).execute();
  }

  // There is no panel to hide or to fill.
  hide(): void {}
  setInfo(): void {}
}
