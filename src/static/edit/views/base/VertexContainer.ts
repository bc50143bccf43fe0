import { DWSprite } from './DWSprite';

/** Handles that keep their size on the screen. */
export class VertexContainer extends DWSprite {
  private scaled = 1;

  get inverseScale(): number {
    return this.scaled;
  }

  set inverseScale(value: number) {
    this.scaled = value;
    for (const child of this.children) child.scale.set(value);
  }
}
