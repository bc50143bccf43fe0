import type { SideName } from '@edit/framework/registries/SketchCanvas';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';
import type { SnapLines } from '@edit/tools/snapping/CloseAlignUtil';

/** Nothing gets smaller, in mm. */
const SMALLEST = 1;

/** What becomes of a box when some of its sides are dragged. In mm; sizes are whole numbers, as they are then built. */
export class SizeDragUtil extends NoInstance {
  /**
   * @param sides at most one for each axis
   * @param smallest size that stays
   * @returns how far the sides go
   */
  static way(
    box: RectangleLike,
    sides: readonly SideName[],
    by: PointLike,
    lines: SnapLines,
    smallest = SMALLEST,
  ): PointLike {
    const across = sides.find((side) => side === 'left' || side === 'right');
    const along = sides.find((side) => side === 'top' || side === 'bottom');
    const move = (side: SideName, low: number, high: number, way: number, line: number | null): number => {
      const wanted = line === null ? way : line - box[side];
      const size = high - low;
      const grows = side === 'right' || side === 'bottom' ? 1 : -1;
      if (!wanted) return 0;
      return grows * (Math.max(Math.round(size + grows * wanted), smallest) - size);
    };
    return {
      x: across ? move(across, box.left, box.right, by.x, lines.getCloseX(box[across] + by.x)) : 0,
      y: along ? move(along, box.top, box.bottom, by.y, lines.getCloseY(box[along] + by.y)) : 0,
    };
  }

  static stretch(box: RectangleLike, sides: readonly SideName[], { x, y }: PointLike): Rectangle {
    const next = { left: box.left, top: box.top, right: box.right, bottom: box.bottom };
    for (const side of sides) next[side] += side === 'left' || side === 'right' ? x : y;
    return new Rectangle(next.left, next.top, next.right - next.left, next.bottom - next.top);
  }
}
