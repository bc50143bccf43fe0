import { EdgeUtil } from '@edit/calculation/graph/EdgeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Edges, and the marks that the validation leaves on them. */
export class EdgeLogic extends DWLogic {
  /** To be called after vertices have moved. */
  updateArcsCenter(): void {
    EdgeUtil.updateArcsCenter(this.plan);
  }

  clearTips(): void {
    this.views.sketch?.edgeView.removeChildren();
  }

  /** Marks a bar that lacks its profile. */
  drawProfileTip(bar: PartSectionData): void {
    this.notBuilt('drawProfileTip');
  }

  /** Marks an edge that lacks edge materials. */
  analyzeEdge(edge: EdgeData): void {
    this.notBuilt('analyzeEdge');
  }
}
