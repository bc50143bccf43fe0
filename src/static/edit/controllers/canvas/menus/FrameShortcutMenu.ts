/*
 * Builds the context menu of a frame or a corner post. The base constructor calls `list()`, which
 * takes the entries for the kind of part, adds the angle where it can be chosen, and puts
 * alignment first. `data`, the whole part, decides which set of entries is used, while `target`,
 * the piece that was hit, can add some of its own. Entries that don't apply come back as null and
 * are filtered out at the end.
 */
import { CornerAcreageType } from '@edit/codes/CornerAcreageType';
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartSectionFrameData } from '@edit/document/frames/PartSectionFrameData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { PartRemoveCommand } from '@edit/edits/parts/PartRemoveCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { PartMenu } from './PartMenu';
import type { MenuEntry } from './ShortcutMenu';

const ALONG = [
  ['左', 'left'],
  ['右', 'right'],
] as const;
const ACROSS = [
  ['上', 'top'],
  ['下', 'bottom'],
] as const;
/** The angle of such a corner post can be chosen. */
const FREE_ANGLE = 2;

/** For frames and corner posts. */
export class FrameShortcutMenu extends PartMenu<Module> {
  get title(): string {
    return isPart(this.data, PartCode.FRAME) ? '框' : '转角料';
  }

  protected override list(): MenuEntry[] {
    const { data, target } = this;
    const entries = isPart(data, PartCode.FRAME) ? this.forFrame() : this.forPost(data);
    // Pushed after the cancel entry, so the angle stands last in the menu.
    if (isPart(target, PartCode.SECTION_CORNER) && target.corner?.bomCorner?.angleLock === FREE_ANGLE)
      entries.push({ name: '角度', run: () => this.logics.shortcut.openPropCorner(target) });
    return [this.align, ...entries].filter((entry) => entry !== null);
  }

  private forFrame(): (MenuEntry | null)[] {
    const { bend, data, remove, target } = this;
    const frame = data.frame!;
    // A hit elsewhere on the frame leaves this null, and the entry that deletes a single bar falls
    // away.
    const bar = isPart(target, PartCode.SECTION_FRAME) ? target : null;
    return [
      this.promote(frame),
      remove,
      bar && this.removeBar(bar),
      this.paint(data),
      bend,
      frame.arcInfo || bar || bend ? this.curve(frame) : null,
      this.change(frame),
      this.cancel,
    ];
  }

  private forPost(post: PartCornerData): (MenuEntry | null)[] {
    const rules = CornerAcreageType.PROVIDER.map(({ label, value }) => ({
      name: label,
      selected: value === post.acreageType,
      run: () => this.logics.shortcut.changeCornerAcreage(post, value),
    }));
    // The left neighbour wins. With none on either side this is null, and the product selector
    // then opens with no host selected.
    const frame = ProjectUtil.getNearFrame(post, 'l') ?? ProjectUtil.getNearFrame(post, 'r');
    return [this.choices('尺寸规则', rules), this.remove, this.paint(post), this.change(frame), this.cancel];
  }

  /** Frames above and below can be brought in line at the sides, those beside it at the top and bottom. */
  private get align(): MenuEntry | null {
    const { data: host } = this;
    const isFrame = isPart(host, PartCode.FRAME);
    // Neighbours of such a post are also looked up as 'l' and 'r', but are aligned at left and
    // right instead of top and bottom.
    const level = !isFrame && host.shape === 'corner_h';
    // A frame with neighbours above and to the right gets four choices: left and right for the one
    // above, top and bottom for the other.
    const choices = (isFrame ? (['t', 'b', 'l', 'r'] as const) : (['l', 'r'] as const)).flatMap((letter) => {
      const frame = ProjectUtil.getNearFrame(host, letter);
      if (!frame) return [];
      const sides = letter === 't' || letter === 'b' || level ? ALONG : ACROSS;
      return sides.map(([side, position]) => ({
        name: `${frame.bale}-${side}对齐`,
        run: () => this.logics.shortcut.align(host, frame, position),
      }));
    });
    return choices.length ? this.choices('对齐', choices) : null;
  }

  /** Only a bar that has its side to itself can go without the frame. */
  private removeBar(bar: PartSectionFrameData): MenuEntry {
    // The bars are gathered when the menu is made, and the press only looks at their number. With
    // two on the edge it shows the message and removes nothing.
    const { SECTION_FRAME, SECTION_FRAME_ACCESS } = PartCode;
    const bars = PartUtil.retrieveEdgeParts(bar.edge).filter((part) =>
      isPart(part, SECTION_FRAME, SECTION_FRAME_ACCESS),
    );
    return {
      name: '构件删除',
      run: () => {
        if (bars.length === 1) this.execute(new PartRemoveCommand(bar));
        else CVPrompt.show('该侧的框构件多于1个，删除失败！');
      },
    };
  }

  /** Chooses another product in the library. */
  private change(frame: Module | null): MenuEntry {
    return {
      name: '切换',
      run: () => {
        // Set before the selector opens, so that the host is already in place by then.
        this.config.select.selectedHost = frame;
        this.logics.product.displaySelector(true, 'selectShortcut');
      },
    };
  }
}
