import { EdgeUtil } from '@edit/calculation/graph/EdgeUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Edges, and the marks that the validation leaves on them. */
export class EdgeLogic extends DWLogic {
  /** To be called after vertices have moved. */
  updateArcsCenter(): void {
    EdgeUtil.updateArcsCenter(this.config.project.data);
  }

  clearTips(): void {
    this.views.sketch?.edgeView.removeChildren();
  }
}
