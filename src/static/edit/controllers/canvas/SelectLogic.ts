import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { WallType } from '@edit/codes/WallType';
import { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import { AreaData } from '@edit/document/graph/AreaData';
import { EdgeData } from '@edit/document/graph/EdgeData';
import type { SerialData } from '@edit/document/graph/SerialData';
import type { Child } from '@edit/document/parts/family';
import { PartData } from '@edit/document/parts/PartData';
import { PartImageData } from '@edit/document/parts/PartImageData';
import { FillRail } from '@edit/document/rails/FillRail';
import { RailRulerData } from '@edit/document/rulers/RailRulerData';
import { RulerData } from '@edit/document/rulers/RulerData';
import { WallRulerData } from '@edit/document/rulers/WallRulerData';
import { TextData } from '@edit/document/texts/TextData';
import { WallData } from '@edit/document/walls/WallData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh } from '@edit/framework/commands/Refresh';
import { ClassUtil } from '@edit/framework/core/ClassUtil';
import { ReferRegistry } from '@edit/framework/registries/ReferRegistry';
import { findCoveredPhoto } from '@edit/views/pictures/coveredPhotos';
import { H5MouseEvent } from '@edit/views/pointer/H5MouseEvent';
import type { HoleView } from '../parts/GlassHoleLogic';

/** Width of the edge of a photo by which it is clicked behind frames, in pixels. */
const PHOTO_EDGE = 24;

/** Parts, walls, texts, rulers and pictures. */
export interface Selectable {
  selected: boolean;
}

/** A view on the canvas: it shows a record, or it is the handle of a view that does. */
export interface Clicked {
  readonly data?: object | null;
  readonly target?: object | null;
  readonly label?: string;
}

/**
 * The selection. Commands that change it needn't think of undo and redo: it is changed again after both, for what the
 * plan then still has. What undo or redo take out of the plan leaves the selection by itself.
 */
export class SelectLogic extends DWLogic {
  get currSelected(): readonly Selectable[] {
    return this.config.select.selectedItems as Selectable[];
  }

  /** @param additive keeps what is selected; otherwise the items replace it */
  select(additive: boolean, ...items: (Selectable | null | undefined)[]): void {
    const wanted = items.filter((item) => item != null);
    this.choose(additive, wanted);
    Refresh.repeat(() => {
      const present = wanted.filter((item) => this.isInPlan(item));
      if (present.length) this.choose(additive, present);
      else this.clear();
    });
  }

  disselect(): void {
    this.clear();
    Refresh.repeat(() => this.clear());
  }

  /** For an item that is taken out of the plan: ends the selection if nothing else is selected. */
  leave(item: object): void {
    const { currSelected } = this;
    if (currSelected.length === 1 && currSelected[0] === item) this.disselect();
  }

  /** Deselects what the plan no longer has. */
  dropVanished(): void {
    const present = this.currSelected.filter((item) => this.isInPlan(item));
    if (present.length === this.currSelected.length) return;
    if (present.length) this.choose(false, [...present].reverse());
    else this.clear();
  }

  private choose(additive: boolean, items: readonly Selectable[]): void {
    if (additive) {
      for (const item of items) item.selected = true;
      this.config.select.selectedItems = [...new Set([...this.currSelected, ...items])];
      return;
    }
    this.replace([...new Set(items)].reverse());
    for (const item of this.currSelected) item.selected = true;
    this.logics.part.partSelect();
    this.logics.vertex.changeVertexViewShow();
    this.views.sketch?.updateTexts();
    this.pan(false);
  }

  private clear(): void {
    this.replace([]);
    this.logics.vertex.changeVertexViewShow();
    this.views.sketch?.updateTexts();
    this.pan(true);
  }

  private replace(items: Selectable[]): void {
    const old = this.currSelected.filter((item) => item.selected && !items.includes(item));
    this.config.select.selectedItems = items;
    for (const item of old) item.selected = false;
    this.logics.part.partDiselect();
  }

  /** Whether one pointer moves the sketch. */
  private pan(on: boolean): void {
    const { scaler } = this.views;
    if (scaler) scaler.interactable = on;
  }

  private isInPlan(item: object): boolean {
    const { plan } = this;
    if (item === plan) return true;
    if (item instanceof RulerData) return item.host !== null && this.isInPlan(item.host);
    const { home, id } = item as SerialData;
    if (!plan || home) return home?.plan === plan;
    return [plan.walls, plan.images, plan.texts].some((map) => map.get(id) === item);
  }

  // --- clicks ---

  /** Selects what was clicked on the canvas, and offers what can be done with it. Beside everything it selects nothing. */
  click(view: Clicked): void {
    const { scaler, sketch } = this.views;
    const data = this.findPhotoBehind(view) ?? dataOf(view);
    const { glassHole, vertex } = this.logics;
    if (data instanceof PartGlassHoleData) glassHole.clickChoose(view);
    else if (!data || !this.pick(data, view)) {
      if (!(data instanceof EdgeData)) this.disselect();
      glassHole.clickChoose(null);
    }
    const beside = view === scaler;
    if (sketch) sketch.vertices.visible = !beside;
    if (data) vertex.changeVertexViewShow(data);
    if (!(data instanceof PartImageData)) sketch?.imageTrans.select(null);
    if (!beside) return;
    this.views.navigator?.cleanSelected();
  }

  /** The photo behind a clicked opening. Bars take their clicks themselves, since they can be narrow. */
  private findPhotoBehind(view: Clicked): PartImageData | null {
    const data = dataOf(view);
    const isOpening = data instanceof AreaData || isPart(data, PartCode.FAN, PartCode.GLASS, PartCode.YARN);
    if (!isOpening || !this.plan?.images.length) return null;
    const { x, y } = ReferRegistry.stagePoisiton;
    return findCoveredPhoto(this.plan, H5MouseEvent.globalToLocal(x, y), PHOTO_EDGE * this.logics.assist.pixel);
  }

  /** @returns whether it can be selected, or at least offers a menu */
  private pick(data: object, view: Clicked): boolean {
    if (data instanceof PartData) return this.pickPart(data);
    if (data instanceof AreaData) return this.pickArea(data);
    if (isArcInfo(view)) {
      this.offer(data);
      return false;
    }
    if (nameOf(view) === 'PartFeetText') return false; // a note by its record, but it can only be typed into
    const isRuler = data instanceof RulerData || data instanceof WallRulerData;
    const isNote = data instanceof TextData || data instanceof PartImageData;
    if (!isRuler && !isNote && !(data instanceof WallData) && !(data instanceof FillRail)) return false;
    this.select(false, data);
    if (data instanceof RailRulerData) this.logics.shortcut.displayMenu(true, data);
    else if (isRuler) this.offer(data);
    else if (data instanceof FillRail) this.offerEdit(mainOf(data.fan), data);
    else if (!(data instanceof WallData && data.type === WallType.FRAME)) this.offerEdit(data);
    if (data instanceof PartImageData) this.views.sketch?.imageTrans.select(data.view);
    return true;
  }

  private pickPart(part: PartData): boolean {
    const main = mainOf(part);
    const { rail } = this.views;
    if (rail?.isOpen() && isPart(part, PartCode.FAN) && this.logics.rail.take(part)) return true;
    if (isPart(part, PartCode.SECTION_CORNER) && !isPart(main, PartCode.CORNER)) return true;
    this.select(false, part);
    if (isPart(part, PartCode.FAN) && part.rail && rail?.isOpen()) {
      this.logics.shortcut.displayMenu(true, part);
      rail.getPropertyFillRail().updateFan(part);
    } else if (isPart(main, PartCode.FRAME, PartCode.LEAF, PartCode.STICK, PartCode.CORNER)) this.offerEdit(main, part);
    return true;
  }

  /** A click on an empty opening selects its frame, which then can be moved, and keeps what is selected in it. */
  private pickArea({ frame }: AreaData): boolean {
    if (!frame) return false;
    if (!this.currSelected.every((item) => item instanceof PartData && item.host === frame)) this.disselect();
    this.pan(false);
    this.logics.frameDrager.partSelect(frame);
    this.offerEdit(frame);
    return true;
  }

  private offer(data: object, target?: object): void {
    if (this.config.shortcutDisplay) this.logics.shortcut.displayMenu(true, data, target);
  }

  private offerEdit(data: object | null, target?: object): void {
    if (data && this.plan?.editable) this.offer(data, target);
  }

  /** Selects the whole that a part belongs to, or opens the input for what was clicked twice. */
  doubleClick(view: Clicked): void {
    const { glassHole, ruler, text } = this.logics;
    const data = dataOf(view);
    const inputs: Readonly<Record<string, () => void>> = {
      RulerEdge: () => ruler.inputSize(view),
      RulerArc: () => ruler.inputSize(view),
      RailRuler: () => ruler.inputRail(view),
      RulerMetal: () => ruler.inputMetal(view),
      RulerWall: () => ruler.inputWall(view),
      RulerOutline: () => ruler.inputOutline(view),
      PartLeafText: () => text.inputLeaf(view),
      PartText: () => text.inputText(view),
      PartFeetText: () => text.inputFeet(view),
    };
    const input = inputs[nameOf(view)];
    if (input) input();
    else if (data instanceof PartData) {
      const main = mainOf(data);
      this.select(false, main);
      this.offerEdit(main);
    } else if (data instanceof PartGlassHoleData) {
      glassHole.clickChoose(view);
      glassHole.curHoleView = view as unknown as HoleView;
      glassHole.displayView(true, data.part);
    } else if (data && isArcInfo(view)) this.offer(data);
  }
}

const dataOf = ({ data, target }: Clicked): object | null => data ?? (target as Clicked | null)?.data ?? null;

const nameOf = (view: Clicked): string => ClassUtil.getClassName(view);

/** The label with the radius of an arch. */
const isArcInfo = ({ label }: Clicked): boolean => label === 'arcInfo';

/** The frame, leaf, mullion or corner post that a part belongs to. */
function mainOf(part: PartData | null): PartData | null {
  const { CORNER, FRAME, LEAF, STICK, TRANSFER } = PartCode;
  while (part && !isPart(part, FRAME, LEAF, STICK, CORNER, TRANSFER)) part = (part as Partial<Child>).parent ?? null;
  return part;
}
