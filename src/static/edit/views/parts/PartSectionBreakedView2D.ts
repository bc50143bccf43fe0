import type { PartSectionFrameData } from '@edit/document/parts/PartSectionFrameData';
import type { PartView2D } from './PartView2D';
import { PartSectionView2D } from './PartSectionView2D';

/** A bar that may be divided into pieces, which are then drawn in its place. */
export class PartSectionBreakedView2D extends PartSectionView2D {
  override update(): void {
    this.shape.clear();
    const { visible, children, divided, shapePoints } = this.section as PartSectionFrameData;
    if (visible && children?.length) {
      for (const { view } of children) if ((view as PartView2D | null)?.parent) (view as PartView2D).update();
    } else if (visible && !divided && shapePoints) this.draw(shapePoints);
    this.publishCheck();
  }
}
