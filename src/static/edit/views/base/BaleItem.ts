import type { PartData } from '@edit/document/parts/PartData';
import { CTTextField } from './CTTextField';

/** The number of a part on the canvas; a click on it selects the part. */
export class BaleItem extends CTTextField {
  part: PartData | null = null;

  constructor() {
    super();
    this.mouseEnabled = true;
    this.background = true;
    this.backgroundAlpha = 0.9;
  }
}
