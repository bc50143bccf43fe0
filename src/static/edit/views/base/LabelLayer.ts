import type { Container } from 'pixi.js';
import { MathUtil } from '@edit/geometry/MathUtil';
import { DWSprite } from './DWSprite';

/** A text of size 80 is 16 pixels high at every zoom that leaves it room. */
const SHARE = 0.2;
const LARGEST = 10;

/** The scale of labels on the sketch. */
export const labelScale = (inverseZoom: number): number => SHARE * MathUtil.clamp(inverseZoom, 1, LARGEST);

/** A layer of labels that keep their size on the screen. */
export class LabelLayer extends DWSprite {
  override readonly discriminator: readonly string[] = ['IInverseScale'];
  private zoom = 1;

  constructor() {
    super();
    this.on('childAdded', (label: Container) => label.scale.set(labelScale(this.zoom)));
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    for (const label of this.children) label.scale.set(labelScale(value));
  }
}
