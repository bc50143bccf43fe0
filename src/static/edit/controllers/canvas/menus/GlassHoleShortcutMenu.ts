/*
 * Offers to delete the holes of a glass through a single command, or to close the menu.
 */
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { GlassHoleDelCommand } from '@edit/edits/fills/GlassHoleDelCommand';
import { type MenuEntry, ShortcutMenu } from './ShortcutMenu';

/** For the holes of a glass, all at once. */
export class GlassHoleShortcutMenu extends ShortcutMenu<PartGlassData> {
  get title(): string {
    return '玻璃孔';
  }

  protected override list(): MenuEntry[] {
    // Undefined for a glass without holes: the entry still shows, but a press does nothing.
    const [hole] = this.data.holeInfo;
    const remove = (): void => {
      if (hole) this.execute(new GlassHoleDelCommand(hole, true));
    };
    return [{ name: '删除', run: remove }, this.cancel];
  }
}
