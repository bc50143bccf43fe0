import { boundsOf } from './outlines';
import { encodePng } from './png';

export type Point = readonly [x: number, y: number];
/** Red, green, blue: 0 to 255; opacity: 0 to 1. */
export type Colour = readonly [red: number, green: number, blue: number, opacity?: number];
/** One colour, or another for each pixel. */
export type Paint = Colour | ((x: number, y: number) => Colour);

export interface Stroke {
  readonly width: number;
  readonly closed?: boolean;
  /** Lengths of a dash and of the gap after it, in pixels. */
  readonly dash?: readonly [number, number];
}

/** Draws shapes and lines. */
export interface Pen {
  /** Fills closed outlines; those that run the other way round are holes. */
  fill(outlines: readonly (readonly Point[])[], paint: Colour): void;
  /** Draws lines as one shape, so that crossings of a translucent stroke don't show. */
  stroke(lines: readonly (readonly Point[])[], paint: Colour, stroke: Stroke): void;
}

export function colour(hex: string, opacity = 1): Colour {
  const value = parseInt(hex.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255, opacity];
}

/**
 * A small picture drawn with smooth edges, y down, transparent at first. A pixel takes as much of a shape's colour as
 * the shape covers of it, so a line of even width centred between two pixels comes out sharp.
 */
export class Painter implements Pen {
  /** Colour channels and opacity from 0 to 1, not multiplied. */
  private readonly pixels: Float32Array;

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this.pixels = new Float32Array(width * height * 4);
  }

  fill(outlines: readonly (readonly Point[])[], paint: Paint): void {
    new Coverage(outlines, this.width, this.height).each((pixel, amount) => this.blend(pixel, amount, paint));
  }

  stroke(lines: readonly (readonly Point[])[], paint: Paint, stroke: Stroke): void {
    const total = new Float32Array(this.width * this.height);
    for (const [from, to] of lines.flatMap((line) => pieces(line, stroke)))
      new Coverage([bar(from, to, stroke)], this.width, this.height).each((pixel, amount) => {
        if (amount > total[pixel]!) total[pixel] = amount;
      });
    total.forEach((amount, pixel) => this.blend(pixel, amount, paint));
  }

  /** Paints every pixel. */
  cover(paint: Paint): void {
    for (let pixel = 0; pixel < this.width * this.height; pixel++) this.blend(pixel, 1, paint);
  }

  png(): Uint8Array {
    const bytes = new Uint8ClampedArray(this.pixels.length);
    for (let i = 0; i < bytes.length; i++) bytes[i] = this.pixels[i]! * 255;
    return encodePng(this.width, this.height, bytes);
  }

  private blend(pixel: number, amount: number, paint: Paint): void {
    if (amount < 1 / 512) return;
    const { pixels, width } = this;
    const source = typeof paint === 'function' ? paint((pixel % width) + 0.5, Math.floor(pixel / width) + 0.5) : paint;
    const over = amount * (source[3] ?? 1);
    const at = pixel * 4;
    const under = pixels[at + 3]! * (1 - over);
    const sum = over + under;
    if (sum === 0) return;
    for (let i = 0; i < 3; i++) pixels[at + i] = ((source[i]! / 255) * over + pixels[at + i]! * under) / sum;
    pixels[at + 3] = sum;
  }
}

/** The straight pieces of a line, cut into its dashes. */
function pieces(line: readonly Point[], { closed, dash }: Stroke): [Point, Point][] {
  const points = closed ? [...line, line[0]!] : line;
  const result: [Point, Point][] = [];
  let walked = 0;
  for (let i = 1; i < points.length; i++) {
    const [from, to] = [points[i - 1]!, points[i]!];
    const length = Math.hypot(to[0] - from[0], to[1] - from[1]);
    if (length === 0) continue;
    if (!dash) {
      result.push([from, to]);
      continue;
    }
    const at = (way: number): Point => [
      from[0] + ((to[0] - from[0]) * way) / length,
      from[1] + ((to[1] - from[1]) * way) / length,
    ];
    const period = dash[0] + dash[1];
    for (let start = -(walked % period); start < length; start += period)
      if (start + dash[0] > 0) result.push([at(Math.max(start, 0)), at(Math.min(start + dash[0], length))]);
    walked += length;
  }
  return result;
}

