import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Figure } from './Figure';
import { PlanformText } from './PlanformText';
import type { TakenSpace } from './TakenSpace';
import type { TextLayer } from './TextLayer';

/** A corner post: the wedge between two frames that turn, or a piece that runs on straight. */
export class PlanformCornerView extends Figure {
  constructor(readonly corner: PartCornerData) {
    super();
    const { bl, br, oc, ol, or, rect, tl, tr } = corner.layout.bound2d!;
    this.polygon(rect ? [bl, br, tr, tl] : [oc, ol, or], { width: 20, color: DesignConsts.PLANFORM_LINE_COLOR });
  }

  /** Writes the angle inside the turn, unless it is a right one. */
  drawAngle(texts: TextLayer, taken: TakenSpace): void {
    const { angle, layout } = this.corner;
    const { oc, ol, or, rect } = layout.bound2d!;
    if (rect || angle % 90 === 0) return;
    const outer = Point2DUtil.interpolate(ol, or, 0.5);
    // Beyond the pivot, twice as far away as the wedge is deep.
    const text = texts.add(new Figure()).moveTo({ x: 3 * oc.x - 2 * outer.x, y: 3 * oc.y - 2 * outer.y });
    const size = PlanformText.SIZE * texts.pixel;
    text.letter({ text: `${angle}°`, at: { x: 0, y: 0 }, size, color: PlanformText.INK });
    taken.settle(text, Point2DUtil.angle(outer, oc), true);
  }
}
