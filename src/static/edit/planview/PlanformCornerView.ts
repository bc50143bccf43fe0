import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Figure } from './Figure';
import { PlanformText } from './PlanformText';

/** A corner post: the wedge between two frames that turn, or a piece that runs on straight. */
export class PlanformCornerView extends Figure {
  constructor(corner: PartCornerData) {
    super();
    const { bl, br, oc, ol, or, rect, tl, tr } = corner.layout.bound2d!;
    this.polygon(rect ? [bl, br, tr, tl] : [oc, ol, or], { width: 20, color: DesignConsts.PLANFORM_LINE_COLOR });
    const { angle } = corner;
    if (rect || angle % 90 === 0) return;
    // Inside the turn, as far from the pivot as the wedge is deep, twice.
    const outer = Point2DUtil.interpolate(ol, or, 0.5);
    const at = { x: 3 * oc.x - 2 * outer.x, y: 3 * oc.y - 2 * outer.y };
    this.letter({ text: `${angle}°`, at, size: 14 * PlanformText.SCALE, color: PlanformText.INK });
  }
}
