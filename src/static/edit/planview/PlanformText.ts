import type { PlanformTextData } from '@edit/document/texts/PlanformTextData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Figure, type Lettering, sizeOfText } from './Figure';
import { freeStretches } from './freeStretches';

/** A label that the plan keeps a record of, with a line to what it names. One that was cleared shows nothing. */
export class PlanformText extends Figure {
  /** Sizes are in px of a picture at about this scale. */
  static readonly SCALE = 1 / 0.12;
  static readonly INK = 0x333333;
  /** Stands for no text, since records without one aren't stored. */
  static readonly BLANK = 'null';

  private readonly look: Omit<Lettering, 'text' | 'at'>;

  /** @param look its size in px of a picture */
  constructor(
    readonly record: PlanformTextData,
    look: Omit<Lettering, 'text' | 'at'>,
  ) {
    super();
    this.look = { ...look, size: look.size * PlanformText.SCALE };
    const { label } = record;
    this.moveTo(record);
    this.visible = Boolean(label) && label !== PlanformText.BLANK;
    this.letter({ ...this.look, text: label, at: { x: 0, y: 0 } });
  }

  get height(): number {
    return sizeOfText(this.record.label, this.look.size).height;
  }

  /** A line from the text's border to what it names. @param texts that it leaves out */
  drawLine(lines: Figure, texts: readonly (readonly PointLike[])[]): void {
    const { look, record, x, y } = this;
    const anchor = { x: record.anchorX, y: record.anchorY };
    const { height, width } = sizeOfText(record.label, look.size);
    const way = Point2DUtil.rotate({ x: anchor.x - x, y: anchor.y - y }, -(look.rotation ?? 0));
    const border = Math.min(width / 2 / Math.abs(way.x), height / 2 / Math.abs(way.y));
    if (!this.visible || !(border < 1)) return;
    const start = Point2DUtil.interpolate(anchor, this, border);
    for (const [from, to] of freeStretches(start, anchor, texts))
      lines.line([Point2DUtil.interpolate(anchor, start, from), Point2DUtil.interpolate(anchor, start, to)], {
        width: 1,
        color: 0xff0000,
      });
  }
}
