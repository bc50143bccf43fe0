import type { PlanformTextData } from '@edit/document/parts/PlanformTextData';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { cornersOf, Figure, isLettering, type Lettering, sizeOfText } from './Figure';

/** How far a text moves at once that lies on another, in mm. */
const STEP = 100;

/** The room that the texts of a figure take, in coordinates of the one above. */
export function outlineOf(figure: Figure): Polygon2D {
  const texts = figure.shapes.filter(isLettering);
  return new Polygon2D(texts.flatMap(cornersOf).map((corner) => figure.matrix.apply(corner)));
}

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
    const { label, x, y } = record;
    Object.assign(this, { x, y, visible: Boolean(label) && label !== PlanformText.BLANK });
    this.letter({ ...this.look, text: label, at: { x: 0, y: 0 } });
  }

  /** Moves it in a direction until it lies on none of the others, and then counts among them. */
  keepClear(others: Polygon2D[], angle: number): void {
    const overlaps = (other: Polygon2D): boolean => Polygon2DUtil.nexus(outlineOf(this), other) !== 0;
    if (!this.visible) return;
    while (others.some(overlaps)) Object.assign(this, { ...Point2DUtil.offset(this, angle, STEP) });
    others.push(outlineOf(this));
  }

  /** A line from the text's border to what it names. */
  drawLine(lines: Figure): void {
    const { look, record, x, y } = this;
    const anchor = { x: record.anchorX, y: record.anchorY };
    const { height, width } = sizeOfText(record.label, look.size);
    const way = Point2DUtil.rotate({ x: anchor.x - x, y: anchor.y - y }, -(look.rotation ?? 0));
    const border = Math.min(width / 2 / Math.abs(way.x), height / 2 / Math.abs(way.y));
    if (!this.visible || !(border < 1)) return;
    lines.line([Point2DUtil.interpolate(anchor, this, border), anchor], { width: 1, color: 0xff0000 });
  }
}
