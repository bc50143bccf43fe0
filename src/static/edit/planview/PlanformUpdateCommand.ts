import { childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { boxCorners, cornersOf, isLettering } from './Figure';
import { PlanformCornerView } from './PlanformCornerView';
import { PlanformFrameView } from './PlanformFrameView';
import { type FrameEntry, PlanformLayoutUtil } from './PlanformLayoutUtil';
import { drawMetals } from './drawMetals';
import { PlanformRulers } from './PlanformRulers';
import type { PlanformStage } from './PlanformStage';
import { TakenSpace } from './TakenSpace';

/** Between a text and a line that makes way for it, in letters. */
const AIR = 0.3;

/** Draws the open plan as seen from above. */
export class PlanformUpdateCommand extends DWCommand {
  /** Of the pictures that are stored. */
  static readonly PIXEL = 1 / 0.12;

  /**
   * @param hostIDs frames and posts that the picture is made for; left out, it shows the whole plan with its runs
   * @param pixel of the picture, in mm: texts are sized by it
   */
  constructor(
    private readonly stage: PlanformStage,
    private readonly hostIDs: readonly string[] = [],
    private readonly pixel = PlanformUpdateCommand.PIXEL,
  ) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { plan, stage } = this;
    stage.clear();
    stage.pixel = this.pixel;
    if (!plan?.mainFrame) return;
    const isMirrored = plan.mainFrame.product?.angle === 2;
    stage.allView.scaleY = isMirrored ? -1 : 1;
    for (const label of [stage.labelRoomIn, stage.labelRoomOut]) {
      label.angle = isMirrored ? 2 : 1;
      label.visible = true;
    }
    for (const module of plan.modules) module.layout.bound2d = null;
    for (const module of plan.modules) PlanformLayoutUtil.calculateLayout(module);
    this.drawModules(plan);
  }

  private drawModules(plan: ProjectData): void {
    const { config, hostIDs, stage } = this;
    const isShown = ({ id }: PartData): boolean =>
      !hostIDs.length || !config.setting.splitTopViewImg || hostIDs.includes(id);
    // Modules without a way to the main frame have no place.
    const shown = plan.modules.filter((module) => module.layout.bound2d && isShown(module));
    const corners: PlanformCornerView[] = [];
    // Frames lie over the posts between them.
    for (const module of shown)
      if (isPart(module, PartCode.CORNER)) corners.push(stage.container.add(new PlanformCornerView(module)));
    const views = new Map<PartFrameData, PlanformFrameView>();
    for (const module of shown)
      if (isPart(module, PartCode.FRAME))
        views.set(module, stage.container.add(new PlanformFrameView(entryOf(module))));
    this.drawTexts(plan, views, corners);
  }

  /** Each text keeps clear of the drawing and of those before it. */
  private drawTexts(
    plan: ProjectData,
    views: ReadonlyMap<PartFrameData, PlanformFrameView>,
    corners: readonly PlanformCornerView[],
  ): void {
    const { hostIDs, stage } = this;
    const { planformFontBold, TopViewImgMetalName } = this.config.setting;
    const taken = new TakenSpace(this.pixel);
    for (const shape of stage.container.flatten())
      if ('points' in shape && shape.points.length > 2) taken.take(shape.points);
    const frames = [...views.values()];
    for (const { strip } of frames) taken.take(strip);
    const texts = frames.flatMap((view) => {
      const names = { ofItems: TopViewImgMetalName, hidden: view.frame.bom?.isShowMetalsName === 1 };
      return view.fans.flatMap((fan) => drawMetals(plan, fan, view, stage.texts, taken, names));
    });
    new PlanformRulers(plan, views, stage.rulers).draw(!hostIDs.length);
    for (const ruler of stage.rulers.children)
      taken.take(boxCorners(ruler.bounds!).map((corner) => ruler.matrix.apply(corner)));
    for (const corner of corners) corner.drawAngle(stage.texts, taken);
    for (const view of frames)
      if (view.frame.bom?.planformLeafNames ?? true)
        texts.push(...view.drawLeafTexts(plan, stage.texts, taken, planformFontBold));
    const written = [stage.rulers, stage.texts].flatMap((layer) => layer.flatten().filter(isLettering));
    const boxes = written.map((text) => cornersOf(text, AIR));
    for (const text of texts) text.drawLine(stage.lines, boxes);
  }
}

const entryOf = (part: PartFrameData): FrameEntry => ({
  part,
  leafs: childrenOf(part, PartCode.LEAF).map((leaf) => ({ part: leaf, fans: childrenOf(leaf, PartCode.FAN) })),
  sticks: childrenOf(part, PartCode.STICK).filter(({ edge }) => edge?.direction === 'vertical'),
});
