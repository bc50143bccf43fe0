import { SettingChangeCommand } from '@edit/framework/session/SettingChangeCommand';

/** How many steps can be undone, from the next visit on: the running history keeps its length. */
export class ChangeMaxHistoryLengthCommand extends SettingChangeCommand {
  constructor(private readonly value: number) {
    super();
  }

  override processExecute(): void {
    this.config.maxHistoryLength = this.value;
    this.keep({ maxHistoryLength: this.value });
  }
}
