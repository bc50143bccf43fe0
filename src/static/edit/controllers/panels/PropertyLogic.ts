import type { ProductData } from '@edit/catalog/products/ProductData';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { LapData } from '@edit/document/parts/LapData';
import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { MaterialLoadBitmapCommand } from '@edit/server/loaders/MaterialLoadBitmapCommand';
import { LeafOptimizeChangeCommand } from '@edit/structure/LeafOptimizeChangeCommand';
import { PartPropertyChangeCommand } from '@edit/structure/PartPropertyChangeCommand';
import { PartVisibleChangeCommand } from '@edit/structure/PartVisibleChangeCommand';
import { type BaselineBar, SectionBaselineChangeCommand } from '@edit/structure/SectionBaselineChangeCommand';
import { ProjectCountChangeCommand } from '@edit/workflow/ProjectCountChangeCommand';

/** The property panel of the selected parts. */
export class PropertyLogic extends DWLogic {
  private readonly tabs = new Refresh(RefreshStage.PANELS, () => this.views.property?.restTab());

  /** Opens the panel's first tab again. */
  reset(): void {
    this.tabs.ask();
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

  /** The parts of a kind, by their numbers. */
  getParts(code: string): PartData[] {
    return this.notBuilt('getParts', []);
  }

  changeProduct(product: ProductData, frames: readonly PartFrameData[] | null = null): void {
    this.notBuilt('changeProduct');
  }

  /** Makes an edge straight or an arc, where there is room. */
  changeEdgeCode(edge: EdgeData, code: string, view: object | null = null): void {
    this.notBuilt('changeEdgeCode');
  }

  /** @param height in mm, negative to the inside */
  changeArcHeight(edge: EdgeArcData, height: number): void {
    this.notBuilt('changeArcHeight');
  }

  changePartBaseLabel(part: PartSectionData, label: string): void {
    this.notBuilt('changePartBaseLabel');
  }

  /** @param baseline 0 puts the start line of the profile on the edge, 1 its end line */
  changePartBaseline(part: BaselineBar, baseline: number): void {
    this.execute(new SectionBaselineChangeCommand(part, baseline));
  }

  changeSectionLapType(lap: LapData, type: string): void {
    this.notBuilt('changeSectionLapType');
  }

  changePartProperty<T extends object, K extends keyof T>(
    part: T,
    property: K,
    value: T[K],
    needSave = false,
    needValidate = false,
  ): void {
    this.execute(new PartPropertyChangeCommand(part, property, value, needSave, needValidate));
  }

  changePartVisible(part: PartData, visible: boolean): void {
    this.execute(new PartVisibleChangeCommand(part, visible));
  }

  changeLeafOptimize(leaf: PartLeafData, value: boolean): void {
    this.execute(new LeafOptimizeChangeCommand(leaf, value));
  }

  /** @param value height of the sill that the frame's handles are measured from, in mm */
  changeFrameMetalOffsetSill(frame: PartFrameData, value: number): void {
    this.notBuilt('changeFrameMetalOffsetSill');
  }

  /** @param property "sillHeight" or "sillWidth", in mm */
  changeFrameSillHeight(plan: ProjectData, property: 'sillHeight' | 'sillWidth', value: number): void {
    this.notBuilt('changeFrameSillHeight');
  }

  /** @param offset height of a handle, in mm */
  changeMetalOffset(metal: PartData, offset: number, all: boolean): void {
    this.notBuilt('changeMetalOffset');
  }

  /** The required order options that are still empty. The user learns which, and the panel shows the last of them. */
  checkOrderOptions(plan: ProjectData): OrderOptionData[] {
    const missing = plan.modules.flatMap(({ orderOptions }) =>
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

  /** Frames and corner posts with their order options, by their numbers. */
  getOptions(): object[] {
    return this.notBuilt('getOptions', []);
  }
}
