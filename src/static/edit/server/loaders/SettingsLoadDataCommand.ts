/*
 * Fetches the store's settings and writes them into the shared configuration. Without a readable
 * payload the configuration stays as it was, and the command ends normally.
 */
import { parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';

/** What the store has set for the editor. */
export class SettingsLoadDataCommand extends LoadDataCommand {
  constructor() {
    super(false);
  }

  override processExecute(): void {
    this.processLoad(`${this.config.erpHost}api/setting/list`, {}, 'post', 30, true);
  }

  override processResult(reply: Reply): void {
    const datas = parseMap(this.payloadOf(reply));
    if (datas) this.config.setting.parse(datas, false);
    // 2 turns it on and 1 turns it off; when the field is missing or empty, the present value
    // stays.
    if (datas?.autoSplit) this.config.autoSplit = Number(datas.autoSplit) === 2;
    this.commandEnd();
  }
}
