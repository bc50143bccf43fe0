import type { PartData } from '@edit/document/parts/PartData';
import { CTTextField } from './CTTextField';

/** A quiet ink, that of symbols: the design leads. */
const INK = 0x4a5666;
/** Of one row of numbers, as measured on them. */
const ROW = 76;
/** Between the lowest one and what it stands on. */
const FOOT = 14;
const BOX = { paddingTop: -12, paddingBottom: -12, paddingLeft: 2, paddingRight: 2 };
/** Around a number that belongs to it: fingers are wide. */
const AROUND = 60;

/** The number of a part on the canvas; a click on it selects the part. */
export class BaleItem extends CTTextField {
  part: PartData | null = null;

  constructor() {
    super();
    this.mouseEnabled = true;
    Object.assign(this, BOX, { textColor: INK, backgroundAlpha: 0.8 });
    this.hitArea = {
      contains: (x, y) => Math.abs(x) < this.width / 2 + AROUND && y < AROUND / 2 && y > -this.height - AROUND / 2,
    };
    this.row = 0;
  }

  /** How many others stand below it; none for a number that stands right on its place. */
  set row(row: number | null) {
    this.verticalAlign = row === null ? 'middle' : 'bottom';
    this.pivot.y = row === null ? 0 : FOOT + row * ROW;
    this.background = row === null; // bars may be dark
  }
}
