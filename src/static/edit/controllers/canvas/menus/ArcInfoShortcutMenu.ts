import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { type MenuEntry, ShortcutMenu } from './ShortcutMenu';

/** For the label with the radius and length of an arch. A label that is deleted stays faintly in sight. */
export class ArcInfoShortcutMenu extends ShortcutMenu<EdgeArcData> {
  get title(): string {
    return '弧线';
  }

  protected override list(): MenuEntry[] {
    const { data } = this;
    return [{ name: '删除', run: () => this.logics.shortcut.arcInfoVisible(data, !data.arcInfoData?.visible) }];
  }
}
