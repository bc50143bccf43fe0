import { AngleLabelUtil } from '@edit/calculation/follow/AngleLabelUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { ClassUtil } from '@edit/framework/core/ClassUtil';
import type { FrameAngleBaleData } from '@edit/document/parts/FrameAngleBaleData';
import { showViews } from '@edit/controllers/canvas/showViews';

type LabelView = new (label: FrameAngleBaleData) => object;

/** Drawing frames. */
export class FrameLogic extends DWLogic {
  private readonly labels = new Refresh(RefreshStage.PARTS, () => this.showLabels());

  /** Labels the angles and joints of all frames anew. */
  createFrameAngleBale(): void {
    const plan = this.config.project.data;
    if (plan && AngleLabelUtil.update(plan, this.config.setting.hasRigupText)) this.showAngleLabels();
  }

  showAngleLabels(): void {
    this.labels.ask();
  }

  private showLabels(): void {
    const layer = this.views.sketch?.text.angulerText;
    if (!layer) return;
    const View = ClassUtil.getClassByName('FrameAngleBaleView') as LabelView | undefined;
    const labels = this.config.project.data?.anguleTexts.toArray() ?? [];
    if (View) for (const label of labels) label.view ??= new View(label);
    showViews(layer, labels);
  }
}
