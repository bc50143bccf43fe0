import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { type MenuEntry, ShortcutMenu } from './ShortcutMenu';

/** For a sash whose middle rails are being changed. */
export class FanRailShortcutMenu extends ShortcutMenu<PartFanData> {
  get title(): string {
    return this.data.label;
  }

  protected override list(): MenuEntry[] {
    return [{ name: '删除扇中梃', run: () => this.logics.shortcut.deleteRail(this.data) }, this.cancel];
  }
}
