import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The choice of a product for a part. */
export class ProductLogic extends DWLogic {
  /** @param state what the product is for, as `displayBPPanel` of the library has it */
  displaySelector(visible: boolean, state?: string): void {
    this.logics.modeling.displayBPPanel(visible, state);
  }
}
