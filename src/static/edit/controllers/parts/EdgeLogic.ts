import { SapwoodType } from '@edit/codes/SapwoodType';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc } from '@edit/document/graph/kinds';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { PointLike } from '@edit/geometry/plane/Point';

const NO_PROFILE = 0xffff00;
const NO_MATERIAL = 0xff0000;
/** Between marks on one edge, in mm. */
const APART = 50;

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
    if (!bar.edge) return;
    const { x, y } = middleOf(bar.edge);
    this.views.sketch?.edgeView.drawProfileTip(NO_PROFILE, x, y, bar);
  }

  /** Marks an edge for each edge material that it lacks. Those between sash and transfer frame stand beside each other. */
  analyzeEdge(edge: EdgeData): void {
    const { x, y } = middleOf(edge);
    const mark = (kind: number, track: number, along = 0): void => {
      const [left, up] = edge.direction === 'horizontal' ? [along, 0] : [0, along];
      this.views.sketch?.edgeView.drawTip(NO_MATERIAL, x - left, y - up, edge, null, track, kind);
    };
    const { [SapwoodType.FRAME_OUTSIDE]: outside, hasEmpty: _, ...others } = edge.sapwoods;
    if (outside === false) mark(SapwoodType.FRAME_OUTSIDE, 1);
    for (const [kind, byTrack] of Object.entries(others)) {
      const missing = Object.entries(byTrack ?? {}).filter(([, found]) => !found);
      missing.forEach(([track], i) =>
        mark(Number(kind), Number(track), Number(kind) === SapwoodType.FRAME_TRANSFER ? (i + 1) * APART : 0),
      );
    }
  }
}

const middleOf = (edge: EdgeData): PointLike => (isArc(edge) ? EdgeUtil.retrieveArcAssist(edge) : edge.lineCenter);
