import { ChangeMaxHistoryLengthCommand } from '@edit/edits/settings/ChangeMaxHistoryLengthCommand';
import { ChangeMetalRulerModeCommand } from '@edit/edits/settings/ChangeMetalRulerModeCommand';
import { ChangeSavingPublishTip } from '@edit/edits/settings/ChangeSavingPublishTip';
import { ChangeShortCutFontCommand } from '@edit/edits/settings/ChangeShortCutFontCommand';
import { ConfigEquipartitionRulerCommand } from '@edit/edits/settings/ConfigEquipartitionRulerCommand';
import { ConfigReverseRulerCommand } from '@edit/edits/settings/ConfigReverseRulerCommand';
import { ConfigSuccessiveRulerChangeCommand } from '@edit/edits/settings/ConfigSuccessiveRulerChangeCommand';
import { ShortKeyEnabledChangeCommand } from '@edit/edits/settings/ShortKeyEnabledChangeCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { FontSizes } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';

const LONGEST_HISTORY = 100;

/** The user's preferences. */
export class SettingLogic extends DWLogic {
  displayView(visible: boolean): void {
    this.logics.design.displayView(this.views.setting, visible);
  }

  /** @param size of the texts on screenshots; what is no number is ignored */
  changeFontSize(key: keyof FontSizes, size: number): void {
    if (Number.isFinite(size)) this.execute(new ChangeShortCutFontCommand(key, size));
  }

  /** @param mode 0 shows the heights of hardware above the sill, 1 above the floor, 2 both */
  changeMetalRulerMode(mode: number): void {
    this.execute(new ChangeMetalRulerModeCommand(mode), false);
  }

  /** Turns the keyboard's short cuts on or off. */
  shortkeydown(enabled: boolean): void {
    this.execute(new ShortKeyEnabledChangeCommand(enabled), false);
  }

  changeSuccessiveRuler(on: boolean): void {
    this.execute(new ConfigSuccessiveRulerChangeCommand(on), false);
  }

  changeSavingPublishTip(on: boolean): void {
    this.execute(new ChangeSavingPublishTip(on), false);
  }

  changeReverseRuler(on: boolean): void {
    this.execute(new ConfigReverseRulerCommand(on), false);
  }

  changePartitionRuler(on: boolean): void {
    this.execute(new ConfigEquipartitionRulerCommand(on), false);
  }

  /** @param length how many steps can be undone, from 1 to 100; what is no number is ignored */
  changeMaxHistoryLength(length: number): void {
    if (Number.isNaN(length)) return;
    this.execute(new ChangeMaxHistoryLengthCommand(MathUtil.clamp(Math.round(length), 1, LONGEST_HISTORY)));
  }
}
