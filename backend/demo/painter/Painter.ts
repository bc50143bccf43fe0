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

export function colour(hex: string, opacity = 1): Colour {
  const value = parseInt(hex.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255, opacity];
}

/**
 * A small picture drawn with smooth edges, y down, transparent at first. A pixel takes as much of a shape's colour as
 * the shape covers of it, so a line of even width centred between two pixels comes out sharp.
 */
export class Painter {
  /** Colour channels and opacity from 0 to 1, not multiplied. */
  private readonly pixels: Float32Array;

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this.pixels = new Float32Array(width * height * 4);
  }

  /** Fills closed outlines; those that run the other way round are holes. */
  fill(outlines: readonly (readonly Point[])[], paint: Paint): void {
    const cover = new Coverage(this.width, this.height);
    for (const outline of outlines) cover.add(outline);
    this.blend(cover.amounts(), paint);
  }

  /** Draws lines as one shape, so that crossings of a translucent stroke don't show. */
  stroke(lines: readonly (readonly Point[])[], paint: Paint, stroke: Stroke): void {
    const total = new Float32Array(this.width * this.height);
    for (const line of lines)
      for (const [from, to] of pieces(line, stroke)) {
        const cover = new Coverage(this.width, this.height);
        cover.add(bar(from, to, stroke));
        cover.amounts().forEach((amount, pixel) => {
          if (amount > total[pixel]!) total[pixel] = amount;
        });
      }
    this.blend(total, paint);
  }

  /** Paints every pixel. */
  cover(paint: Paint): void {
    this.blend(new Float32Array(this.width * this.height).fill(1), paint);
  }

  png(): Uint8Array {
    return encodePng(
      this.width,
      this.height,
      Uint8ClampedArray.from(this.pixels, (channel) => channel * 255),
    );
  }

  private blend(amounts: Float32Array, paint: Paint): void {
    const { pixels, width } = this;
    amounts.forEach((amount, pixel) => {
      if (amount < 1 / 512) return;
      const [red, green, blue, opacity = 1] =
        typeof paint === 'function' ? paint((pixel % width) + 0.5, Math.floor(pixel / width) + 0.5) : paint;
      const over = amount * opacity;
      const at = pixel * 4;
      const under = pixels[at + 3]! * (1 - over);
      const sum = over + under;
      if (sum === 0) return;
      [red, green, blue].forEach((channel, i) => {
        pixels[at + i] = ((channel / 255) * over + pixels[at + i]! * under) / sum;
      });
      pixels[at + 3] = sum;
    });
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
 * How much of each pixel an outline covers. Every edge notes, for each row, the change that it brings to the pixels on
 * its right; summed from the left this gives the exact areas.
 */
class Coverage {
  private readonly changes: Float32Array;

  constructor(
    private readonly width: number,
    private readonly height: number,
  ) {
    this.changes = new Float32Array((width + 2) * height);
  }

  add(outline: readonly Point[]): void {
    outline.forEach((from, i) => this.edge(from, outline[(i + 1) % outline.length]!));
  }

  amounts(): Float32Array {
    const result = new Float32Array(this.width * this.height);
    for (let y = 0; y < this.height; y++) {
      let sum = 0;
      for (let x = 0; x < this.width; x++) {
        sum += this.changes[y * (this.width + 2) + x]!;
        result[y * this.width + x] = Math.min(Math.abs(sum), 1);
      }
    }
    return result;
  }

  private edge(from: Point, to: Point): void {
    if (from[1] === to[1]) return;
    const direction = from[1] < to[1] ? 1 : -1;
    const [top, bottom] = direction === 1 ? [from, to] : [to, from];
    const slope = (bottom[0] - top[0]) / (bottom[1] - top[1]);
    const end = Math.min(bottom[1], this.height);
    for (let y = Math.max(top[1], 0); y < end;) {
      const row = Math.floor(y);
      const next = Math.min(row + 1, end);
      const x = (at: number): number => Math.min(Math.max(top[0] + (at - top[1]) * slope, 0), this.width);
      this.row(row, x(y), x(next), (next - y) * direction);
      y = next;
    }
  }

  /** The part of an edge within one row, spread over the pixels that it crosses. */
  private row(row: number, from: number, to: number, height: number): void {
    const start = row * (this.width + 2);
    const [left, right] = from < to ? [from, to] : [to, from];
    const first = Math.floor(left);
    const last = Math.max(Math.ceil(right), first + 1);
    let before = 0;
    for (let pixel = first; pixel < last; pixel++) {
      // What lies right of the edge within this pixel, as a share of its area.
      const enter = Math.max(left, pixel);
      const leave = Math.min(right, pixel + 1);
      const part = right > left ? (leave - enter) / (right - left) : 1;
      const passed = right > left ? (enter - left) / (right - left) : 0;
      const covered = height * (passed + part * (pixel + 1 - (enter + leave) / 2));
      this.changes[start + pixel] = this.changes[start + pixel]! + covered - before;
      before = covered;
    }
    this.changes[start + last] = this.changes[start + last]! + height - before;
  }
}
