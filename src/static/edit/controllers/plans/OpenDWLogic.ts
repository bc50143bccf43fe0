import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Opening the editor from another page. */
export class OpenDWLogic extends DWLogic {
  /** Sets the editor up for what another page wants from it. */
  openFromCVN(invocation: object): void {
    this.notBuilt('openFromCVN');
  }
}
