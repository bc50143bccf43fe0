import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The user's preferences. */
export class SettingLogic extends DWLogic {
  displayView(visible: boolean): void {
    this.logics.design.displayView(this.views.setting, visible);
  }

  /** @param key such as "sizeRuler" */
  changeFontSize(key: string, size: number): void {
    this.notBuilt('changeFontSize');
  }

  /** @param mode what heights of handles are measured from */
  changeMetalRulerMode(mode: number): void {
    this.notBuilt('changeMetalRulerMode');
  }

  /** Turns the keyboard's short cuts on or off. */
  shortkeydown(enabled: boolean): void {
    this.notBuilt('shortkeydown');
  }

  changeSuccessiveRuler(on: boolean): void {
    this.notBuilt('changeSuccessiveRuler');
  }

  changeSavingPublishTip(on: boolean): void {
    this.notBuilt('changeSavingPublishTip');
  }

  changeReverseRuler(on: boolean): void {
    this.notBuilt('changeReverseRuler');
  }

  changePartitionRuler(on: boolean): void {
    this.notBuilt('changePartitionRuler');
  }

  changeMaxHistoryLength(length: number): void {
    this.notBuilt('changeMaxHistoryLength');
  }
}