/** A piece of a line as a rectangle; undashed ones reach half a width farther, which closes corners. */
function bar(from: Point, to: Point, { width, dash }: Stroke): Point[] {
  const length = Math.hypot(to[0] - from[0], to[1] - from[1]) || 1;
  const half = width / 2;
  const x = ((to[0] - from[0]) / length) * half;
  const y = ((to[1] - from[1]) / length) * half;
  const reach = dash ? 0 : 1;
  return [
    [from[0] - x * reach + y, from[1] - y * reach - x],
    [to[0] + x * reach + y, to[1] + y * reach - x],
    [to[0] + x * reach - y, to[1] + y * reach + x],
    [from[0] - x * reach - y, from[1] - y * reach + x],
  ];
}

/**
 * How much of each pixel outlines cover. Every edge notes, for each row, the change that it brings to the pixels on its
 * right; summed from the left this gives the exact areas. Only the rectangle around the outlines is looked at.
 */
class Coverage {
  private readonly left: number;
  private readonly top: number;
  private readonly columns: number;
  private readonly rows: number;
  private readonly changes: Float32Array;

  constructor(
    outlines: readonly (readonly Point[])[],
    private readonly width: number,
    height: number,
  ) {
    const { left, top, right, bottom } = boundsOf(outlines.flat());
    const within = (value: number, limit: number): number => Math.min(Math.max(value, 0), limit);
    this.left = within(Math.floor(left), width);
    this.top = within(Math.floor(top), height);
    this.columns = within(Math.ceil(right), width) - this.left;
    this.rows = within(Math.ceil(bottom), height) - this.top;
    // An edge at the right end notes its change in the two columns behind it.
    this.changes = new Float32Array((this.columns + 2) * this.rows);
    for (const outline of outlines)
      outline.forEach((from, i) => this.addEdge(from, outline[(i + 1) % outline.length]!));
  }

  each(visit: (pixel: number, amount: number) => void): void {
    for (let row = 0; row < this.rows; row++) {
      const first = (this.top + row) * this.width + this.left;
      let sum = 0;
      for (let column = 0; column < this.columns; column++) {
        sum += this.changes[row * (this.columns + 2) + column]!;
        visit(first + column, Math.min(Math.abs(sum), 1));
      }
    }
  }

  private addEdge(from: Point, to: Point): void {
    if (from[1] === to[1]) return;
    const direction = from[1] < to[1] ? 1 : -1;
    const [high, low] = direction === 1 ? [from, to] : [to, from];
    const slope = (low[0] - high[0]) / (low[1] - high[1]);
    const end = Math.min(low[1] - this.top, this.rows);
    for (let y = Math.max(high[1] - this.top, 0); y < end;) {
      const row = Math.floor(y);
      const next = Math.min(row + 1, end);
      const x = (at: number): number =>
        Math.min(Math.max(high[0] + (at + this.top - high[1]) * slope - this.left, 0), this.columns);
      this.addPiece(row, x(y), x(next), (next - y) * direction);
      y = next;
    }
  }

  /** The part of an edge within one row, spread over the pixels that it crosses. */
  private addPiece(row: number, from: number, to: number, height: number): void {
    const start = row * (this.columns + 2);
    const [left, right] = from < to ? [from, to] : [to, from];
    const first = Math.floor(left);
    const last = Math.max(Math.ceil(right), first + 1);
    let before = 0;
    for (let column = first; column < last; column++) {
      // What lies right of the edge within this pixel, as a share of its area.
      const enter = Math.max(left, column);
      const leave = Math.min(right, column + 1);
      const part = right > left ? (leave - enter) / (right - left) : 1;
      const passed = right > left ? (enter - left) / (right - left) : 0;
      const covered = height * (passed + part * (column + 1 - (enter + leave) / 2));
      this.changes[start + column] = this.changes[start + column]! + covered - before;
      before = covered;
    }
    this.changes[start + last] = this.changes[start + last]! + height - before;
  }
}
