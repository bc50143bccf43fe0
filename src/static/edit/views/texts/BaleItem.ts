import type { Module } from '@edit/codes/kinds';
import type { PartData } from '@edit/document/parts/PartData';
import { assign } from '@edit/framework/records/assign';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { CTTextField } from '../canvas/CTTextField';
import { type MovableText, toAndFro } from './MovableText';

/** A quiet ink, that of symbols: the design leads. */
export const NUMBER = { ink: 0x4a5666, size: 60 };
/** Of one row of numbers, as measured on them. */
const ROW = 76;
/** Between the lowest one and what it stands on. */
const FOOT = 14;
const BOX = { paddingTop: -12, paddingBottom: -12, paddingLeft: 2, paddingRight: 2 };
/** Around a number that belongs to it: fingers are wide. */
const AROUND = 60;

/** Share of its width without the outline. */
const INKED = 0.8;

/** The number of a part on the canvas; a click on it selects the part. It shows where it has room. */
export class BaleItem extends CTTextField implements MovableText {
  part: PartData | null = null;
  /** The frame or corner post that the part belongs to. */
  host: Module | null = null;
  /** Width of the bar that it stands on, in mm. */
  room = Infinity;
  readonly txt = this;

  constructor() {
    super();
    this.mouseEnabled = true;
    assign(this as BaleItem, { ...BOX, textColor: NUMBER.ink, size: NUMBER.size, backgroundAlpha: 0.8 });
    this.hitArea = {
      contains: (x, y) => Math.abs(x) < this.width / 2 + AROUND && y < AROUND / 2 && y > -this.height - AROUND / 2,
    };
    this.row = 0;
  }

  /** To both sides, where it is no wider than its part. */
  *ways({ width }: Rectangle): Generator<PointLike> {
    const { room } = this;
    if (INKED * width >= room) return;
    for (const x of toAndFro(width / 2, Number.isFinite(room) ? room : 0)) yield { x, y: 0 };
  }

  get moved(): PointLike {
    return { x: -this.pivot.x * this.scale.x, y: 0 };
  }

  makeWay(by: PointLike | null): void {
    this.pivot.x = by ? -by.x / this.scale.x : 0;
    this.renderable = by !== null;
  }

  /** How many others stand below it; none for a number that stands right on its place. */
  set row(row: number | null) {
    this.verticalAlign = row === null ? 'middle' : 'bottom';
    this.pivot.y = row === null ? 0 : FOOT + row * ROW;
    this.background = row === null; // bars may be dark
  }
}
