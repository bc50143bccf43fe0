import { LabelLayer } from '../sketch/LabelLayer';

/** The numbers of parts, each a `BaleItem`. */
export class BaleView2D extends LabelLayer {
  constructor() {
    super();
    this.mouseEnabled = true;
  }
}
