import { PartCode } from '@edit/codes/PartCode';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartParentVew2D } from '../parts/PartParentVew2D';

/** Makes an outline that can be pressed and isn't seen. */
export const UNSEEN = 0.01;
const OUTDATED = 0.8;

/** What fills an opening. */
export class PartLeafView2D extends PartParentVew2D<PartLeafData> {
  get leaf(): PartLeafData {
    return this.data!;
  }

  override update(): void {
    super.update();
    const { leaf, shape, lineMode, borderColor } = this;
    const points = leaf.visible ? leaf.shapePoints : null;
    if (points && !lineMode) {
      const color = this.parts.some(({ code }) => code === PartCode.FAN) ? 0xffffff : 0xff0000;
      this.redrawOutline(points, [color], () => this.fill({ color, alpha: UNSEEN }));
    } else this.clear();
    if (points && this.selected) shape.redrawOutline(points, [], () => shape.hairline(borderColor));
    else shape.clear();
    if (leaf.disabled) this.alpha = 0.1;
    else this.alpha = leaf.scheme?.ispublish ? 1 : OUTDATED;
  }
}
