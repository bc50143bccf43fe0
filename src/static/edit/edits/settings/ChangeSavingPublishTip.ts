import { SettingChangeCommand } from '@edit/framework/session/SettingChangeCommand';

/** Whether saving a plan offers to publish its 3D model. */
export class ChangeSavingPublishTip extends SettingChangeCommand {
  constructor(private readonly savingPublishTip: boolean) {
    super();
  }

  override processExecute(): void {
    this.config.savingPublishTip = this.savingPublishTip;
    this.logics.ruler.updateMetalRuler();
    this.keep({ savingPublishTip: this.savingPublishTip });
  }
}
