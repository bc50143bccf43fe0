import { NoInstance } from '@edit/framework/core/NoInstance';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Vector2D } from '@edit/geometry/plane/Vector2D';

/** Shares of half the width and half the height, from the centre; y grows downward. */
type Corners = readonly (readonly [x: number, y: number])[];

// All run clockwise on the canvas, from the lower end of the left side.
const SQUARE: Corners = [
  [-1, 1],
  [-1, -1],
  [1, -1],
  [1, 1],
];

/** One corner is bevelled, as far as half of its sides. */
const LADDERS: Readonly<Record<string, Corners>> = {
  ladder_tl: [
    [-1, 1],
    [-1, 0],
    [0, -1],
    [1, -1],
    [1, 1],
  ],
  ladder_tr: [
    [-1, 1],
    [-1, -1],
    [0, -1],
    [1, 0],
    [1, 1],
  ],
  ladder_bl: [
    [-1, 0],
    [-1, -1],
    [1, -1],
    [1, 1],
    [0, 1],
  ],
  ladder_br: [
    [-1, 1],
    [-1, -1],
    [1, -1],
    [1, 0],
    [0, 1],
  ],
};

/** L shapes. The catalog names them by the corner opposite the quarter that is missing. */
const GAPS: Readonly<Record<string, Corners>> = {
  missing_br: [
    [-1, 1],
    [-1, 0],
    [0, 0],
    [0, -1],
    [1, -1],
    [1, 1],
  ],
  missing_tr: [
    [-1, 0],
    [-1, -1],
    [1, -1],
    [1, 1],
    [0, 1],
    [0, 0],
  ],
  missing_bl: [
    [-1, 1],
    [-1, -1],
    [0, -1],
    [0, 0],
    [1, 0],
    [1, 1],
  ],
  missing_tl: [
    [-1, 1],
    [-1, -1],
    [1, -1],
    [1, 0],
    [0, 0],
    [0, 1],
  ],
};

/** A notch a quarter of the width wide and a quarter of the height high in place of each corner. */
const NOTCHES: Readonly<Record<string, Corners>> = {
  bl: [
    [-0.5, 1],
    [-0.5, 0.5],
    [-1, 0.5],
  ],
  tl: [
    [-1, -0.5],
    [-0.5, -0.5],
    [-0.5, -1],
  ],
  tr: [
    [0.5, -1],
    [0.5, -0.5],
    [1, -0.5],
  ],
  br: [
    [1, 0.5],
    [0.5, 0.5],
    [0.5, 1],
  ],
};

/** The outlines that the frame shapes of the catalog stand for. Lengths in mm. */
export class AreaOutlineUtil extends NoInstance {
  static square(width: number, height: number, center: PointLike): Polygon2D {
    return spread(SQUARE, width, height, center);
  }

  /** With a level side at the bottom. */
  static regular(count: number, width: number, height: number, center: PointLike): Polygon2D {
    const sides = Math.max(3, count);
    const corners = Array.from({ length: sides }, (_, i) => {
      const angle = Math.PI / 2 + ((2 * i + 1) * Math.PI) / sides;
      return [Math.cos(angle), Math.sin(angle)] as const;
    });
    return spread(corners, width, height, center);
  }

  static ladder(shape: string, width: number, height: number, center: PointLike): Polygon2D | null {
    return Object.hasOwn(LADDERS, shape) ? spread(LADDERS[shape]!, width, height, center) : null;
  }

  static gap(shape: string, width: number, height: number, center: PointLike): Polygon2D | null {
    return Object.hasOwn(GAPS, shape) ? spread(GAPS[shape]!, width, height, center) : null;
  }

  /** @param notched the corners with a notch: "bl", "tl", "tr", "br" */
  static notched(notched: readonly string[], width: number, height: number, center: PointLike): Polygon2D {
    const corners = Object.entries(NOTCHES).flatMap(([name, notch], i) =>
      notched.includes(name) ? notch : [SQUARE[i]!],
    );
    return spread(corners, width, height, center);
  }

  /** "arc" is the upper half of a disc, "circular" a whole one of two arcs; none for every other shape. */
  static round(shape: string, width: number, center: PointLike): Shape2D | null {
    if (shape !== 'arc' && shape !== 'circular') return null;
    const left = new Point(center.x - width / 2, center.y);
    const right = new Point(center.x + width / 2, center.y);
    const back = shape === 'arc' ? new Vector2D(right, left) : new Arc2D(right, left, center, false);
    return new Shape2D([new Arc2D(left, right, center, false), back]);
  }
}

function spread(corners: Corners, width: number, height: number, { x, y }: PointLike): Polygon2D {
  return new Polygon2D(corners.map(([dx, dy]) => new Point(x + (dx * width) / 2, y + (dy * height) / 2)));
}
