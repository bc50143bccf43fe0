import type { SchemeRailData } from '@edit/catalog/schemes/SchemeRailData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { FillRail } from '@edit/document/rails/FillRail';
import { RailUtil } from '@edit/document/rails/RailUtil';
import { FanAllAddRailCommand } from '@edit/edits/rails/FanAllAddRailCommand';
import { FanAllDelRailCommand } from '@edit/edits/rails/FanAllDelRailCommand';
import { RailFillChangeHeightCommand } from '@edit/edits/rails/RailFillChangeHeightCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';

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

  /** Shows the sashes of a leaf by themselves. Their panes are calculated first, unless the plan fails its check. */
  displayView(show: boolean, leaf: PartLeafData | null = null): void {
    const { plan, views } = this;
    this.scheme = null;
    if (!show || !leaf || !plan) return this.logics.design.displayView(views.rail, false);
    const open = this.forPlan(() => views.rail?.play(leaf));
    const isReady = (): boolean => !plan.needValidate && !(plan.needCalculate && plan.hasPassed);
    if (isReady()) return open();
    const results = new ProjectResultsCommand(plan);
    results.addEventListener(CommandEvent.COMMAND_END, () => isReady() && open());
    this.execute(results);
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
