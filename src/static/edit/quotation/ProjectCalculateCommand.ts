import { FillLayoutUtil } from '@edit/calculation/layout/FillLayoutUtil';
import { HostLayoutUtil } from '@edit/calculation/layout/HostLayoutUtil';
import { MetalLayoutUtil } from '@edit/calculation/layout/MetalLayoutUtil';
import { ProjectExportModelCommand } from '@edit/calculation/layout/ProjectExportModelCommand';
import { SectionLayoutUtil } from '@edit/calculation/layout/SectionLayoutUtil';
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import { isPart, type Kind, type Module, type PartOf } from '@edit/codes/kinds';
import { MetalOrient } from '@edit/codes/MetalOrient';
import { PartCode } from '@edit/codes/PartCode';
import type { PartSectionCornerData } from '@edit/document/corners/PartSectionCornerData';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { SectionUtil } from '@edit/document/parts/SectionUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { withCoords } from '@edit/document/plan/withCoords';
import type { Line } from '@edit/document/profiles/ShapeLines';
import { ProjectOptimizeCommand } from '@edit/edits/mullions/ProjectOptimizeCommand';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { SequenceQueue } from '@edit/framework/commands/SequenceQueue';
import { QueueEvent } from '@edit/framework/events/QueueEvent';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import { assign } from '@edit/framework/records/assign';
import { Memo } from '@edit/framework/records/Memo';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { ProjectExportPriceCommand } from './price/ProjectExportPriceCommand';

/**
 * Finds from a drawn and validated plan what the workshop needs: where each frame and post stands, the length and end
 * cuts of each bar, the outline of each fill, the place of each hardware item. All of it lands in the parts' layouts and
 * joints; then the 3D model and the price sheet are made.
 */
export class ProjectCalculateCommand extends DWCommand {
  /** Whether the price sheet and the packing list are looked after. */
  price = true;
  pack = true;
  private readonly queue = new SequenceQueue();

  constructor(readonly project: ProjectData) {
    super({ sync: false, revokable: false });
    this.queue.addEventListener(QueueEvent.QUEUE_END, () => this.finish());
  }

  override processExecute(): void {
    const { project } = this;
    const panes = project.isAsQuoted && project === this.plan ? project.partsOf(PartCode.GLASS) : [];
    const quoted = new Map(panes.map((pane) => [pane, sizeOf(pane)]));
    OpenPlan.within(project, () =>
      withCoords(project, 'a3d', () => {
        project.optimized = false;
        this.calculateAll();
        if (!this.halveOptimize()) return;
        project.optimized = true;
        this.calculateAll();
      }),
    );
    this.updateGauzeView();
    this.tellPanes(quoted);
    this.queue.push(new ProjectExportModelCommand(project));
    this.changePrice();
  }

  /** One pass over the plan, which is in its 3D mode. */
  calculateAll(): void {
    Memo.within(() => this.layOut());
  }

  private layOut(): void {
    const { project } = this;
    const { modules } = project;
    for (const module of modules) resetLayout(module);
    // The main frame's corner is the origin of all others.
    const { offsetX = 0, offsetZ = 0 } = project.mainFrame?.layout ?? {};
    for (const { layout } of modules) {
      layout.offsetX -= offsetX;
      layout.offsetZ -= offsetZ;
    }
    for (const module of modules) HostLayoutUtil.calculateLayout(module);

    const find = <K extends Kind>(...kinds: readonly K[]): PartOf<K>[] =>
      project.partsOf(...kinds).filter(({ hasFailed }) => !hasFailed);
    for (const section of find(PartCode.SECTION_CORNER)) this.calculateCornerPart(section);
    for (const section of find(PartUtil.PLACED_BARS)) this.calculateSectionPart(section);
    for (const fill of find(PartUtil.FILLS)) this.calculateFillPart(fill);
    // Hardware needs to know its sash's extent, and sashes theirs; the second round sees all of it.
    const metals = find(PartCode.METAL_FAN, PartCode.METAL_FRAME);
    for (const metal of metals) this.calculateMetalPart(metal);
    for (const fan of find(PartCode.FAN)) this.calculateFanPart(fan);
    for (const metal of metals) this.calculateMetalPart(metal);
  }

  calculateHostPart(module: Module): void {
    HostLayoutUtil.calculateLayout(module);
  }

  calculateCornerPart(section: PartSectionCornerData): void {
    const { layout, corner } = section;
    layout.visible = section.visible && section.profile !== null && corner !== null;
    if (!layout.visible) return;
    assign(layout, SectionLayoutUtil.calculateCornerBar(section, corner!));
    corner!.layout.length = layout.length;
  }

  calculateSectionPart(section: PartSectionData): void {
    const { layout, lapA, lapB } = section;
    layout.visible = section.visible && section.profile !== null;
    if (!layout.visible || SectionUtil.breaked(section)) {
      layout.length = layout.arcLength = 0; // the pieces of a divided bar have lengths of their own
      return;
    }
    const bar = SectionLayoutUtil.calculateBar(section);
    if (!bar) return;
    if (lapA) lapA.cut = bar.cutA;
    if (lapB) lapB.cut = bar.cutB;
    assign(layout, bar.layout);
  }

