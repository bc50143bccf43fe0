/*
 * Gives a ruler one entry that hides or shows it, and a hint about typing a size where plan and
 * ruler allow that.
 */
import type { RulerData } from '@edit/document/rulers/RulerData';
import { RulerUtil } from '@edit/document/rulers/RulerUtil';
import { WallRulerData } from '@edit/document/rulers/WallRulerData';
import { type MenuEntry, ShortcutMenu } from './ShortcutMenu';

export class RulerShortcutMenu extends ShortcutMenu<RulerData | WallRulerData> {
  get title(): string {
    return '标尺';
  }

  /** Where a size can be typed. */
  override get hint(): string {
    const { data, plan } = this;
    // A wall's ruler passes at once. Another must be editable itself and in all its views; an
    // empty list of views passes too.
    const isOpen = data instanceof WallRulerData || (data.editable && data.views.every(RulerUtil.editable));
    return plan?.editable && isOpen ? '双击修改尺寸' : '';
  }

  protected override list(): MenuEntry[] {
    const { data } = this;
    const { visible } = data;
    return [{ name: visible ? '隐藏' : '显示', run: () => this.logics.shortcut.rulerVisible(data, !visible) }];
  }
}
