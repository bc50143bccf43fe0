import { AngleLabelUtil } from '@edit/calculation/follow/AngleLabelUtil';
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeFrameData } from '@edit/catalog/resources/SchemeFrameData';
import { showViews } from '@edit/controllers/canvas/showViews';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { createView } from '@edit/framework/registries/createView';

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

  /** Adds a frame, or asks where it is to be joined. */
  addFrame(scheme: SchemeFrameData, selected = true): void {
    this.notBuilt('addFrame');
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
