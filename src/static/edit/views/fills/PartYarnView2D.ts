import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { GraphicsUtil } from '../canvas/GraphicsUtil';
import { fillPicture } from '../parts/catalogPictures';
import { PartParentVew2D } from '../parts/PartParentVew2D';

/** Share of the screen that its threads are drawn on. */
const BAND = 0.333;
/** From the upper edge to the first thread, in mm. */
const HEM = 8;

/** An insect screen: threads on its lower third, or on the upper one when it runs on the last track. */
export class PartYarnView2D extends PartParentVew2D<PartYarnData> {
  get yarn(): PartYarnData {
    return this.data!;
  }

  override get fillColor(): number {
    return 0xff0000;
  }

  override update(): void {
    this.partClear();
    const { yarn } = this;
    if (!yarn.visible) return;
    if (this.parts.length) return this.updateChildren();
    const points = yarn.shapePoints;
    if (!points || !yarn.fan || yarn.fan.rail) return;
    if (this.selected) {
      const around = Polygon2DUtil.increase(new Polygon2D(points), this.borderThickness).vertexes;
      this.outline(this, around).stroke({ width: 2, color: this.borderColor });
    }
    const picture = yarn.yarnInvalid ? null : fillPicture(yarn.profile);
    if (picture) this.drawThreads(ShapeUtil.calcRect(points));
    else if (picture === null) this.outline(this.shape, points).fill({ color: this.fillColor, alpha: 0.3 });
  }

  private drawThreads({ left, top, right, bottom, height }: Rectangle): void {
    const upper = this.yarn.track === this.yarn.leaf?.numTracks;
    const [from, to] = upper ? [top + HEM, top + BAND * height] : [bottom - BAND * height, bottom];
    const step = GraphicsUtil.spacing(Math.max(right - left, height), this.config.sapYarn);
    const rows: number[] = [];
    for (let y = top + HEM; y <= to; y += step) if (y >= from) rows.push(y);
    // Within the pane the threads end at the last one across them.
    const [first, last] = upper ? [from, rows.at(-1) ?? to] : [rows[0] ?? from, to];
    for (let x = left; x <= right; x += step) this.shape.moveTo(x, first).lineTo(x, last);
    for (const y of rows) this.shape.moveTo(left, y).lineTo(right, y);
    this.shape.stroke({ width: 2, color: 0x000666 });
  }
}
