/*
 * Fetches the map of glass technics kinds and writes it to the shared config as a list, behind two
 * fixed entries.
 */
import { parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';

/** The kinds of glass technics, as the glass panel filters by them. */
export class TechnicsTypeLoadDataCommand extends LoadDataCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processLoad(`${this.config.erpHost}api/basic_glassType/basic_list`, {}, { shared: true });
  }

  override processResult(reply: Reply): void {
    const { technics } = this.config;
    const labels = parseMap(this.payloadOf(reply));
    // Without a readable map the earlier list and typeListLoaded stay as they are. A map with the
    // one key 5 gives the ids -1, 0 and 5.
    if (labels) {
      technics.typeList = [
        { id: '-1', label: '全部' },
        { id: '0', label: '无分类' },
        ...Object.entries(labels).map(([id, label]) => ({ id, label: String(label) })),
      ];
      technics.typeListLoaded = true;
    }
    this.commandEnd();
  }
}
