import { SplitSetting } from '@edit/codes/SplitSetting';
import { parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { START_QUESTIONS } from '../http/START_QUESTIONS';

/** What the store has set for the editor. */
export class SettingsLoadDataCommand extends LoadDataCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processLoad(...START_QUESTIONS.settings(this.config));
  }

  override processResult(reply: Reply): void {
    const datas = parseMap(this.payloadOf(reply));
    if (datas) this.config.setting.parse(datas, false);
    if (datas?.autoSplit) this.config.autoSplit = Number(datas.autoSplit) === SplitSetting.SPLIT;
    this.commandEnd();
  }
}
