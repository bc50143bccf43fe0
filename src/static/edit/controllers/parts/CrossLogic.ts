import { AreaCode } from '@edit/codes/AreaCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { CrossCutData, type CutAxis } from '@edit/planview/CrossCutData';
import { ProjectVaildateSapwoodCommand } from '@edit/quotation/check/ProjectVaildateSapwoodCommand';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';
import { CanvasMode } from '@edit/views/pointer/CanvasMode';

const INSIDE = 1;

/** Cuts through the design: which profiles meet a line, in their order. */
export class CrossLogic extends DWLogic {
  private mode: CanvasMode | null = null;

  /** Lets the user click where the design is cut. @param direction "h" or "v" */
  cross(direction: 'h' | 'v' = 'h'): void {
    const { plan } = this;
    if (!plan) return;
    const load = new ProjectPreValidateCommand(plan);
    load.addEventListener(CommandEvent.COMMAND_END, () => {
      if (plan !== this.plan) return;
      this.execute(new ProjectVaildateSapwoodCommand(plan));
      this.wait(direction === 'h' ? 'y' : 'x');
    });
    this.execute(load);
  }

  /** A guide line follows the pointer until a click inside a frame. */
  private wait(axis: CutAxis): void {
    const { assist } = this.logics;
    this.mode = CanvasMode.start({
      hover: (_hit, at) => {
        assist.clearAssist();
        assist.move(at, axis);
        const opening = this.findOpening(at);
        if (opening) assist.tellSides(opening.bounds, at, axis);
      },
      click: (_hit, at) => this.cut(axis, at),
      rightClick: () => this.cancel(),
      end: () => assist.clearAssist(),
    });
  }

  /** Of the frame at a place. */
  private findOpening(at: PointLike): AreaData | undefined {
    const tops = this.plan?.areas.toArray().filter(({ code }) => code === AreaCode.TOP);
    return tops?.find(({ shape }) => Shape2DUtil.nexusPoint(shape, at) === INSIDE);
  }

  private cut(axis: CutAxis, at: PointLike): void {
    if (!this.findOpening(at)) return;
    this.cancel();
    const cut = new CrossCutData(this.plan!, axis, at[axis]);
    if (!cut.crosses.length) return void CVPrompt.show('该位置没有剖面！');
    this.displayView(true);
    this.views.cross?.setData(cut);
  }

  cancel(): void {
    this.mode?.end();
    this.mode = null;
  }

  displayView(visible: boolean): void {
    this.logics.design.displayView(this.views.cross, visible);
  }
}
