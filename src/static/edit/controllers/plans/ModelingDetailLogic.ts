import type { ModelingData } from '@edit/catalog/products/ModelingData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** One model of the window library in detail. */
export class ModelingDetailLogic extends DWLogic {
  // The library shows its models flat so far: entering and leaving the mode changes nothing here.
  preview(): void {}

  exit(): void {}

  displayView(visible: boolean, modeling: ModelingData | null = null): void {
    this.notBuilt('displayView');
  }
}
