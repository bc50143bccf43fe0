/*
 * Builds the menus of leaves, mullions, walls, pictures and texts in one class, since most of them
 * need only a few entries. `handles()` tells beforehand whether a record has a title here, and
 * `list()` then chooses the entries by the class and code of `data`. Leaves and mullions also look
 * at `target`, the piece that was hit, to find the glass, screen, baseline or joints concerned.
 * Tables stand outside the class because `list()` runs within the base constructor, before any
 * instance fields exist.
 */
import { childrenOf, isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartData } from '@edit/document/parts/PartData';
import type { PartImageData } from '@edit/document/parts/PartImageData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { PartTextCornerData } from '@edit/document/texts/PartTextCornerData';
import { PartTextData } from '@edit/document/texts/PartTextData';
import { PartTextFillRailData } from '@edit/document/texts/PartTextFillRailData';
import { PartTextGlassData } from '@edit/document/texts/PartTextGlassData';
import type { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import type { WallData } from '@edit/document/walls/WallData';
import { GlassYarnCancleCommand } from '@edit/edits/fills/GlassYarnCancleCommand';
import { MetalOffsetResetCommand } from '@edit/edits/hardware/MetalOffsetResetCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { LapMenuProvider } from './LapMenuProvider';
import { PartMenu } from './PartMenu';
import type { MenuEntry } from './ShortcutMenu';

const { FAN, GLASS, LEAF, SECTION_STICK, STICK, YARN } = PartCode;
/** Font sizes of notes. */
const SIZES = { 大: 150, 中: 100, 小: 50 };
/**
 * Also the list of codes that this menu accepts: a code added here passes `handles()`, so `list()`
 * must have fitting entries for it.
 */
const TITLES: Readonly<Record<string, string>> = {
  [LEAF]: '总扇',
  [STICK]: '中梃',
  wall: '墙体',
  image: '图片',
  text: '文字备注',
  leafText: '总扇备注',
  glassText: '玻璃名称',
  fillRailText: '玻璃名称',
  cornerText: '转角料',
};

type Label = PartTextGlassData | PartTextFillRailData | PartTextCornerData;

/** For leaves, mullions, walls, pictures and texts. */
export class PartShortcutMenu extends PartMenu<
  PartData | WallData | PartImageData | PartTextData | PartTextLeafData | Label
> {
  static handles(data: object): data is PartShortcutMenu['data'] {
    // A record without a code becomes the text "undefined", which is no key of the table, and is
    // turned down.
    return String((data as { readonly code?: unknown }).code) in TITLES;
  }

  get title(): string {
    // Can't be missing for data that passed `handles()`, which looks in the same table.
    return TITLES[this.data.code]!;
  }

  protected override list(): MenuEntry[] {
    const { data } = this;
    // A part that isn't a leaf is taken for a mullion, so the codes let in by `handles()` matter
    // here.
    if (data instanceof PartData) return isPart(data, LEAF) ? this.forLeaf(data) : this.forMullion();
    if (data instanceof PartTextData) return [this.remove, this.resize(data)];
    if (data instanceof PartTextCornerData) return [this.show(data)];
    if (data instanceof PartTextGlassData || data instanceof PartTextFillRailData)
      return [this.show(data), this.showAll(data)];
    // Whatever none of the checks above claims can just be deleted.
    return [this.remove];
  }

  // --- leaves ---

  private forLeaf(leaf: PartLeafData): MenuEntry[] {
    const { logics } = this;
    const glass = this.findGlass(leaf);
    const { frame } = leaf;
    const entries: (MenuEntry | null)[] = [
      {
        name: '扇中横',
        run: () => {
          if (leaf.type === LeafType.ACTIVE) logics.rail.displayView(true, leaf);
          else CVPrompt.show('固定扇不能加扇中横，请用横梃分格！');
        },
      },
      glass && this.drill(glass),
      this.optimize(leaf),
      this.cancelFill(),
      this.fills(leaf),
      this.remove,
      this.paint(leaf.host),
      { name: '五金', run: () => logics.shortcut.displayMetals(leaf) },
      this.centreHandles(leaf),
      this.curve(frame),
      this.promote(frame),
    ];
    // Entries that don't apply are null and drop out here. The joint menus, which may be none,
    // come after the rest.
    return [...entries.filter((entry) => entry !== null), ...this.laps];
  }

  /** Where mullions divide a glass, only its panes are made: from the left, then from the top. */
  private drill(glass: PartGlassData): MenuEntry {
    const name = '玻璃打孔';
    const open = (pane: PartGlassData) => (): void => this.logics.glassHole.displayView(true, pane);
    // The copy keeps the sort away from the glass's own children. Centres at (40, 20), (10, 50)
    // and (10, 20) come out as (10, 20), (10, 50), (40, 20) and are numbered 1 to 3; y counts only
    // where x is equal.
    const panes = [...childrenOf(glass, GLASS)].sort(({ area: a }, { area: b }) => {
      const [one, other] = [a!.center, b!.center];
      return one.x - other.x || one.y - other.y;
    });
    if (!panes.length) return { name, run: open(glass) };
    return this.choices(
      name,
      panes.map((pane, i) => ({ name: `第${i + 1}块`, run: open(pane) })),
    );
  }

  private findGlass(leaf: PartLeafData): PartGlassData | null {
    const { target } = this;
    if (!target) return null;
    if (isPart(target, GLASS)) return target;
    // A hit on a sash means the glass in that sash. If it holds something else, or another piece
    // was hit, the first glass of the leaf is taken, and null if it has none.
    const fill = isPart(target, FAN) ? PartUtil.retrieveFillInFan(target) : null;
    return isPart(fill, GLASS) ? fill : (PartUtil.retrieveGlassInLeaf(leaf)[0] ?? null);
  }

  /** Puts its hardware back to the heights that the product gives. */
  private centreHandles(leaf: PartLeafData): MenuEntry | null {
    // One piece with an offset is enough for the entry to show, but the command gets all the
    // hardware of the leaf, also what hasn't moved.
    const metals = PartUtil.retrieveMetalsByPart(leaf);
    const isOpen =
      this.config.product.data?.metalSillHeightEditable && metals.some(({ offsetDisplay }) => offsetDisplay);
    return isOpen ? { name: '五金高度归中', run: () => this.execute(new MetalOffsetResetCommand(metals)) } : null;
  }

  private optimize(leaf: PartLeafData): MenuEntry {
    const { optimizeEnabled } = leaf;
    // The tick is part of the name here, with a space in its place for the other choice.
    const choice = (label: string, value: boolean) => ({
      name: `${label} ${value === optimizeEnabled ? '√' : ' '}`,
      run: () => this.logics.property.changeLeafOptimize(leaf, value),
    });
    return this.choices('扇均分优化', [choice('开启', true), choice('关闭', false)]);
  }

  /** For glass and screens that the customer brings, or does without. */
  private cancelFill(): MenuEntry | null {
    const { target } = this;
    // The fill may be hit itself or through its sash, of which the first glass or screen counts.
    const fill = isPart(target, FAN) ? childrenOf(target, GLASS, YARN)[0] : target;
    if (!isPart(fill, GLASS, YARN)) return null;
    const cancel = (parts: (PartGlassData | PartYarnData)[], value: boolean): void =>
      this.execute(new GlassYarnCancleCommand(parts, value));
    // Turns the state round: a cancelled fill is restored, another one cancelled. The entries for
    // all parts pass a fixed value instead, so a mixture ends up with the same request for each.
    const one = (): void => cancel([fill], !fill.cancle);
    if (isPart(fill, YARN)) return { name: '纱扇取消', selected: fill.cancle, run: one };
    return this.choices('玻璃取消', [
      { name: fill.cancle ? '单块恢复' : '单块取消', run: one },
      { name: '全部取消', run: () => cancel(PartUtil.retrieveGyParts(), true) },
      { name: '全部恢复', run: () => cancel(PartUtil.retrieveGyParts(), false) },
    ]);
  }

  private fills(leaf: PartLeafData): MenuEntry {
    const choices = PartUtil.retrieveFansByLeaf(leaf).map((fan) => ({
      name: fan.label,
      run: () => {
        // Looked up on the press, and a sash without a fill then opens nothing.
        const fill = PartUtil.retrieveFillInFan(fan);
        if (fill) this.logics.shortcut.displayResFills(fill, fan);
      },
    }));
    return this.choices('玻纱', choices);
  }

  // --- mullions ---

  private forMullion(): MenuEntry[] {
    const { bend, target } = this;
    // Null leaves the baseline entry out. An empty list, as when no `bom` data is there, still
    // shows it, without choices.
    const lines = isPart(target, SECTION_STICK)
      ? (this.config.bom.data?.inBaselineArr ?? []).map(({ label, value }) => ({
          name: label,
          selected: value === target.baselabel,
          run: () => {
            // Pressing the baseline that is already set changes nothing.
            if (value !== target.baselabel) this.logics.property.changePartBaseLabel(target, value);
          },
        }))
      : null;
    return [...(lines ? [this.choices('基线', lines)] : []), this.remove, ...(bend ? [bend] : []), ...this.laps];
  }

  /** How its ends meet other bars. */
  private get laps(): MenuEntry[] {
    return LapMenuProvider.getLapMenus(this.target).map(({ name, sub }) => {
      // Each choice keeps its picture and its joint, and gains a deed that sets its type on that
      // joint. `sub.node` goes along, so that the panel still learns that these are pictures.
      const choices = sub.children.map((choice) => ({
        ...choice,
        run: () => this.logics.shortcut.changeStickLap(choice.lap, choice.value),
      }));
      return this.choices(name, choices, sub.node);
    });
  }

  // --- texts ---

  private resize(text: PartTextData): MenuEntry {
    // The choices keep the order of the table. The middle one passes 100 as the size, then shows
    // its own name as the message.
    const choices = Object.entries(SIZES).map(([name, size]) => ({
      name,
      run: () => {
        this.logics.text.changeTextFontSize(text, size);
        CVPrompt.show(name);
      },
    }));
    return this.choices('字体大小', choices);
  }

  private show(label: Label): MenuEntry {
    const { visible } = label;
    return { name: visible ? '隐藏' : '显示', run: () => this.logics.shortcut.partVisible(label, !visible) };
  }

  private showAll({ visible }: Label): MenuEntry {
    // The label that was hit decides for all: if it is visible, all are asked to hide, even where
    // some are hidden already.
    return { name: visible ? '隐藏全部' : '显示全部', run: () => this.logics.shortcut.partAllVisible(!visible) };
  }
}
