import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';
import { RunMode } from '@edit/framework/session/RunMode';
import { CanvasMode } from '@edit/views/pointer/CanvasMode';
import { takePeople } from './people';

/** Takes the open plan off the screen and forgets it. */
export class ProjectCloseCommand extends DWCommand {
  /** @param clearOrder also forgets whom it was made for and the remark on its order */
  constructor(readonly clearOrder = true) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { config, logics, views } = this;
    const { addOption, assist, customer, dealer, frame, planform, select, sketch, text, wallOption } = logics;
    // The next plan isn't to be drawn on by accident, nor to get notes or parts that were meant for this one.
    CanvasMode.stop();
    addOption.cancel();
    wallOption.displayView(false);
    text.designText(false);
    // The views first: they still ask the plan.
    sketch.removeDrager();
    views.sketch?.outLines.removeChildren();
    assist.clear();
    sketch.clear(true);
    sketch.clearImages();
    planform.clear();
    select.disselect();
    config.project.data = null;
    // What was typed for its order and not saved is gone with it.
    config.order.rec.restore();
    if (!this.clearOrder && config.order.data?.people) takePeople(config.order.data.people);
    config.outLineData = null;
    config.yun.projectInfo = null;
    frame.showAngleLabels(); // clears them
    if (!this.clearOrder) return;
    if (config.order.data) assign(config.order.data, { remark: '', people: null });
    if (config.runMode === RunMode.ERP) dealer.clear();
    else dealer.restoreAddress();
    customer.clear();
  }
}
