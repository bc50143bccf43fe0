import { LabelLayer } from '../base/LabelLayer';

/** The numbers of parts, each a `BaleItem`. */
export class BaleView2D extends LabelLayer {
  constructor() {
    super();
    this.mouseEnabled = true;
  }
}
