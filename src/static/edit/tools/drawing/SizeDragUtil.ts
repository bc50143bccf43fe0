import type { AreaData } from '@edit/document/graph/AreaData';
import { isArc } from '@edit/document/graph/kinds';
import type { SideName } from '@edit/framework/registries/SketchCanvas';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';
import type { SnapLines } from '@edit/tools/snapping/CloseAlignUtil';

/** Nothing gets smaller, in mm. */
const SMALLEST = 1;
/** An arch whose middle comes so near to a side of the box makes up that side, in mm. */
const AT_SIDE = 1;

interface SizeLimits {
  /** In mm. */
  readonly smallest?: number;
  /** The greatest height, as a share of the width. */
  readonly steepest?: number;
}

const isAcross = (side: SideName): boolean => side === 'left' || side === 'right';
/** Whether a side that moves to the right or down makes the box larger. */
const outward = (side: SideName): 1 | -1 => (side === 'right' || side === 'bottom' ? 1 : -1);

/** What becomes of a box when some of its sides are dragged. In mm; sizes are whole numbers, as they are then built. */
export class SizeDragUtil extends NoInstance {
  /**
   * @param sides at most one for each axis
   * @returns how far the sides go
   */
  static way(
    box: RectangleLike,
    sides: readonly SideName[],
    by: PointLike,
    lines: SnapLines,
    { smallest = SMALLEST, steepest = Infinity }: SizeLimits = {},
  ): PointLike {
    const across = sides.find(isAcross);
    const along = sides.find((side) => !isAcross(side));
    const resize = (side: SideName, size: number, way: number, line: number | null): number => {
      const wanted = line === null ? way : line - box[side];
      return wanted ? Math.max(Math.round(size + outward(side) * wanted), smallest) : size;
    };
    const old = { width: box.right - box.left, height: box.bottom - box.top };
    const width = across ? resize(across, old.width, by.x, lines.getCloseX(box[across] + by.x)) : old.width;
    const height = along ? resize(along, old.height, by.y, lines.getCloseY(box[along] + by.y)) : old.height;
    return {
      x: across ? outward(across) * (width - old.width) : 0,
      y: along ? outward(along) * (Math.min(height, steepest * width) - old.height) : 0,
    };
  }

  static stretch(box: RectangleLike, sides: readonly SideName[], { x, y }: PointLike): Rectangle {
    const next = { left: box.left, top: box.top, right: box.right, bottom: box.bottom };
    for (const side of sides) next[side] += isAcross(side) ? x : y;
    return new Rectangle(next.left, next.top, next.right - next.left, next.bottom - next.top);
  }

  /**
   * The box of a frame whose arches get narrower: they keep their height, but none is more than a semicircle.
   * @param next as it is stretched across the arches alone
   */
  static lowerArches(next: Rectangle, { bounds, edges }: AreaData): Rectangle {
    let { bottom, top } = next;
    for (const edge of edges) {
      if (!isArc(edge)) continue;
      const over = Math.abs(edge.arcHeight) - (edge.distance * next.width) / bounds.width / 2;
      if (over > 0 && Math.abs(edge.assist.y - bounds.top) < AT_SIDE) top += over;
      if (over > 0 && Math.abs(edge.assist.y - bounds.bottom) < AT_SIDE) bottom -= over;
    }
    return new Rectangle(next.left, top, next.width, bottom - top);
  }
}
