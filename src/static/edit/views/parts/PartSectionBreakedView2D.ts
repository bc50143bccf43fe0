import type { PartSectionFrameData } from '@edit/document/frames/PartSectionFrameData';
import { PartSectionView2D } from './PartSectionView2D';
import type { PartView2D } from './PartView2D';

/** A bar that may be divided into pieces, which are then drawn in its place. */
export class PartSectionBreakedView2D extends PartSectionView2D {
  override update(): void {
    const { visible, children, divided } = this.section as PartSectionFrameData;
    if (!visible || children?.length || divided) this.show(null);
    else this.show(this.section.shapePoints);
    for (const { view } of (visible && children) || [])
      if ((view as PartView2D | null)?.parent) (view as PartView2D).update();
  }
}
