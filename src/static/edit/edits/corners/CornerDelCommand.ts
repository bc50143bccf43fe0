import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { DockUtil } from '../frames/DockUtil';
import { CornerPlacement } from './CornerPlacement';

/** Removes a corner post. The caller makes sure that it doesn't stand between two others. */
export class CornerDelCommand extends DWCommand {
  constructor(readonly corner: PartCornerData) {
    super();
  }

  override processExecute(): void {
    const { corner, logics } = this;
    const plan = this.plan!;
    const { edge } = corner;
    PartTextUtil.remove(PartTextUtil.getCorner(corner));
    const upright = corner.shape === CornerPlacement.UPRIGHT;
    for (const side of upright ? [DockUtil.LEFT, DockUtil.RIGHT] : [DockUtil.TOP, DockUtil.BOTTOM])
      DockUtil.join(corner, side, null);
    PartUtil.removeData(corner);
    if (edge) EdgeUtil.removeData(edge);
    for (const end of [edge?.p1, edge?.p2]) if (end) VertexUtil.removeData(end);
    if (corner.main) {
      const free = plan.corners.filter(({ isFree }) => isFree).sort((a, b) => a.index - b.index);
      if (free[0]) free[0].main = true;
    }
    plan.hostIDs = plan.hostIDs.filter((id) => id !== corner.id);
    logics.select.disselect();
    logics.project.updateDesign();
  }
}
