import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { DWSprite } from '@edit/views/canvas/DWSprite';

/** An area of a mullion inside a sash, lightly shaded. */
export class StickFanAreaView extends DWSprite {
  set data(area: { readonly shapeBounds: RectangleLike } | null) {
    this.clear();
    if (!area) return;
    const { left, top, right, bottom } = area.shapeBounds;
    this.rect(left, top, right - left, bottom - top).fill({ color: 0x000000, alpha: 0.1 });
  }
}
