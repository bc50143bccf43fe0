import type { RulerData } from '@edit/document/rulers/RulerData';
import type { WallRulerData } from '@edit/document/rulers/WallRulerData';
import { type MenuEntry, ShortcutMenu } from './ShortcutMenu';

export class RulerShortcutMenu extends ShortcutMenu<RulerData | WallRulerData> {
  get title(): string {
    return '标尺';
  }

  protected override list(): MenuEntry[] {
    const { data } = this;
    const { visible } = data;
    return [{ name: visible ? '隐藏' : '显示', run: () => this.logics.shortcut.rulerVisible(data, !visible) }];
  }
}
