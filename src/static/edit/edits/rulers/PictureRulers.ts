import type { RulerData } from '@edit/document/rulers/RulerData';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';

/** Rulers that are compared with one another: those around frames, or the heights of a kind in one frame. */
type Group = 'frames' | `${'hardware' | 'leaves'} ${string}`;

interface Drawn {
  readonly h5line?: Vector2D | null;
}

/** The rulers that a picture of the design shows. Of those that measure the same span it shows one. */
export class PictureRulers {
  readonly views = new Set<object>();
  private readonly spans = new Map<string, { view: object; row: number }>();

  /** A hidden ruler is left out. */
  add({ views, visible }: RulerData): void {
    if (visible) for (const view of views) this.views.add(view);
  }

  /** Of equal ones the uppermost stays, or the leftmost. @param axis that the ruler measures along */
  addOnce({ views, visible }: RulerData, group: Group, axis: 'x' | 'y'): void {
    for (const view of visible ? views : []) {
      const { h5line } = view as Drawn;
      const span =
        h5line && `${group} ${axis} ${MathUtil.float(h5line.length, 2)} ${MathUtil.float(h5line.start[axis], 2)}`;
      const row = h5line?.start[axis === 'x' ? 'y' : 'x'] ?? 0;
      const other = span ? this.spans.get(span) : undefined;
      if (other && other.row <= row) continue;
      if (other) this.views.delete(other.view);
      if (span) this.spans.set(span, { view, row });
      this.views.add(view);
    }
  }
}
