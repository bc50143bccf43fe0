import { DWCommand } from '@edit/framework/commands/DWCommand';
import { HttpUtils } from '@edit/server/http/HttpUtils';

/** Leaves for the page that the editor was opened from. */
export class HistoryBackCommand extends DWCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    HttpUtils.historyBack();
  }
}
