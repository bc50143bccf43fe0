import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWSprite } from '../canvas/DWSprite';

/** The board on which outlines and mullions are drawn point by point. It covers the whole sketch and all parts on it. */
export class FreeCanvas extends DWSprite {
  constructor() {
    super();
    this.mouseEnabled = true;
    this.rect(0, 0, DesignConsts.SKETCH_W, DesignConsts.SKETCH_H).fill({ color: 0xf0f0f0, alpha: 0.4 });
  }
}
