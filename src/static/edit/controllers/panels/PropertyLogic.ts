import type { ProductData } from '@edit/catalog/products/ProductData';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { EdgeChangeUtil } from '@edit/document/graph/EdgeChangeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { LapData } from '@edit/document/parts/LapData';
import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { EdgeArcHeightChangeCommand } from '@edit/edits/frames/EdgeArcHeightChangeCommand';
import { EdgeCodeChangeCommand } from '@edit/edits/frames/EdgeCodeChangeCommand';
import { FrameSillHeightChangeCommand } from '@edit/edits/frames/FrameSillHeightChangeCommand';
import { FrameMetalOffsetSillChange } from '@edit/edits/hardware/FrameMetalOffsetSillChange';
import { MetalOffsetChangeAllCommand } from '@edit/edits/hardware/MetalOffsetChangeAllCommand';
import { MetalOffsetChangeCommand } from '@edit/edits/hardware/MetalOffsetChangeCommand';
import { LeafOptimizeChangeCommand } from '@edit/edits/leaves/LeafOptimizeChangeCommand';
import { StickJointChangeCommand } from '@edit/edits/mullions/StickJointChangeCommand';
import { PartPropertyChangeCommand } from '@edit/edits/parts/PartPropertyChangeCommand';
import { PartVisibleChangeCommand } from '@edit/edits/parts/PartVisibleChangeCommand';
import { type LabelledBar, SectionBaselabelChangeCommand } from '@edit/edits/parts/SectionBaselabelChangeCommand';
import { type BaselineBar, SectionBaselineChangeCommand } from '@edit/edits/parts/SectionBaselineChangeCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { MaterialLoadBitmapCommand } from '@edit/server/materials/MaterialLoadBitmapCommand';
import { CornerListLoadDataCommand } from '@edit/server/schemes/CornerListLoadDataCommand';
import { ProjectCountChangeCommand } from '@edit/workflow/ProjectCountChangeCommand';
import { type ColourEntry, type OptionHolder, PartList } from './PartList';

/** In mm over the chord. */
const SMALLEST_ARC = 1;

/** Changes single properties of parts, for menus and dialogs, and tells the property panel what is selected. */
export class PropertyLogic extends DWLogic {
  /** Whether the panel has still to take over the address of another store or customer. It clears them itself. */
  dealerUpdate = false;
  customerUpdate = false;

  /** Opens the panel's first tab again. */
  reset(): void {
    this.views.property?.restTab();
  }

  /** Shows the properties of a record, or of none. */
  setData(data: object | null = null): void {
    this.views.property?.setData(data);
  }

  /** @param count how many windows like the plan are wanted; one at least */
  changeCount(count: number): void {
    const wanted = Math.max(count, 1);
    const { plan } = this;
    if (plan && wanted !== plan.count) this.execute(new ProjectCountChangeCommand(wanted));
  }

  /**
   * Loads the pictures of colours that have none yet.
   * @param mode "2" for the outdoor colours of the current series, "3" for all of the store; "0" and "1" for none
   */
  loadColors(mode = '0'): void {
    const { bom, material } = this.config;
    const colours = mode === '2' ? (bom.data?.materialsB ?? []) : mode === '3' ? material.all : [];
    for (const load of MaterialLoadBitmapCommand.forMissing(colours)) load.execute();
  }

  /** @param data a record, or the name of a tab; by default what the panel shows */
  refresh(data: object | string | null = null): void {
    this.views.property?.refresh(data ?? undefined);
  }

  /** Loads the corner posts of the parts' series, also those that aren't in use. */
  loadCorners(parts: readonly Module[]): void {
    const series = new Set(parts.map(({ bom }) => bom));
    for (const bom of series) if (bom && !bom.cornersSetted) this.execute(new CornerListLoadDataCommand(bom, 3));
  }

  /** Whether the panel's content takes pointers. */
  setViewEnabled(enabled: boolean): void {
    const panel = this.views.property;
    if (panel) panel.mouseChildren = enabled;
  }

  // --- lists, by the numbers of the parts ---

  getParts(code: string): PartData[] {
    return this.plan ? PartList.parts(this.plan, code) : [];
  }

  /** Glass and screens, one for each part that holds some. */
  getFills(): PartData[] {
    return this.plan ? PartList.fills(this.plan) : [];
  }

  /** Hardware, one for each part that holds some. */
  getMetals(): PartData[] {
    return this.plan ? PartList.metals(this.plan) : [];
  }

  /** Frames and corner posts with their order options; other lines of an order ask for those of their own. */
  getOptions(): OptionHolder[] {
    return this.plan ? PartList.options(this.plan) : [];
  }

