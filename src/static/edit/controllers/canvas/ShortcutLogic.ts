import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartSectionCornerData } from '@edit/document/corners/PartSectionCornerData';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { LapData } from '@edit/document/parts/LapData';
import { PartData } from '@edit/document/parts/PartData';
import type { PartEdgeData } from '@edit/document/parts/PartEdgeData';
import { PartImageData } from '@edit/document/parts/PartImageData';
import { RulerData } from '@edit/document/rulers/RulerData';
import { WallRulerData } from '@edit/document/rulers/WallRulerData';
import type { PartTextCornerData } from '@edit/document/texts/PartTextCornerData';
import { PartTextData } from '@edit/document/texts/PartTextData';
import type { PartTextFillRailData } from '@edit/document/texts/PartTextFillRailData';
import type { PartTextGlassData } from '@edit/document/texts/PartTextGlassData';
import { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import { WallData } from '@edit/document/walls/WallData';
import { ModuleMoveCommand } from '@edit/edits/frames/ModuleMoveCommand';
import { StickJointChangeCommand } from '@edit/edits/mullions/StickJointChangeCommand';
import { FanAllDelRailCommand } from '@edit/edits/rails/FanAllDelRailCommand';
import { RulerVisibleChangeCommand } from '@edit/edits/rulers/RulerVisibleChangeCommand';
import { WallRulerVisibleChangeCommand } from '@edit/edits/rulers/WallRulerVisibleChangeCommand';
import { ArcInfoVisibleChangeCommand } from '@edit/edits/texts/ArcInfoVisibleChangeCommand';
import { GlassTextVisibleChangeCommand } from '@edit/edits/texts/GlassTextVisibleChangeCommand';
import { TextVisibleChangeCommand } from '@edit/edits/texts/TextVisibleChangeCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { ReferRegistry } from '@edit/framework/registries/ReferRegistry';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { ArcInfoShortcutMenu } from './menus/ArcInfoShortcutMenu';
import { FanRailShortcutMenu } from './menus/FanRailShortcutMenu';
import { FrameShortcutMenu } from './menus/FrameShortcutMenu';
import { GlassHoleShortcutMenu } from './menus/GlassHoleShortcutMenu';
import { PartShortcutMenu } from './menus/PartShortcutMenu';
import { RulerShortcutMenu } from './menus/RulerShortcutMenu';
import type { ShortcutMenu } from './menus/ShortcutMenu';

/** Clicks in this box around the menu's place leave it open, in pixels. */
const BOX = { before: 30, width: 120, height: 240 };
/** From the edge of the window to a menu that would reach it, in pixels. */
const MARGIN = 10;

/** The context menu. */
export class ShortcutLogic extends DWLogic {
  /** The one shown last. */
  private menu: ShortcutMenu | null = null;
  private readonly cached = new Map<object, ShortcutMenu>();

  /** It belongs to the place that was clicked, wherever the page shows it. @param target the piece of it that was hit */
  displayMenu(show: boolean, data: object | null = null, target: object | null = null): void {
    const { shortcut } = this.views;
    const menu = show && data ? this.getMenu(data, target) : null;
    if (menu) {
      const { x, y } = ReferRegistry.stagePoisiton;
      this.menu = menu;
      shortcut?.setPosition(x, y);
      shortcut?.setData(menu);
    }
    shortcut?.setVisible(Boolean(menu));
  }

  /** Keeps the place of the menu inside the window, at the right and at the bottom. */
  checkBorder(): void {
    const { shortcut } = this.views;
    if (!this.menu || !shortcut) return;
    const { height, width, x, y } = shortcut;
    shortcut.setPosition(
      x + width < innerWidth ? x : innerWidth - width - MARGIN,
      y + height < innerHeight ? y : innerHeight - height - MARGIN,
    );
  }

  /** To be told of clicks on the canvas: those away from the menu's place close it. @param global on the canvas */
  hideMenu({ global }: { readonly global: PointLike }): void {
    const { shortcut } = this.views;
    if (!shortcut) return;
    this.checkBorder(); // by now it is known how large the menu is
    const [x, y] = [global.x - shortcut.x + BOX.before, global.y - shortcut.y + BOX.before];
    if (x < 0 || y < 0 || x > BOX.width || y > BOX.height) this.displayMenu(false);
  }

  /** The one menu of a kind, for a caller that shows it itself. The record counts at the first time only. */
  getMenuView<T extends object, M extends ShortcutMenu<T>>(
    Menu: new (data: T, target: PartData | null) => M,
    data: T,
    target: PartData | null = null,
  ): M {
    const menu = (this.cached.get(Menu) as M | undefined) ?? new Menu(data, target);
    this.cached.set(Menu, menu as unknown as ShortcutMenu);
    return menu;
  }

  /** The menu for a record; none when there is nothing to do with it. */
  getMenu(data: object, target: object | null): ShortcutMenu | null {
    if (data instanceof RulerData || data instanceof WallRulerData) return new RulerShortcutMenu(data);
    if (data instanceof EdgeArcData) return new ArcInfoShortcutMenu(data);
    const part = data instanceof PartData ? data : null;
    const hit = target instanceof PartData ? target : null;
    if (isPart(part, PartCode.FRAME, PartCode.CORNER)) return new FrameShortcutMenu(part, hit);
    if (isPart(part, PartCode.FAN)) return new FanRailShortcutMenu(part);
    if (isPart(part, PartCode.GLASS)) return new GlassHoleShortcutMenu(part);
    return PartShortcutMenu.handles(data) ? new PartShortcutMenu(data, hit) : null;
  }

  /** Makes the selected side or mullion straight, or an arc. @param code an `EdgeCode` */
  transformFrame(code: number): void {
    const { edge } = (this.logics.select.currSelected[0] ?? {}) as Partial<PartEdgeData>;
    if (edge?.codeChangable) this.logics.property.changeEdgeCode(edge, code);
  }

  /** Takes the middle rails out of all sashes of the leaf that are filled alike. */
  deleteRail(fan: PartFanData): void {
    if (fan.leaf) this.execute(new FanAllDelRailCommand(fan.leaf, fan.type));
  }

  /** Deletes whatever can be deleted, by its kind. */
  partDelete(data: { readonly code: string }): void {
    const { corner, frame, image, leaf, stick, text, wall } = this.logics;
    if (isPart(data, PartCode.FRAME)) frame.delFrame(data);
    else if (isPart(data, PartCode.LEAF)) leaf.delLeaf(data);
    else if (isPart(data, PartCode.STICK)) stick.delStick(data);
    else if (isPart(data, PartCode.CORNER)) corner.delCorner(data);
    else if (data instanceof WallData) wall.delWall(data);
    else if (data instanceof PartImageData) image.delImage(data);
    else if (data instanceof PartTextLeafData) text.delLeaf(data);
    else if (data instanceof PartTextData) text.delText(data);
    this.displayMenu(false);
  }

  /** Shows or fades a label. */
  partVisible(label: PartTextGlassData | PartTextCornerData | PartTextFillRailData, visible: boolean): void {
    this.execute(new TextVisibleChangeCommand(label, visible));
  }

  /** Shows or fades the names of all glass. */
  partAllVisible(visible: boolean): void {
    this.execute(new GlassTextVisibleChangeCommand(visible));
  }

  rulerVisible(ruler: RulerData | WallRulerData, visible: boolean): void {
    if (ruler instanceof WallRulerData) this.execute(new WallRulerVisibleChangeCommand(ruler, visible));
    else this.execute(new RulerVisibleChangeCommand(ruler, visible));
  }

  arcInfoVisible(arc: EdgeArcData, visible: boolean): void {
    this.execute(new ArcInfoVisibleChangeCommand(arc, visible));
  }

  /** Brings a side of the host in line with its neighbour's. */
  align(host: Module, neighbour: PartFrameData, position: 'top' | 'bottom' | 'left' | 'right'): void {
    const own = isPart(host, PartCode.CORNER) ? endOf(host, position) : FrameUtil.calculateRect(host)[position];
    const offset = FrameUtil.calculateRect(neighbour)[position] - own;
    if (MathUtil.equal(offset, 0, 2)) return;
    const level = position === 'left' || position === 'right';
    this.execute(new ModuleMoveCommand(host, neighbour, level ? offset : 0, level ? 0 : offset));
  }

  displayColors(part: PartData | null): void {
    const { resColors } = this.views;
    this.displayMenu(false);
    this.logics.design.displayView(resColors, true);
    resColors?.setData(part as Module | null);
  }

  displayMetals(part: PartData): void {
    this.displayMenu(false);
    if (isPart(part, PartCode.LEAF)) this.logics.metal.displayView(true, part);
  }

  /** Opens the choice of glass or, for a fill that rails divide, the view of the leaf's sashes. */
  displayResFills(fill: PartFillData, fan: PartFanData): void {
    this.displayMenu(false);
    if (!fan.fillRails?.length) this.logics.glass.displayView(true, fill, 1);
    else if (fan.leaf) this.logics.rail.displayView(true, fan.leaf);
  }

  openPropCorner(section: PartSectionCornerData): void {
    const { corner } = section;
    if (corner) this.views.propCorner?.openView({ corner });
  }

  changeCornerAcreage(corner: PartCornerData, type: number): void {
    this.logics.corner.changeCornerAcreageType(corner, type);
  }

  changeStickLap(lap: LapData, type: string): void {
    if (lap.type !== type) this.execute(new StickJointChangeCommand(lap, type));
  }
}

/** A post is a line from its lower or left end to the other. */
function endOf({ edge }: PartCornerData, position: 'top' | 'bottom' | 'left' | 'right'): number {
  const end = position === 'top' || position === 'right' ? edge?.p2 : edge?.p1;
  return (position === 'left' || position === 'right' ? end?.x : end?.y) ?? 0;
}
