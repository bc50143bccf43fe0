import { DWSprite } from '../base/DWSprite';

/** The numbers of parts, each a `BaleItem`. */
export class BaleView2D extends DWSprite {
  constructor() {
    super();
    this.mouseEnabled = true;
  }
}
