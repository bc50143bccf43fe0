/*
 * Label records are rebuilt in the plan first, then a refresh in the parts stage gives them views
 * and hands them to the canvas layer. The plan's collection is all that links the two steps, so it
 * must be filled before the refresh is asked for.
 */
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { ClassUtil } from '@edit/framework/core/ClassUtil';
import type { FrameAngleBaleData } from './FrameAngleBaleData';
import { createAngleLabels } from './FrameAngleLabels';
import { showViews } from './showViews';

type LabelView = new (label: FrameAngleBaleData) => object;

/** Drawing frames. */
export class FrameLogic extends DWLogic {
  private readonly labels = new Refresh(RefreshStage.PARTS, () => this.showLabels());

  /** Labels the angles and joints of all frames anew. */
  createFrameAngleBale(): void {
    const plan = this.config.project.data;
    if (!plan) return;
    // Emptied first, or labels of removed frames would stay.
    plan.anguleTexts.clear();
    for (const frame of plan.frames)
      for (const label of createAngleLabels(frame, this.config.setting.hasRigupText))
        plan.anguleTexts.set(label.id, label);
    this.labels.ask();
  }

  private showLabels(): void {
    const layer = this.views.sketch?.text.angulerText;
    if (!layer) return;
    const View = ClassUtil.getClassByName('FrameAngleBaleView') as LabelView | undefined;
    const labels = this.config.project.data?.anguleTexts.toArray() ?? [];
    // A label keeps the view it already has, so repeated refreshes create no second one.
    if (View) for (const label of labels) label.view ??= new View(label);
    showViews(layer, labels);
  }
}
