import { PartCode } from '@edit/document/codes/PartCode';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import { PartParentVew2D } from './PartParentVew2D';

/** Makes an outline that can be pressed and isn't seen. */
export const UNSEEN = 0.01;
const OUTDATED = 0.8;

/** What fills an opening. */
export class PartLeafView2D extends PartParentVew2D {
  get leaf(): PartLeafData {
    return this.data as PartLeafData;
  }

  override update(): void {
    super.update();
    this.partClear();
    const { leaf } = this;
    const points = leaf.visible && leaf.shapePoints;
    if (points) {
      const sashes = this.parts.some(({ code }) => code === PartCode.FAN);
      if (!this.lineMode) this.outline(this, points).fill({ color: sashes ? 0xffffff : 0xff0000, alpha: UNSEEN });
      if (this.selected) this.outline(this.shape, points).hairline(this.borderColor);
    }
    if (leaf.disabled) this.alpha = 0.1;
    else this.alpha = leaf.scheme?.ispublish ? 1 : OUTDATED;
  }
}
