import { SettingChangeCommand } from '@edit/framework/session/SettingChangeCommand';

/** Chooses which heights of hardware are shown: 0 above the sill, 1 above the ground, 2 both. */
export class ChangeMetalRulerModeCommand extends SettingChangeCommand {
  constructor(private readonly mode: number) {
    super();
  }

  override processExecute(): void {
    this.config.metalRulerMode = this.mode;
    this.logics.ruler.updateMetalRuler();
    this.keep({ metalRulerMode: this.mode });
  }
}
