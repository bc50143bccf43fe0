import { AngleLabelUtil } from '@edit/calculation/follow/AngleLabelUtil';
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeFrameData } from '@edit/catalog/resources/SchemeFrameData';
import { showViews } from '@edit/controllers/canvas/showViews';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { createView } from '@edit/framework/registries/createView';
import { DockUtil } from '@edit/structure/DockUtil';
import { FrameAddCommand } from '@edit/structure/FrameAddCommand';

/** Shapes of frames that can stand beside others, and of those that are always the first. */
const JOINED: readonly string[] = ['square', 'arc', 'missing_bl', 'missing_br', 'missing_tl', 'missing_tr'];
const ALONE: readonly string[] = ['circular', 'ladder_bl', 'ladder_br', 'ladder_tl', 'ladder_tr'];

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
    this.notBuilt('delFrame');
  }

  /** Builds frames of another product. */
  switchProduct(frames: PartFrameData | readonly PartFrameData[], product: ProductData): void {
    this.notBuilt('switchProduct');
  }
}
