import type { Container } from 'pixi.js';
import { MathUtil } from '@edit/geometry/MathUtil';
import { ZoomLayer } from './ZoomLayer';

/** A text of size 80 is 16 pixels high at every zoom that leaves it room. */
const SHARE = 0.2;
const LARGEST = 10;

/** The scale of labels on the sketch. */
export const labelScale = (inverseZoom: number): number => SHARE * MathUtil.clamp(inverseZoom, 1, LARGEST);

/** A layer of labels that keep their size on the screen. */
export class LabelLayer extends ZoomLayer {
  protected override tellZoom(label: Container): void {
    label.scale.set(labelScale(this.inverseScale));
  }
}
