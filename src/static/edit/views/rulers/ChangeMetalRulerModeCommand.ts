/*
 * Puts the chosen mode into the running configuration, redraws the hardware rulers, and then tries
 * to keep the choice in the browser's local settings.
 */
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Logger } from '@edit/framework/messages/Logger';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { LocalSettingsStore } from '@edit/framework/session/LocalSettingsStore';

/** Chooses which heights of hardware are shown: 0 above the sill, 1 above the ground, 2 both. */
export class ChangeMetalRulerModeCommand extends DWCommand {
  constructor(private readonly mode: number) {
    super(true, false);
  }

  override processExecute(): void {
    this.config.metalRulerMode = this.mode;
    this.logics.ruler.updateMetalRuler();
    // Storage may be refused or full. The rulers have changed by then, so the user is only told
    // that the choice won't be kept.
    try {
      const settings = LocalSettingsStore.getLocal(DesignConsts.TITLE);
      settings.data.metalRulerMode = this.mode;
      LocalSettingsStore.flush(DesignConsts.TITLE, settings);
    } catch (error) {
      Logger.log(error);
      CVPrompt.show('系统设置不允许使用共享对象缓存，当前设置不会被保存！');
    }
  }
}
