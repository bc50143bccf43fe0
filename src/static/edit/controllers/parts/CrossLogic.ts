import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Mullions that cross one another. */
export class CrossLogic extends DWLogic {
  /** Lets the user click where the design is cut. @param direction "h" or "v" */
  cross(direction: 'h' | 'v' = 'h'): void {
    this.notBuilt('cross');
  }

  cancel(): void {
    this.notBuilt('cancel');
  }

  displayView(visible: boolean): void {
    this.notBuilt('displayView');
  }
}
