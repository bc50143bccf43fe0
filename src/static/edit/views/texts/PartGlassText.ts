import type { PartFillData } from '@edit/document/fills/PartFillData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { assign } from '@edit/framework/records/assign';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { LABEL_BOX } from '../canvas/LABEL_BOX';
import { PaneText } from './PaneText';

/** Panes less than half as wide as tall take a long text upright. */
const NARROW = 0.5;

/** Says what a glass is made of, or that it is left out. Its owner puts it into the middle of the pane, `h5bounds`. */
export class PartGlassText extends PaneText {
  /** Left free by a wrapped text, in mm. */
  protected margin = 150;

  private isTurned = false;

  constructor() {
    super();
    assign(this.txt, { ...LABEL_BOX, background: true, backgroundAlpha: 0.8, size: 70 });
  }

  /** What is wider than the pane is turned in a narrow one, and wraps where it still doesn't fit. */
  override draw(text = '', textColor = 0, size = 70): void {
    const { txt, margin, h5bounds: pane } = this;
    txt.textColor = textColor;
    txt.size = size;
    txt.wordWrap = false;
    this.isTurned = false;
    this.turn(false);
    super.draw(text.trim());
    if (!text || !pane) return;
    const [width, height] = [pane.right - pane.left, pane.bottom - pane.top];
    if (txt.width <= width) return;
    this.isTurned = this.turn(true);
    const room = this.isTurned ? height : width;
    if (txt.width > room) txt.wrap(room > margin ? room - margin : room / 2);
  }

  /** From afar a name that has room in its pane may have none. */
  turn(upright: boolean): boolean {
    const { h5bounds: pane, isTurned } = this;
    if (upright && (isTurned || !pane || (pane.right - pane.left) / (pane.bottom - pane.top) >= NARROW)) return false;
    this.rotation = upright || isTurned ? Math.PI / 2 : 0;
    return true;
  }

  /** Its glass, where that doesn't fill the pane's box. */
  private get shaped(): PartFillData | null {
    const { glass = this.data } = this.data as { glass?: object | null };
    const fill = glass as Partial<PartFillData> | null;
    return fill?.area && !AreaUtil.isRectangle(fill.area) ? (fill as PartFillData) : null;
  }

  /** The symbol of a shaped pane stands in its own middle, not in that of its box; so does the name, unless it was moved. */
  override *ways(home: Rectangle): Generator<PointLike> {
    const { h5bounds: pane } = this;
    const from = RectangleUtil.getCenter(home);
    const center = pane && Point.distance(from, RectangleUtil.getCenter(pane)) < 1 && this.shaped?.fan?.shapeCenter;
    const [dx, dy] = center ? [center.x - from.x, center.y - from.y] : [0, 0];
    for (const { x, y } of super.ways(new Rectangle(home.x + dx, home.y + dy, home.width, home.height)))
      yield { x: x + dx, y: y + dy };
  }

  suits(box: Rectangle): boolean {
    const outline = this.shaped?.shapePoints;
    return !outline || Polygon2DUtil.nexusPoint(new Polygon2D(outline), RectangleUtil.getCenter(box)) > 0;
  }
}
