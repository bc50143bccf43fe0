import { ProjectCalculateCommand } from '@edit/calculation/layout/ProjectCalculateCommand';
import type { SchemeRailData } from '@edit/catalog/schemes/SchemeRailData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { FillRail } from '@edit/document/rails/FillRail';
import { RailUtil } from '@edit/document/rails/RailUtil';
import { FanAllAddRailCommand } from '@edit/edits/rails/FanAllAddRailCommand';
import { FanAllDelRailCommand } from '@edit/edits/rails/FanAllDelRailCommand';
import { RailFillChangeHeightCommand } from '@edit/edits/rails/RailFillChangeHeightCommand';
import type { Command } from '@edit/framework/commands/Command';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { QueueEvent } from '@edit/framework/events/QueueEvent';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { ProjectPreValidateCommand } from '@edit/workflow/ProjectPreValidateCommand';

/** Stacked fills of a sash. */
export class RailLogic extends DWLogic {
  /** The design that clicks on sashes add. */
  private scheme: SchemeRailData | null = null;
  private readonly properties = new Refresh(RefreshStage.PANELS, () => {
    const { rail } = this.views;
    if (rail?.isOpen()) rail.getPropertyFillRail().updatePropertyView();
  });

  /** Shows the properties of the chosen piece anew, while the panel is open. */
  updateProperty(): void {
    this.properties.ask();
  }

  /** @param height of a pane, in mm */
  changeFillHeight(rail: FillRail, height: number): void {
    if (RailUtil.changable(rail.fan, height)) this.execute(new RailFillChangeHeightCommand(rail, Number(height)));
  }

  /** Shows the sashes of a leaf by themselves. Their panes need to be calculated first. */
  displayView(show: boolean, leaf: PartLeafData | null = null): void {
    const { plan, views } = this;
    this.scheme = null;
    if (!show || !leaf || !plan) return this.logics.design.displayView(views.rail, false);
    const open = this.forPlan(() => views.rail?.play(leaf));
    const steps = this.stepsBefore();
    if (!steps.length) return open();
    const { queue } = this.presenter;
    const end = (): void => {
      queue.removeEventListener(QueueEvent.QUEUE_END, end);
      open();
    };
    queue.addEventListener(QueueEvent.QUEUE_END, end);
    for (const step of steps) this.execute(step);
  }

  private stepsBefore(): Command[] {
    const plan = this.plan!;
    if (plan.needValidate) return [new ProjectValidateCommand(plan)];
    return plan.needCalculate ? [new ProjectPreValidateCommand(plan), new ProjectCalculateCommand(plan)] : [];
  }

  /** Lets the user place rails of a design: one click on a sash divides all of its kind in the leaf. */
  addRail(scheme: SchemeRailData): void {
    this.scheme = scheme;
    CVPrompt.show('请点击要添加的扇！');
  }

  /** @returns whether the click on a sash was for the rails */
  take(fan: PartFanData): boolean {
    if (!this.scheme || !RailUtil.addable(fan)) return false;
    this.execute(new FanAllAddRailCommand(fan, this.scheme));
    return true;
  }

  /** Takes the rails out of the leaf's sashes. */
  resetRail(leaf: PartLeafData): void {
    this.execute(new FanAllDelRailCommand(leaf));
  }
}
