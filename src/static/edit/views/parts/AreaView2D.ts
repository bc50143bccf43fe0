import type { AreaData } from '@edit/document/graph/AreaData';
import { DWSprite } from '../canvas/DWSprite';

/** The white ground of an opening, which hides the grid. */
export class AreaView2D extends DWSprite {
  constructor(public data: AreaData) {
    super();
    this.mouseEnabled = true;
  }

  update(): void {
    const { shapePoints } = this.data;
    const { debug } = this.config;
    this.redrawOutline(shapePoints, [debug], () => this.fill(debug ? { color: 0xff0000, alpha: 0.1 } : 0xffffff));
  }
}
