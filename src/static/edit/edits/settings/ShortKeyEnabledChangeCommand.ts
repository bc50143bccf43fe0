import { SettingChangeCommand } from '@edit/framework/session/SettingChangeCommand';

/** Turns the keyboard's short cuts on or off. */
export class ShortKeyEnabledChangeCommand extends SettingChangeCommand {
  constructor(private readonly value: boolean) {
    super();
  }

  override processExecute(): void {
    this.config.shortKeyEnabled = this.value;
    this.keep({ shortKeyEnabled: this.value });
  }
}
