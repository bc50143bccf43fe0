import type { ModelingData } from '@edit/catalog/products/ModelingData';
import { parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';

/** One model of the window library, with its plan. */
export class ModelingLoadDataCommand extends LoadDataCommand {
  constructor(private readonly model: ModelingData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const url = `${this.config.erpHost}api/window_library/getone`;
    this.processLoad(url, { id: this.model.id }, { shared: true });
  }

  /** Here `jsondata` is the plan itself, and `json_file` the address that lists have under that name. */
  override processResult(reply: Reply): void {
    const payload = parseMap(this.payloadOf(reply));
    if (payload) {
      const { jsondata, json_file, ...raw } = payload;
      this.model.parse({ ...raw, jsondata: json_file });
      this.model.json = parseMap(jsondata);
    }
    this.commandEnd();
  }
}
