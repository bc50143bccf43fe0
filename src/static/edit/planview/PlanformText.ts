import type { PlanformTextData } from '@edit/document/texts/PlanformTextData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Figure, type Lettering, sizeOfText } from './Figure';
import { freeStretches } from './freeStretches';

const LEADER = { width: 1, color: 0x8a94a3 };
/** A text that stands closer than this to what it names needs no line to it, in letters. */
const NEAR = 3;

/** A label that the plan keeps a record of. One that was cleared shows nothing. */
export class PlanformText extends Figure {
  static readonly INK = 0x333333;
  /** In px of the picture. */
  static readonly SIZE = 14;
  /** Stands for no text, since records without one aren't stored. */
  static readonly BLANK = 'null';

  constructor(
    readonly record: PlanformTextData,
    private readonly look: Omit<Lettering, 'text' | 'at'>,
  ) {
    super();
    const { label } = record;
    this.moveTo(record);
    this.visible = Boolean(label) && label !== PlanformText.BLANK;
    this.letter({ ...look, text: label, at: { x: 0, y: 0 } });
  }

  /** Of its text, as it is read. */
  get room(): { readonly width: number; readonly height: number } {
    return sizeOfText(this.record.label, this.look.size);
  }

  /** A line from the text's border to what it names, if that is far away. @param texts that it leaves out */
  drawLine(lines: Figure, texts: readonly (readonly PointLike[])[]): void {
    const { look, record, room, x, y } = this;
    const anchor = { x: record.anchorX, y: record.anchorY };
    const way = Point2DUtil.rotate({ x: anchor.x - x, y: anchor.y - y }, -(look.rotation ?? 0));
    const border = Math.min(room.width / 2 / Math.abs(way.x), room.height / 2 / Math.abs(way.y));
    if (!this.visible || !(border < 1)) return;
    const start = Point2DUtil.interpolate(anchor, this, border);
    if (Point2DUtil.distance(start, anchor) < NEAR * look.size) return;
    for (const [from, to] of freeStretches(start, anchor, texts))
      lines.line([Point2DUtil.interpolate(anchor, start, from), Point2DUtil.interpolate(anchor, start, to)], LEADER);
  }
}
