import { SettingChangeCommand } from '@edit/framework/session/SettingChangeCommand';

/** Whether typing a size goes on with the next ruler. */
export class ConfigSuccessiveRulerChangeCommand extends SettingChangeCommand {
  constructor(private readonly value: boolean) {
    super();
  }

  override processExecute(): void {
    this.config.successiveRuler = this.value;
    this.keep({ successiveRuler: this.value });
  }
}
