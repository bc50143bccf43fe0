/*
 * Draws the bar of a corner post, or clears its shape while the section is hidden or has no
 * points. `update` fetches the outline, and `draw` settles the look before passing a drawing
 * callback to the shape.
 */
import type { PartSectionCornerData } from '@edit/document/corners/PartSectionCornerData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { colourPicture } from '../parts/catalogPictures';
import { barAngle, fillBar } from '../parts/PartSectionView2D';
import { PartView2D } from '../parts/PartView2D';

/** The bar of a corner post. */
export class PartSectionCornerView2D extends PartView2D<PartSectionCornerData> {
  get section(): PartSectionCornerData {
    return this.data!;
  }

  override get fillColor(): number {
    return this.selected ? 0xcccccc : 0xeeeeee;
  }

  override update(): void {
    const points = this.section.visible && this.section.shapePoints;
    if (points) this.draw(points);
    else this.shape.clear();
  }

  draw(points: readonly PointLike[]): void {
    const { shape, lineMode, fillColor, borderColor } = this;
    const picture = this.config.setting.planaSketch ? colourPicture(this.section.colors?.a) : null;
    // Without a picture no angle is worked out, and the falsy `picture` itself goes into the list
    // below.
    const along = picture && barAngle(points);
    shape.redrawOutline(points, [lineMode, fillColor, picture, along, borderColor], () => {
      // In line mode the bar stays unfilled and gets only its edge.
      if (!lineMode) fillBar(shape, points, picture ?? fillColor);
      shape.hairline(borderColor);
    });
  }
}
