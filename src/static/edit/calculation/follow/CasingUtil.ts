import type { BordureData } from '@edit/document/parts/BordureData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** The casing around the opening in the wall. */
export class CasingUtil extends NoInstance {
  /** That of the main frame, unless the plan is a partial one without it. */
  static retrieve(plan: ProjectData | null): BordureData | null {
    const frame = plan?.mainFrame ?? null;
    return PartUtil.inHost(frame) ? (frame?.bordure ?? null) : null;
  }

  /** Takes over the size of the hole in the wall. */
  static fit(plan: ProjectData): void {
    const casing = CasingUtil.retrieve(plan);
    const { holeWidth, holeHeight, holeThickness } = plan;
    if (casing) Object.assign(casing, { holeWidth, holeHeight, holeThickness });
  }

  /** Brings the casing in line with the main frame and its order options. */
  static update(plan: ProjectData): void {
    CasingUtil.fit(plan);
    plan.hasPocket = plan.bordureable;
    const { mainFrame } = plan;
    if (!plan.hasPocket || !mainFrame || CasingUtil.retrieve(plan)) return;
    mainFrame.bordure = OrderOptionUtil.createBordure(mainFrame);
    CasingUtil.fit(plan);
  }
}