  /** The sides of frames and corner posts that have colours of their own. */
  getColors(): ColourEntry[] {
    return this.plan ? PartList.colours(this.plan) : [];
  }

  // --- addresses ---

  /** To be called when store and customer were loaded with an address. */
  setAddress(): void {
    this.dealerUpdate = true;
    this.customerUpdate = true;
    this.setDealerAddress();
    this.setCustomerAddress();
  }

  // The panel looks for itself, by the two marks.
  setDealerAddress(): void {}
  setCustomerAddress(): void {}

  // --- changes ---

  /** @param frames by default the selected one; a corner post has the product of its frame */
  changeProduct(product: ProductData, frames: readonly PartFrameData[] | null = null): void {
    const { selectedHost } = this.config.select;
    if (frames) this.logics.frame.switchProduct(frames, product);
    else if (isPart(selectedHost, PartCode.FRAME)) this.logics.frame.switchProduct(selectedHost, product);
  }

  /**
   * Makes an edge straight or an arc, where there is room.
   * @param code an `EdgeCode`
   */
  changeEdgeCode(edge: EdgeData, code: number): void {
    if (code === EdgeCode.ARC && !EdgeChangeUtil.calculateArcChangable(edge))
      return void CVPrompt.show('与其他框或梃太近，改为弧后会造成交叉！');
    this.execute(new EdgeCodeChangeCommand(edge, code));
  }

  /** @param height in mm, negative to the inside; an arc is at least 1 mm high */
  changeArcHeight(edge: EdgeArcData, height: number): void {
    const wanted = Math.abs(height) < SMALLEST_ARC ? Math.sign(height) * SMALLEST_ARC : height;
    if (EdgeChangeUtil.calculateArcHeightChangable(edge, wanted))
      this.execute(new EdgeArcHeightChangeCommand(edge, wanted));
    else CVPrompt.show('弧高超出了可设置范围！');
  }

  /** @param label a `BaseLabel` */
  changePartBaseLabel(part: LabelledBar, label: string): void {
    this.execute(new SectionBaselabelChangeCommand(part, label));
  }

  /** @param baseline 0 puts the start line of the profile on the edge, 1 its end line */
  changePartBaseline(part: BaselineBar, baseline: number): void {
    this.execute(new SectionBaselineChangeCommand(part, baseline));
  }

  /** @param type a `LapTypeStick`: how the mullion's end meets the frame */
  changeSectionLapType(lap: LapData, type: string): void {
    if (type && type !== lap.type) this.execute(new StickJointChangeCommand(lap, type));
  }

  changePartProperty<T extends object, K extends keyof T>(part: T, property: K, value: T[K]): void {
    this.execute(new PartPropertyChangeCommand(part, property, value));
  }

  changePartVisible(part: PartData, visible: boolean): void {
    this.execute(new PartVisibleChangeCommand(part, visible));
  }

  changeLeafOptimize(leaf: PartLeafData, value: boolean): void {
    this.execute(new LeafOptimizeChangeCommand(leaf, value));
  }

  /** @param value height of the sill that the frame's handles are measured from, in mm */
  changeFrameMetalOffsetSill(frame: PartFrameData, value: number): void {
    this.execute(new FrameMetalOffsetSillChange(frame, value));
  }

  /** @param property "sillHeight" or "sillWidth", in mm */
  changeFrameSillHeight(plan: ProjectData, property: 'sillHeight' | 'sillWidth', value: number): void {
    this.execute(new FrameSillHeightChangeCommand(plan, property, value));
  }

  /**
   * @param offset height of a handle, in mm
   * @param all brings all hardware of the plan to that height
   */
  changeMetalOffset(metal: PartMetalFrameData, offset: number, all: boolean): void {
    this.execute(all ? new MetalOffsetChangeAllCommand(offset) : new MetalOffsetChangeCommand(metal, offset));
  }

  /** The required order options that are still empty. The user learns which, and the panel shows the last of them. */
  checkOrderOptions(plan: ProjectData): OrderOptionData[] {
    const missing = plan.ownModules.flatMap(({ orderOptions }) =>
      (orderOptions ?? []).filter(({ value, template }) => value === '' && template?.isOptionRequired),
    );
    const texts = missing.map(({ host, label }) => {
      this.setData(host);
      this.views.property?.switchFrame(host!.bale);
      return `\n下单选项${label}值为空，编号为：${host!.bale}`;
    });
    if (texts.length) CVPrompt.show(texts.join(''));
    return missing;
  }

  /** Shows the order options. */
  showOption(): void {
    this.views.property?.showOption();
  }

  /** Shows the order of the plan. */
  showProjectOrder(): void {
    this.views.property?.showProjectOrder();
  }
}
