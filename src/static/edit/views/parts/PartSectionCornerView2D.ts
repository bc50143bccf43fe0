/*
 * Draws a corner post's bar into the shape layer that the base view provides. Each update clears
 * that layer first, so a section that is hidden or has no points leaves nothing behind. A line
 * mode other than 0 leaves out the fill, and the hairline alone remains.
 */
import type { PartSectionCornerData } from '@edit/document/parts/PartSectionCornerData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { fillBar } from './PartSectionView2D';
import { PartView2D } from './PartView2D';

/** The bar of a corner post. */
export class PartSectionCornerView2D extends PartView2D {
  get section(): PartSectionCornerData {
    return this.data as PartSectionCornerData;
  }

  override get fillColor(): number {
    return this.selected ? 0xcccccc : 0xeeeeee;
  }

  override update(): void {
    this.shape.clear();
    const points = this.section.visible && this.section.shapePoints;
    if (points) this.draw(points);
    // Called for a hidden section too, after the shape has reached its new state.
    this.publishCheck();
  }

  draw(points: readonly PointLike[]): void {
    const picture = this.config.setting.planaSketch && this.section.colors?.a?.diffuseData;
    this.outline(this.shape, points);
    if (!this.lineMode) fillBar(this.shape, points, picture, this.fillColor);
    this.shape.hairline(this.borderColor);
  }
}
