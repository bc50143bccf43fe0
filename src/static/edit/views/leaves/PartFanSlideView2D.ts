import type { Point } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { H5Shape } from '../canvas/H5Shape';
import { PartFanView2D } from './PartFanView2D';
import { quarterBox } from './quarterBox';

/** Length of an arrowhead, in mm; from afar it is this many pixels times the share, so that the direction can be seen. */
const HEAD = 10;
const LEAST = 0.6;
/** Of the arrow and of the tick, as shares of the quarter box. */
const INSET = 0.1;

/** A sliding sash: a line with an arrowhead where it slides to. */
export abstract class PartFanSlideView2D extends PartFanView2D {
  /** 1 for an arrow to the right, -1 to the left, 0 for both ways. */
  protected abstract readonly way: -1 | 0 | 1;
  /** A tick at its start says that the sash is lifted first. */
  protected readonly lifted: boolean = false;
  private head: H5Shape | null = null;

  protected override drawSymbol(bounds: Rectangle, { y }: Point): void {
    const { shape, way, lifted } = this;
    const { left, right, width, height } = quarterBox(bounds);
    const inset = lifted ? INSET * width : 0;
    const [from, to] = way < 0 ? [right - inset, left + inset] : [left + inset, right - inset];
    if (lifted) shape.moveTo(from, y).lineTo(from, y + INSET * height);
    shape.moveTo(from, y).lineTo(to, y).hairline();
    if (way) this.drawHead(to, y);
  }

  private drawHead(x: number, y: number): void {
    this.head ??= this.shape.addChild(new H5Shape());
    const back = -this.way * HEAD;
    this.head.clear();
    this.head.moveTo(back, -HEAD).lineTo(0, 0).lineTo(back, HEAD).hairline();
    this.head.position.set(x, y);
    this.scaleHead();
  }

  private scaleHead(): void {
    this.head?.scale.set(Math.max(1, LEAST * this.inverseScale));
  }

  override get inverseScale(): number {
    return super.inverseScale;
  }

  override set inverseScale(value: number) {
    super.inverseScale = value;
    this.scaleHead();
  }

  override partClear(): void {
    super.partClear();
    this.head?.clear();
  }
}
