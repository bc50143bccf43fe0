import type { ModelingData } from '@edit/catalog/products/ModelingData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { parseMap } from '@edit/framework/records/VO';
import { loadFile } from '../http/loadFile';

/** The plan of a model of the window library. A model without one stays as it is. */
export class ModelingLoadJsonCommand extends DWCommand {
  constructor(private readonly model: ModelingData) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { model } = this;
    if (!model.json && model.source)
      model.json = parseMap(await loadFile(`${model.source}?time=${Date.now()}`, { cache: true }));
  }
}
