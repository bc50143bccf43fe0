import { SettingChangeCommand } from '@edit/framework/session/SettingChangeCommand';

/** Whether openings that mullions keep equal have rulers. */
export class ConfigEquipartitionRulerCommand extends SettingChangeCommand {
  constructor(private readonly value: boolean) {
    super();
  }

  override processExecute(): void {
    this.config.equipartitionRuler = this.value;
    this.logics.ruler.updateRulers();
    this.keep({ equipartitionRuler: this.value });
  }
}
