import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { ClassUtil } from '@edit/framework/core/ClassUtil';
import { FrameAngleBaleData } from '@edit/controllers/texts/FrameAngleBaleData';
import { type AngleLabel, createAngleLabels } from '@edit/controllers/texts/FrameAngleLabels';
import { showViews } from '@edit/controllers/canvas/showViews';

type LabelView = new (label: FrameAngleBaleData) => object;

/** Drawing frames. */
export class FrameLogic extends DWLogic {
  private readonly labels = new Refresh(RefreshStage.PARTS, () => this.showLabels());

  /** Labels the angles and joints of all frames anew. Labels that still hold stay. */
  createFrameAngleBale(): void {
    const plan = this.config.project.data;
    if (!plan) return;
    const labels = plan.frames.flatMap((frame) => createAngleLabels(frame, this.config.setting.hasRigupText));
    const old = plan.anguleTexts.toArray();
    if (labels.length === old.length && labels.every((label, i) => isSame(label, old[i]!))) return;
    plan.anguleTexts.clear();
    for (const { part, ...values } of labels) {
      const label = Object.assign(new FrameAngleBaleData(values), { part });
      plan.anguleTexts.set(label.id, label);
    }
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

const isSame = (a: AngleLabel, b: FrameAngleBaleData): boolean =>
  a.part === b.part && a.label === b.label && a.x === b.x && a.y === b.y && a.sumAxis === b.sumAxis;
