import {
  type DestroyOptions,
  type FillInput,
  Graphics,
  type GraphicsPath,
  type PointData,
  Polygon,
  type StrokeInput,
  type StrokeStyle,
} from 'pixi.js';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { displayObject } from './displayObject';
import { Retracing } from './Retracing';

/** Tells the shader that the drawing lies on pixels, see `snapHairlines`. */
const ON_PIXELS = 2;

/** The slanting lines that a bar has at its ends. */
const MITRES = 4;

/** What the design's views draw on. */
export class Surface extends displayObject(Graphics) {
  /** Coordinates of the outline that it was drawn for, and all else that the drawing depends on. */
  private readonly corners: number[] = [];
  private drawnLook: readonly unknown[] | null = null;
  /** What the fills and lines were asked to look like. */
  private paints: unknown[] | null = null;
  private tracing: Retracing | null = null;
  /** Whether its lines are all that has changed since the renderer has taken it up. */
  onlyMoved = false;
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
    this.stroke({ pixelLine: true, width: 0, color, alpha, join: 'bevel' }); // mitres would be measured for nothing
    this.snapTo(snapped ?? this.isSquare());
    return this;
  }

  private snapTo(pixels: boolean): void {
    (this as { _roundPixels: number })._roundPixels = pixels ? ON_PIXELS : 0;
  }

  /** Whether the last path runs along the pixels. Curves and slanting lines are smoother between them. */
  private isSquare(): boolean {
    let [straight, slanting] = [0, 0];
    const { path } = (this.tracing?.last ?? this.context.instructions.at(-1)!).data as { path: GraphicsPath };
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
   * Draws what lies between some points anew, unless that is already there.
   * @param look all else that the drawing depends on
   */
  redraw(points: readonly PointLike[], look: readonly unknown[], draw: () => void): void {
    const moved = follow(this.corners, points);
    if (!moved && this.looksLike(look)) return;
    this.drawnLook = null; // should it fail half-way, all is drawn anew next time
    if (!this.retrace(draw)) {
      this.erase();
      this.paints = [];
      draw();
    }
    this.drawnLook = look;
  }

  /**
   * Draws a closed outline anew, unless it is the one already there. While it looks the same, only its corners are moved.
   * @param look all that its colours depend on
   * @param paint fills and lines it
   */
  redrawOutline(points: readonly PointLike[], look: readonly unknown[], paint: () => void): void {
    const { corners } = this;
    const { length } = corners;
    const moved = followRing(corners, points);
    if (this.looksLike(look)) {
      if (!moved) return;
      if (corners.length === length) return this.moveOutline();
    }
    this.erase();
    this.poly(corners, false); // the renderer goes on to use this very list
    paint();
    this.drawnLook = look;
  }

  private looksLike(look: readonly unknown[]): boolean {
    const { drawnLook: old } = this;
    if (old?.length !== look.length) return false;
    for (let i = 0; i < look.length; i++) if (look[i] !== old[i]) return false;
    return true;
  }

  private moveOutline(): void {
    const { style } = this.context.instructions.at(-1)!.data as { style: StrokeStyle };
    if (style.pixelLine) this.snapTo(this.isSquare());
    this.tellMoved();
  }

  private tellMoved(): void {
    const { context } = this;
    this.onlyMoved ||= !context.dirty;
    (context as unknown as { onUpdate(): void }).onUpdate();
  }

  /**
   * Draws over the old lines. Parts move far more often than they get another look, and then only the ends of their
   * lines are other ones.
   * @returns whether everything but those is as it was
   */
  private retrace(draw: () => void): boolean {
    const { context, paints } = this;
    if (!paints?.length || paints.length !== context.instructions.length) return false;
    const tracing = (this.tracing = new Retracing(context.instructions, paints));
    this.snapTo(false);
    try {
      draw();
    } finally {
      this.tracing = null;
    }
    if (tracing.done) this.tellMoved();
    return tracing.done;
  }

  override moveTo(x: number, y: number): this {
    if (!this.tracing) return super.moveTo(x, y);
    this.tracing.go('moveTo', x, y);
    return this;
  }

  override lineTo(x: number, y: number): this {
    if (!this.tracing) return super.lineTo(x, y);
    this.tracing.go('lineTo', x, y);
    return this;
  }

  override fill(style?: FillInput): this {
    return this.colourPath('fill', style);
  }

  override stroke(style?: StrokeInput): this {
    return this.colourPath('stroke', style);
  }

  private colourPath(action: 'fill' | 'stroke', style?: FillInput | StrokeInput): this {
    if (this.tracing) this.tracing.colour(action, style);
    else {
      this.onlyMoved = false;
      this.paints?.push(style);
      super[action](style as FillInput);
    }
    return this;
  }

  override clear(): this {
    this.erase();
    return this;
  }

  /** Takes the drawing away and leaves the rest; it costs nothing when there is none. */
  protected erase(): void {
    this.drawnLook = this.paints = null;
    if (!this.context.instructions.length) return;
    this.snapTo(false);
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

  protected override onViewUpdate(): void {
    super.onViewUpdate();
    this.tellParent();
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

/** Writes the points over those of an outline. @returns whether it was another one */
function follow(corners: number[], points: readonly PointLike[]): boolean {
  let moved = corners.length !== 2 * points.length;
  corners.length = 2 * points.length;
  for (let i = 0; i < points.length; i++) {
    const { x, y } = points[i]!;
    if (corners[2 * i] === x && corners[2 * i + 1] === y) continue;
    moved = true;
    corners[2 * i] = x;
    corners[2 * i + 1] = y;
  }
  return moved;
}

/** The same for a ring: it ends where it starts, and no corner is repeated, since a line of no length has no direction. */
function followRing(corners: number[], points: readonly PointLike[]): boolean {
  let end = 0;
  let moved = false;
  for (let i = 0; i <= points.length && points.length; i++) {
    const { x, y } = points[i % points.length]!;
    if (end && corners[end - 2] === x && corners[end - 1] === y) continue;
    if (corners[end] !== x || corners[end + 1] !== y) {
      moved = true;
      corners[end] = x;
      corners[end + 1] = y;
    }
    end += 2;
  }
  moved ||= corners.length !== end;
  corners.length = end;
  return moved;
}
