import type { ModelingData } from '@edit/catalog/products/ModelingData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Shows a model of the window library in 3D, as the last step of a queue that loads what it needs. */
export class ModelingDetailCommand extends DWCommand {
  constructor(private readonly modeling: ModelingData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.logics.modelingDetail.displayView(true, this.modeling);
  }
}
