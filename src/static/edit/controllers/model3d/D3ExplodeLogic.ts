import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The exploded view. */
export class D3ExplodeLogic extends DWLogic {
  /** Moves the parts of the model apart, and back. */
  explodeParts(): void {
    this.notBuilt('explodeParts');
  }

  restoreParts(): void {
    this.notBuilt('restoreParts');
  }
}
