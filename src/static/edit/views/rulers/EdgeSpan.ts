import { MathUtil } from '@edit/geometry/MathUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import type { Axis } from './RulerLevels';

/** Kinds of edge rulers beside those of frames, mullions and leaves. */
export const CORNER_RULER = '2';
export const PLAN_RULER = '3';

/** Lengths in mm as they are shown and typed, without needless zeros. */
export function sizeText(length: number): string {
  return String(MathUtil.float(length, 2));
}

interface SpanOptions {
  /** What stands beyond the end. */
  readonly next?: PointLike | null;
  /** What stands before the start. */
  readonly previous?: PointLike | null;
  /** A typed size moves the start, and the end stays. */
  readonly prev?: boolean;
  readonly type?: string;
}

/** Between which vertices an edge ruler measures, and what changes when a size is typed into it. */
export class EdgeSpan {
  /** The measured ends, brought to where the ruler stands. */
  readonly line: Vector2D;
  /**
   * Coordinates along the axis: a typed size moves the vertices at b, measured from a. There is no c when nothing
   * stands beyond b; the whole frame is stretched then.
   */
  readonly a: number;
  readonly b: number;
  readonly c: number;

  readonly prev: boolean;
  readonly type: string | undefined;

  /** @param position of the ruler across the axis */
  constructor(
    readonly va: PointLike,
    readonly vb: PointLike,
    readonly axis: Axis,
    position: number,
    { next, previous, prev = false, type }: SpanOptions = {},
  ) {
    this.prev = prev;
    this.type = type;
    const onRuler = (point: PointLike): Point =>
      axis === 'x' ? new Point(point.x, position) : new Point(position, point.y);
    this.line = new Vector2D(onRuler(va), onRuler(vb));
    const [a, b, c] = prev ? [previous, va, vb] : [va, vb, next];
    this.a = a?.[axis] ?? NaN;
    this.b = b![axis];
    this.c = c?.[axis] ?? NaN;
  }

  getSize(): string {
    const size = MathUtil.float(Math.abs(this.vb[this.axis] - this.va[this.axis]), 2);
    // Arcs and joints leave a hundredth behind, which nobody has drawn.
    const shown = MathUtil.equal(size % 1, 0.99, 3) ? Math.round(size) : size;
    return `${this.type === PLAN_RULER ? '外尺' : ''}${shown}`;
  }
}
