import type { Container } from 'pixi.js';
import { ZoomLayer } from '../sketch/ZoomLayer';

/** Handles that keep their size on the screen. */
export class VertexContainer extends ZoomLayer {
  protected override tellZoom(handle: Container): void {
    handle.scale.set(this.inverseScale);
  }
}
