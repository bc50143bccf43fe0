import { Matrix } from '@edit/geometry/plane/Matrix';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';

export interface Look {
  /** Of the line, in the figure's own units. */
  readonly width?: number;
  readonly color?: number;
  readonly fill?: number;
  /** Length of a dash and of the gap after it. */
  readonly dash?: readonly [dash: number, gap: number];
}

/** A line, or the outline of a shape. */
export interface Path extends Look {
  readonly points: readonly PointLike[];
  readonly closed?: boolean;
}

/** Lines of text around their common middle. */
export interface Lettering {
  readonly text: string;
  readonly at: PointLike;
  readonly size: number;
  /** In radians. */
  readonly rotation?: number;
  readonly bold?: boolean;
  readonly color?: number;
}

export type Shape = Path | Lettering;

export const isLettering = (shape: Shape): shape is Lettering => 'text' in shape;

/** In turn, from the upper left. */
export const boxCorners = ({ bottom, left, right, top }: Rectangle): PointLike[] => [
  { x: left, y: top },
  { x: right, y: top },
  { x: right, y: bottom },
  { x: left, y: bottom },
];

export const LINE_HEIGHT = 1.25;
/** Latin letters and digits, as a share of the size; Chinese ones are as wide as they are high. */
const NARROW = 0.56;

/** How much room a text takes. An estimate, so that a drawing is the same on every machine. */
export function sizeOfText(text: string, size: number): { width: number; height: number } {
  const lines = text.split('\n');
  const widths = lines.map((line) =>
    [...line].reduce((sum, letter) => sum + (letter > '\u2e7f' ? size : NARROW * size), 0),
  );
  return { width: Math.max(...widths), height: lines.length * LINE_HEIGHT * size };
}

/**
 * A piece of a drawing that exists as data alone: shapes in coordinates of its own, and further figures, all placed as a
 * whole in the figure above. It needs no screen, see `paintFigure`.
 */
export class Figure {
  x = 0;
  y = 0;
  /** In radians, clockwise on the screen. */
  rotation = 0;
  scaleX = 1;
  scaleY = 1;
  visible = true;
  parent: Figure | null = null;
  readonly children: Figure[] = [];
  readonly shapes: Shape[] = [];

  /** @param rotation by default as before */
  moveTo({ x, y }: PointLike, rotation = this.rotation): this {
    this.x = x;
    this.y = y;
    this.rotation = rotation;
    return this;
  }

  line(points: readonly PointLike[], look: Look = {}): void {
    this.shapes.push({ points, ...look });
  }

  polygon(points: readonly PointLike[], look: Look = {}): void {
    this.shapes.push({ points, closed: true, ...look });
  }

  rectangle(box: Rectangle, look: Look = {}): void {
    this.polygon(boxCorners(box), look);
  }

  letter(lettering: Lettering): void {
    this.shapes.push(lettering);
  }

  add<T extends Figure>(child: T): T {
    this.children.push(child);
    child.parent = this;
    return child;
  }

  clear(): void {
    this.children.length = 0;
    this.shapes.length = 0;
  }

  /** From its own coordinates to those of the figure above. */
  get matrix(): Matrix {
    return new Matrix().scale(this.scaleX, this.scaleY).rotate(this.rotation).translate(this.x, this.y);
  }

  /** Where one of its points lies in a figure above it; without one, on the paper. */
  locate(point: PointLike, above: Figure | null = null): PointLike {
    const placed = this.matrix.apply(point);
    return !this.parent || this.parent === above ? placed : this.parent.locate(placed, above);
  }

  /** Whether its own texts stand at a place of the paper. */
  isWrittenAt(place: PointLike): boolean {
    const boxes = this.visible ? this.shapes.filter(isLettering).map((text) => cornersOf(text)) : [];
    return boxes.some((box) => {
      const outline = new Polygon2D(box.map((corner) => this.locate(corner)));
      return Polygon2DUtil.nexusPoint(outline, place) >= 0;
    });
  }

  /** All that it shows, from the lowest to the highest, in its own coordinates. */
  flatten(): Shape[] {
    const inner = this.children.flatMap((child) => {
      if (!child.visible) return [];
      const { matrix } = child;
      return child.flatten().map((shape) => moved(shape, matrix));
    });
    return [...this.shapes, ...inner];
  }

  /** In its own coordinates, without the width of lines; null when it shows nothing. */
  get bounds(): Rectangle | null {
    return boundsOf(this.flatten());
  }
}

/** Texts move, turn and grow with what they belong to, but are never mirrored. */
function moved(shape: Shape, matrix: Matrix): Shape {
  const scale = Math.sqrt(Math.abs(matrix.a * matrix.d - matrix.b * matrix.c));
  if (isLettering(shape)) {
    const { rotation = 0 } = shape;
    const [cos, sin] = [Math.cos(rotation), Math.sin(rotation)];
    const turned = Math.atan2(matrix.b * cos + matrix.d * sin, matrix.a * cos + matrix.c * sin);
    return { ...shape, at: matrix.apply(shape.at), size: shape.size * scale, rotation: turned };
  }
  const { dash, points, width = 1 } = shape;
  return {
    ...shape,
    points: points.map((point) => matrix.apply(point)),
    width: width * scale,
    ...(dash && { dash: [dash[0] * scale, dash[1] * scale] as const }),
  };
}

export function boundsOf(shapes: readonly Shape[]): Rectangle | null {
  const points = shapes.flatMap((shape) => (isLettering(shape) ? cornersOf(shape) : shape.points));
  if (!points.length) return null;
  let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const { x, y } of points) {
    left = Math.min(left, x);
    top = Math.min(top, y);
    right = Math.max(right, x);
    bottom = Math.max(bottom, y);
  }
  return new Rectangle(left, top, right - left, bottom - top);
}

/** Of the box around a text, in turn. @param air at both ends of its lines, in letters */
export function cornersOf({ at, rotation = 0, size, text }: Lettering, air = 0): PointLike[] {
  const { height, width } = sizeOfText(text, size);
  const half = width / 2 + air * size;
  const matrix = new Matrix().rotate(rotation).translate(at.x, at.y);
  return boxCorners(new Rectangle(-half, -height / 2, 2 * half, height)).map((corner) => matrix.apply(corner));
}
