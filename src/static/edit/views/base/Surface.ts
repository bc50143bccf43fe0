import { type DestroyOptions, Graphics, type GraphicsPath, type PointData, Polygon } from 'pixi.js';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { displayObject } from './displayObject';

/** Tells the shader that the drawing lies on pixels, see `snapHairlines`. */
const ON_PIXELS = 2;

/** The slanting lines that a bar has at its ends. */
const MITRES = 4;

/** What the design's views draw on. */
export class Surface extends displayObject(Graphics) {
  private drawn: readonly unknown[] | null = null;
  /** Whether the renderer has taken up a drawing when it last gathered what is shown. */
  gathered = false;

  constructor() {
    super();
    this.allowChildren = true;
    this.context.batchMode = 'batch'; // few draw calls, and no buffers of its own
    this.eventMode = 'auto';
  }

  /** The own drawing surface. */
  get graphics(): this {
    return this;
  }

  drawPath(): void {}

  /** The room that its own drawing takes up, in the coordinates of its parent, where it isn't turned or stretched. */
  get place(): Pick<RectangleLike, 'left' | 'top' | 'right' | 'bottom'> {
    const { x, y } = this.position;
    const { minX, minY, maxX, maxY } = this.context.bounds;
    return { left: x + minX, top: y + minY, right: x + maxX, bottom: y + maxY };
  }

  /**
   * Draws the path in a line one pixel wide at every zoom.
   * @param snapped from the middle of a pixel to that of another
   */
  hairline(color = 0x000000, alpha = 1, snapped?: boolean): this {
    this.stroke({ pixelLine: true, width: 0, color, alpha });
    if (snapped ?? this.isSquare()) (this as { _roundPixels: number })._roundPixels = ON_PIXELS;
    return this;
  }

  /** Whether the last path runs along the pixels. Curves and slanting lines are smoother between them. */
  private isSquare(): boolean {
    let [straight, slanting] = [0, 0];
    const { path } = this.context.instructions.at(-1)!.data as { path: GraphicsPath };
    for (const { shape } of path.shapePath.shapePrimitives) {
      if (!(shape instanceof Polygon)) straight++;
      else
        for (let i = 2; i < shape.points.length; i += 2)
          if (shape.points[i] === shape.points[i - 2] || shape.points[i + 1] === shape.points[i - 1]) straight++;
          else slanting++;
    }
    return straight > 0 && slanting <= MITRES && this.angle % 90 === 0;
  }

  /**
   * Draws an outline anew, unless it is the one already there.
   * @param look all else that the drawing depends on
   */
  redraw(points: readonly PointLike[], look: readonly unknown[], draw: () => void): void {
    if (this.shows(points, look)) return;
    this.erase();
    draw();
    const drawn: unknown[] = [...look];
    for (const { x, y } of points) drawn.push(x, y);
    this.drawn = drawn;
  }

  private shows(points: readonly PointLike[], look: readonly unknown[]): boolean {
    const { drawn } = this;
    let i = look.length;
    if (drawn?.length !== i + 2 * points.length) return false;
    for (const { x, y } of points) if (drawn[i++] !== x || drawn[i++] !== y) return false;
    return look.every((value, place) => value === drawn[place]);
  }

  override clear(): this {
    this.erase();
    return this;
  }

  /** Takes the drawing away and leaves the rest; it costs nothing when there is none. */
  protected erase(): void {
    this.drawn = null;
    if (!this.context.instructions.length) return;
    (this as { _roundPixels: number })._roundPixels = 0;
    super.clear();
  }

  /** Only fills can be pressed: lines belong to what lies under them. */
  override containsPoint(point: PointData): boolean {
    if (!this.context.bounds.containsPoint(point.x, point.y)) return false;
    return this.context.instructions.some(
      ({ action, data }) =>
        action === 'fill' &&
        data.path.shapePath.shapePrimitives.some(({ shape, transform }) => {
          const { x, y } = transform ? transform.applyInverse(point) : point;
          return shape.contains(x, y);
        }),
    );
  }

  /** Layers that only hold others cost nothing. */
  override collectRenderablesSimple(...args: Parameters<Graphics['collectRenderablesSimple']>): void {
    this.gathered = this.context.instructions.length > 0;
    if (this.gathered) return super.collectRenderablesSimple(...args);
    this.didViewUpdate = false;
    for (const child of this.children) child.collectRenderables(...args);
  }

  /** A drawing that outlives its display object would keep its memory. */
  override destroy(options?: DestroyOptions): void {
    super.destroy(typeof options === 'object' ? { ...options, context: true } : options);
  }
}
