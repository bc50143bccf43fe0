/*
 * Supplies entries that the menus of different parts share, and leaves it to each subclass to pick
 * and order them in its `list()`. Because the base constructor calls that method, they are getters
 * and methods, which exist by then, and not fields. Names are settled when the menu is made; the
 * deeds run on the press.
 */
import { EdgeCode } from '@edit/codes/EdgeCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { ChangeMainFrameCommand } from '@edit/edits/frames/ChangeMainFrameCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { type MenuEntry, ShortcutMenu } from './ShortcutMenu';

/** What menus of several kinds of parts have in common. */
export abstract class PartMenu<T extends { readonly code: string }> extends ShortcutMenu<T> {
  protected get remove(): MenuEntry {
    return { name: '删除', run: () => this.logics.shortcut.partDelete(this.data) };
  }

  protected paint(part: PartData | null): MenuEntry {
    return { name: '颜色', run: () => this.logics.shortcut.displayColors(part) };
  }

  /** Makes the side that was hit straight or an arc, where it may change. */
  protected get bend(): MenuEntry | null {
    const { edge } = (this.target ?? {}) as Partial<PartSectionData>;
    // Without an edge, or with one whose code is fixed, there is no entry, and callers have to
    // leave out the null.
    if (!edge?.codeChangable) return null;
    const isLine = edge.code === EdgeCode.LINE;
    const code = isLine ? EdgeCode.ARC : EdgeCode.LINE;
    return { name: isLine ? '弧线' : '直线', run: () => this.logics.property.changeEdgeCode(edge, code) };
  }

  /** Bends a frame along its width, or makes it flat again. */
  protected curve(frame: PartFrameData | null): MenuEntry {
    const isCurved = Boolean(frame?.arcInfo);
    return {
      name: isCurved ? '取消立面弧' : '立面弧',
      run: () => {
        if (frame) this.logics.elevationArc.changeElevation(frame, !isCurved);
      },
    };
  }

  protected promote(frame: PartFrameData | null): MenuEntry {
    return {
      name: '主框',
      run: () => {
        const { config, plan } = this;
        if (!frame || !plan) return;
        config.select.selectedHost = frame;
        // The message needs both conditions. While `setMainCount` is 0, choosing the frame that is
        // already the main one still runs the command.
        if (plan.mainFrame === frame && plan.setMainCount > 0) CVPrompt.show('已设置过该框为主框！');
        else this.execute(new ChangeMainFrameCommand(frame));
      },
    };
  }
}
