import { DWSprite } from '../base/DWSprite';

/** Walls, each a `WallView`. They and their sizes grow with the zoom. */
export class WallView2D extends DWSprite {
  override readonly discriminator: readonly string[] = ['IInverseScale'];
  readonly inverseScale = 1;

  constructor() {
    super();
    this.mouseEnabled = true;
  }
}
