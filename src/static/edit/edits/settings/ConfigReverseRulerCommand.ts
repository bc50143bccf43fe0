import { SettingChangeCommand } from '@edit/framework/session/SettingChangeCommand';

/** Whether a typed size moves the left or upper side instead of the right or lower one. */
export class ConfigReverseRulerCommand extends SettingChangeCommand {
  constructor(private readonly reverse: boolean) {
    super();
  }

  override processExecute(): void {
    this.config.reverseRuler = this.reverse;
    this.logics.ruler.updateRulers();
    this.keep({ rulerReverse: this.reverse });
  }
}
