import { AngleLabelUtil } from '@edit/calculation/follow/AngleLabelUtil';
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeFrameData } from '@edit/catalog/resources/SchemeFrameData';
import { showViews } from '@edit/controllers/canvas/showViews';
import { PartCode } from '@edit/document/codes/PartCode';
import { isPart } from '@edit/document/parts/kinds';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { createView } from '@edit/framework/registries/createView';
import { DockUtil } from '@edit/structure/DockUtil';
import { FrameAddCommand } from '@edit/structure/FrameAddCommand';
import { FrameDelCommand } from '@edit/structure/FrameDelCommand';

/** Shapes of frames that can stand beside others, and of those that are always the first. */
const JOINED: readonly string[] = ['square', 'arc', 'missing_bl', 'missing_br', 'missing_tl', 'missing_tr'];
const ALONE: readonly string[] = ['circular', 'ladder_bl', 'ladder_br', 'ladder_tl', 'ladder_tr'];

const SIDE_LETTERS = ['l', 't', 'r', 'b'] as const;

/** Drawing frames. */
export class FrameLogic extends DWLogic {
  private readonly labels = new Refresh(RefreshStage.PARTS, () => this.showLabels());

  /** Labels the angles and joints of all frames anew. */
  createFrameAngleBale(): void {
    const { plan } = this;
    if (plan && AngleLabelUtil.update(plan, this.config.setting.hasRigupText)) this.showAngleLabels();
  }

  showAngleLabels(): void {
    this.labels.ask();
  }

  private showLabels(): void {
    const layer = this.views.sketch?.text.angulerText;
    if (!layer) return;
    const labels = this.plan?.anguleTexts.toArray() ?? [];
    for (const label of labels) label.view ??= createView('FrameAngleBaleView', label);
    showViews(layer, labels);
  }

  /** Adds the first frame, lets one of a free shape be drawn, or asks where another one is to be joined. */
  addFrame(scheme: SchemeFrameData, selected = true): void {
    if (this.presenter.executing || !this.plan) return;
    const { frameAdded } = this.plan;
    const shape = scheme.part?.shape ?? '';
    if (shape === 'free') {
      if (frameAdded) this.logics.select.disselect();
      this.logics.frameFree.drawFreeStart(scheme);
    } else if (!frameAdded) {
      if (JOINED.includes(shape) || ALONE.includes(shape))
        this.execute(new FrameAddCommand(scheme, null, DockUtil.FREE, true, null, selected));
    } else if (JOINED.includes(shape)) this.logics.addOption.displayView(true, scheme, 'frame');
  }

  /** @param frame by default the selected one */
  delFrame(frame: PartFrameData | null = null): void {
    const chosen = frame ?? (this.logics.select.currSelected[0] as PartData | undefined);
    if (!isPart(chosen, PartCode.FRAME)) return;
    const sides = [DockUtil.LEFT, DockUtil.TOP, DockUtil.RIGHT, DockUtil.BOTTOM];
    const [side, ...others] = sides.filter((each) => DockUtil.getNeighbour(chosen, each));
    if (others.length) return void CVPrompt.show('框所直接连接构件多于1个，删除失败！');
    // A corner post needs a frame to stand at.
    const post = side !== undefined && isPart(DockUtil.getNeighbour(chosen, side), PartCode.CORNER);
    if (post && !ProjectUtil.getNearFrame(chosen, SIDE_LETTERS[side]!))
      return void CVPrompt.show('请先删除关联的转角料！');
    this.execute(new FrameDelCommand(chosen));
  }

  /** Builds frames of another product. */
  switchProduct(frames: PartFrameData | readonly PartFrameData[], product: ProductData): void {
    this.notBuilt('switchProduct');
  }
}
