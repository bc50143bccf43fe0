import type { FontSizes } from '@edit/framework/session/DWConfig';
import { SettingChangeCommand } from '@edit/framework/session/SettingChangeCommand';

/** Sets the size of one kind of text in pictures of the design. */
export class ChangeShortCutFontCommand extends SettingChangeCommand {
  constructor(
    private readonly fontKey: keyof FontSizes,
    private readonly size: number,
  ) {
    super();
  }

  override get available(): boolean {
    return Number.isFinite(this.size);
  }

  override processExecute(): void {
    const { fonts } = this.config;
    fonts[this.fontKey] = this.size;
    this.keep({ fonts: { ...fonts } });
    this.logics.project.invalidateSave(); // a save draws the plan's pictures with it
  }
}
