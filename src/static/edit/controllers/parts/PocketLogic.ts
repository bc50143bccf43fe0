import type { BordureData } from '@edit/document/parts/BordureData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Journal } from '@edit/framework/records/Journal';

/** The casing around the opening in the wall. */
export class PocketLogic extends DWLogic {
  /** That of the main frame, unless the plan is a partial one without it. */
  get bordure(): BordureData | null {
    const frame = this.config.project.data?.mainFrame ?? null;
    return PartUtil.inHost(frame) ? (frame?.bordure ?? null) : null;
  }

  set bordure(value: BordureData | null) {
    const frame = this.config.project.data?.mainFrame;
    if (frame) frame.bordure = value;
  }

  /** Takes over the size of the hole in the wall. */
  init(): void {
    const { bordure } = this;
    const plan = this.config.project.data;
    if (!bordure || !plan) return;
    const { holeWidth, holeHeight, holeThickness } = plan;
    Object.assign(bordure, { holeWidth, holeHeight, holeThickness });
  }

  /** Brings the casing in line with the main frame and its order options. */
  update(): void {
    const plan = this.config.project.data;
    if (!plan) return;
    this.init();
    Journal.assign(plan, 'hasPocket', plan.bordureable);
    if (!plan.hasPocket || this.bordure) return;
    this.bordure = OrderOptionUtil.createBordure(plan.mainFrame);
    this.init();
  }
}
