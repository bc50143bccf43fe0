import type { Container } from 'pixi.js';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { ZoomLayer } from '../sketch/ZoomLayer';
import { CircleHandle } from './CircleHandle';

/** Handles that keep their size on the screen. */
export class VertexContainer extends ZoomLayer {
  /** The room that those shown take up, in mm. */
  get dots(): Rectangle[] {
    const { left, top, width, height } = CircleHandle.DOT;
    const dots: Rectangle[] = [];
    for (const { scale, visible, x, y } of this.children)
      if (visible) dots.push(new Rectangle(x + left * scale.x, y + top * scale.x, width * scale.x, height * scale.x));
    return dots;
  }

  protected override tellZoom(handle: Container): void {
    handle.scale.set(this.inverseScale);
  }
}
