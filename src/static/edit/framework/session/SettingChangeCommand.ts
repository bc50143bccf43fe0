import { DWCommand } from '../commands/DWCommand';
import { CVPrompt } from '../messages/CVPrompt';
import { Logger } from '../messages/Logger';
import { DesignConsts } from './DesignConsts';
import { LocalSettingsStore, type StoredSettings } from './LocalSettingsStore';

/** Base of changes to the user's preferences: they count at once, and are kept for the next visit. */
export abstract class SettingChangeCommand extends DWCommand {
  constructor() {
    super({ revokable: false });
  }

  /** Without room in the browser the preference holds until the editor is left. */
  protected keep(change: StoredSettings['data']): void {
    try {
      const settings = LocalSettingsStore.getLocal(DesignConsts.TITLE);
      Object.assign(settings.data, change);
      LocalSettingsStore.flush(DesignConsts.TITLE, settings);
    } catch (error) {
      Logger.log(error);
      CVPrompt.show('系统设置不允许使用共享对象缓存，当前设置不会被保存！');
    }
  }
}
