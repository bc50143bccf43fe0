/*
 * Shows a mesh through its child parts or, when it has none, draws it from its own outline. Each
 * update clears first, so an early return leaves no old drawing behind.
 */
import type { PartGauzeData } from '@edit/document/fills/PartGauzeData';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { H5Shape } from '../canvas/H5Shape';
import { fillPicture } from '../parts/catalogPictures';
import { PartParentVew2D } from '../parts/PartParentVew2D';
import { drawPicture } from './drawPicture';

/** A security mesh. */
export class PartGauzeView2D extends PartParentVew2D<PartGauzeData> {
  readonly cover = new H5Shape();

  constructor(part: PartGauzeData | null = null) {
    super(part);
    // Presses on the children count for the mesh itself.
    this.mouseChildren = false;
    this.addChildAt(this.cover, 0);
  }

  get gauze(): PartGauzeData {
    return this.data!;
  }

  override get fillColor(): number {
    return 0xff0000;
  }

  override update(): void {
    this.partClear();
    const { gauze } = this;
    if (!gauze.visible) return;
    if (this.parts.length) return this.updateChildren();
    const points = gauze.shapePoints;
    if (!points) return;
    const picture = fillPicture(gauze.profile);
    // Only null brings the red fill at 0.3; an undefined picture leaves the mesh unfilled.
    if (picture) drawPicture(this.cover, picture, points);
    else if (picture === null) this.outline(this.shape, points).fill({ color: this.fillColor, alpha: 0.3 });
    if (!this.selected) return;
    // The stroke straddles its path, so the outline grows by half the thickness: at 4, it moves
    // out by 2.
    const around = Polygon2DUtil.increase(new Polygon2D(points), this.borderThickness / 2).vertexes;
    this.outline(this.shape, around).stroke({ width: this.borderThickness, color: this.borderColor });
  }

  override partClear(): void {
    super.partClear();
    this.cover.clear();
  }
}
