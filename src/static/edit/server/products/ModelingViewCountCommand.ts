import type { ModelingData } from '@edit/catalog/products/ModelingData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { HttpUtils } from '../http/HttpUtils';
import { isPayload } from '../http/Reply';

/** Counts a look at a model of the window library. Nobody waits for it, or minds when it fails. */
export class ModelingViewCountCommand extends DWCommand {
  constructor(private readonly model: ModelingData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { key, erpHost } = this.config;
    const { model } = this;
    HttpUtils.post(`${erpHost}api/window_library/views`, { key, id: model.id }, ({ result }) => {
      if (isPayload(result)) model.views++;
    });
  }
}