  calculateFillPart(fill: PartFillData): void {
    const { layout } = fill;
    // Formulas ask for its size, and what isn't made has none.
    assign(layout, { fillShape: null, points: null, length: 0, height: 0 });
    layout.visible = fill.visible && fill.profile !== null;
    if (!layout.visible) return;
    const found = FillLayoutUtil.calculateFill(fill);
    layout.visible = found !== null;
    if (!found) {
      CVAlert.show('提示：', `${fill.bale}：${fill.label}太窄造成了形状交叉，不能生成！`);
      return;
    }
    assign(layout, found.layout);
    assign(fill, found.margins);
  }

  getGeomFillSide(fill: PartFillData, main: PartSectionData | null, sapwood: SapwoodData | null, edge: EdgeData): Line {
    return FillLayoutUtil.getGeomFillSide(fill, main, sapwood, edge);
  }

  calculateFanPart(fan: PartFanData): void {
    assign(fan.layout, FillLayoutUtil.calculateFan(fan));
  }

  calculateBounds(lines: readonly Line[], fallback: Rectangle): Rectangle {
    return FillLayoutUtil.calculateBounds(lines, fallback);
  }

  calculateMetalPart(metal: PartMetalFrameData): void {
    const { layout, orient } = metal;
    layout.visible = metal.visible && metal.profile !== null && metal.edge !== null && orient !== MetalOrient.NONE;
    if (layout.visible) assign(layout, MetalLayoutUtil.calculateMetal(metal));
  }

  /** Whether the sizes found have made mullions or sashes move. */
  halveOptimize(): boolean {
    const command = new ProjectOptimizeCommand();
    command.execute();
    return command.optimized;
  }

  /** Meshes that are fitted by the calculation show what it has found. */
  updateGauzeView(): void {
    for (const part of this.project.partsOf(PartCode.GAUZE)) if (part.is_theftproofFanAutoBom) part.view?.update?.();
  }

  /** Tells of panes whose size has changed, since they may have been ordered by the old one. */
  private tellPanes(quoted: ReadonlyMap<PartGlassData, string>): void {
    for (const [pane, old] of quoted) {
      const size = sizeOf(pane);
      if (old && size && size !== old)
        this.logics.notice.tip(new NoticeData(pane, `玻璃尺寸由${old}变为${size}！`, 'warning', '算料'));
    }
  }

  // --- what follows ---

  changePrice(): void {
    const { project } = this;
    const isAgreed = project.price?.modified && !this.config.permission;
    // An agreed sheet is kept while the design is the one that it was agreed for, as when a plan was just opened.
    if (!this.price || (isAgreed && !project.priceOutdated)) this.changePacka();
    else if (isAgreed) {
      const { change, isSame } = new ProjectExportPriceCommand(project).compare();
      if (isSame) return this.keepPrice(); // whatever was changed has been taken back
      this.ask('报价', `数据已修改，是否覆盖已有报价？\n${change}`, this.priceSubmit, this.keepPrice);
    } else this.priceSubmit();
  }

  priceSubmit(): void {
    this.queue.push(new ProjectExportPriceCommand(this.project));
    this.changePacka();
  }

  /** Keeps the sheet as it is, and counts it as up to date. */
  private keepPrice(): void {
    this.project.needPrice = this.project.priceOutdated = false;
    this.changePacka();
  }

  changePacka(): void {
    const { packa, packDescLock } = this.project;
    if (!this.pack || packDescLock) this.calcEnd();
    else if (packa?.modified && !this.config.permission)
      this.ask('包装', '数据已修改，是否覆盖已有包装明细和描述？', this.packaSubmit, this.calcEnd);
    else this.packaSubmit();
  }

  packaSubmit(): void {
    this.calcEnd();
  }

  /** Asks whether to replace what the user has edited, and goes on with the answer. Without a screen it is kept. */
  private ask(title: string, msg: string, replace: () => void, keep: () => void): void {
    const step = (work: () => void) => (): void => {
      try {
        work.call(this);
      } catch (error) {
        this.commandFail(error);
      }
    };
    if (!this.views.cvalert) return keep.call(this);
    const buttons = [
      { label: '覆盖', callback: step(replace) },
      { label: '保留', callback: step(keep) },
    ];
    CVAlert.show(title, msg, null, ...buttons);
  }

  calcEnd(): void {
    this.queue.execute();
  }

  private finish(): void {
    this.logics.project.invalidateCalculate(false);
    this.logics.ruler.updateRulers();
    this.commandEnd();
  }
}

/** In mm; empty for a pane that was never calculated, or isn't made. */
const sizeOf = ({ layout: { height, length } }: PartGlassData): string =>
  length > 0 ? `${MathUtil.float(length, 1)}×${MathUtil.float(height, 1)}` : '';

function resetLayout(module: Module): void {
  const { layout } = module;
  layout.reset();
  if (isPart(module, PartCode.FRAME)) {
    const { area } = module;
    const rect = AreaUtil.calculateContour(area, false)?.rect;
    layout.offsetX = rect?.x ?? 0;
    layout.offsetZ = rect?.y ?? 0;
  } else {
    const start = module.edge?.p1;
    layout.offsetX = start?.x ?? 0;
    layout.offsetZ = start?.y ?? 0;
  }
}
