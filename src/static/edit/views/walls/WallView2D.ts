import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { ZoomLayer } from '../sketch/ZoomLayer';
import type { WallView } from './WallView';

/** Walls, each a `WallView`. */
export class WallView2D extends ZoomLayer {
  constructor() {
    super();
    this.mouseEnabled = true;
  }

  /** Where the heights of the walls are written. */
  get captions(): Rectangle[] {
    return (this.children as WallView[]).flatMap(({ visible, vRuler }) => {
      const { labelBox } = vRuler;
      labelBox.x += vRuler.x;
      return vRuler.text && visible && vRuler.visible ? [labelBox] : [];
    });
  }
}
