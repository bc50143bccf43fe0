import type { Module } from '@edit/codes/kinds';
import type { PartData } from '@edit/document/parts/PartData';
import { assign } from '@edit/framework/records/assign';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { CTTextField } from '../canvas/CTTextField';

/** A quiet ink, that of symbols: the design leads. */
const INK = 0x4a5666;
/** Of one row of numbers, as measured on them. */
const ROW = 76;
/** Between the lowest one and what it stands on. */
const FOOT = 14;
const BOX = { paddingTop: -12, paddingBottom: -12, paddingLeft: 2, paddingRight: 2 };
/** Around a number that belongs to it: fingers are wide. */
const AROUND = 60;

/** Share of the text's height that digits and capitals take up. */
const CAPITALS = 0.7;
/** Share of its width without the outline. */
const INKED = 0.8;

/** The number of a part on the canvas; a click on it selects the part. It shows where it has room. */
export class BaleItem extends CTTextField {
  part: PartData | null = null;
  /** The frame or corner post that the part belongs to. */
  host: Module | null = null;
  /** Width of the bar that it stands on, in mm. */
  room = Infinity;

  constructor() {
    super();
    this.mouseEnabled = true;
    assign(this as BaleItem, { ...BOX, textColor: INK, backgroundAlpha: 0.8 });
    this.hitArea = {
      contains: (x, y) => Math.abs(x) < this.width / 2 + AROUND && y < AROUND / 2 && y > -this.height - AROUND / 2,
    };
    this.row = 0;
  }

  /** The room that it takes up on the sketch. */
  get outline2D(): Rectangle {
    const { scale, verticalAlign } = this;
    const [width, height, line] = [this.width, CAPITALS * this.height, this.height].map((side) => side * scale.x);
    const middle = this.y - this.pivot.y * scale.y - (verticalAlign === 'middle' ? 0 : line! / 2);
    return new Rectangle(this.x - width! / 2, middle - height! / 2, width, height);
  }

  get fits(): boolean {
    return INKED * this.width * this.scale.x < this.room;
  }

  /** How many others stand below it; none for a number that stands right on its place. */
  set row(row: number | null) {
    this.verticalAlign = row === null ? 'middle' : 'bottom';
    this.pivot.y = row === null ? 0 : FOOT + row * ROW;
    this.background = row === null; // bars may be dark
  }
}
