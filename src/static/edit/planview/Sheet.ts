import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';

const INK = '#111111';
/** How wide a character is, as a share of the size: enough to leave room for it. */
const CHARACTER = 0.62;
const QUARTER = Math.PI / 2;

interface Look {
  readonly color?: string;
  readonly fill?: string;
  /** Of the fill. */
  readonly opacity?: number;
  readonly dash?: number;
  readonly width?: number;
}

interface TextLook {
  readonly size?: number;
  /** In radians. */
  readonly angle?: number;
  /** Where the place is: in the middle of the text, below it or above it. */
  readonly align?: 'middle' | 'below' | 'above';
  readonly color?: string;
}

/** Text that is never upside down runs this way, in radians. */
export const upright = (angle: number): number => (Math.cos(angle) < -1e-9 ? angle + Math.PI : angle);

/** A drawing for the workshop: lines, shapes and sizes in pixels, y downward. It is written as a picture of any size. */
export class Sheet {
  private readonly marks: string[] = [];
  private left = Infinity;
  private top = Infinity;
  private right = -Infinity;
  private bottom = -Infinity;

  line(points: readonly PointLike[], look: Look = {}): void {
    this.path(`M${points.map(at).join('L')}`, look);
    this.cover(points);
  }

  polygon(points: readonly PointLike[], look: Look = {}): void {
    this.path(`M${points.map(at).join('L')}Z`, look);
    this.cover(points);
  }

  circle({ x, y }: PointLike, radius: number, look: Look = {}): void {
    this.path(
      `M${at({ x: x - radius, y })}a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0Z`,
      look,
    );
    this.cover([
      { x: x - radius, y: y - radius },
      { x: x + radius, y: y + radius },
    ]);
  }

  /** A filled tip that points along a direction. */
  arrow(tip: PointLike, angle: number, length = 10, color = INK): void {
    const base = Point2DUtil.offset(tip, angle, -length);
    const corners = [1, -1].map((side) => Point2DUtil.offset(base, angle + side * QUARTER, 3));
    this.polygon([tip, ...corners], { fill: color, color, opacity: 1 });
  }

  text(
    text: string,
    place: PointLike,
    { size = 20, angle = 0, align = 'middle', color = '#000000' }: TextLook = {},
  ): void {
    const drop = { middle: 0.35, below: 0.85, above: -0.2 }[align] * size;
    const turn = angle ? ` transform="rotate(${round((angle * 180) / Math.PI)} ${at(place)})"` : '';
    this.marks.push(
      `<text x="${round(place.x)}" y="${round(place.y + drop)}" font-size="${size}" fill="${color}" stroke="#ffffff" stroke-width="${size / 5}"${turn}>${escape(text)}</text>`,
    );
    const half = (text.length * size * CHARACTER) / 2;
    this.cover([1, -1].map((side) => Point2DUtil.offset(place, angle, side * half)));
    this.cover([1, -1].map((side) => Point2DUtil.offset(place, angle + QUARTER, side * size)));
  }

  /** A size between two points, drawn beside them. @param away where the line is moved to, in px; negative to the right */
  dimension(from: PointLike, to: PointLike, text: string, away = 8, size = 20): void {
    const angle = Point2DUtil.angle(from, to);
    const out = angle - QUARTER * Math.sign(away);
    const [a, b] = [from, to].map((end) => Point2DUtil.offset(end, out, Math.abs(away)));
    for (const end of [from, to]) this.line([end, Point2DUtil.offset(end, out, 2 * Math.abs(away))]);
    this.line([a!, b!]);
    this.arrow(a!, angle + Math.PI);
    this.arrow(b!, angle);
    const reading = upright(angle);
    // Above the line as it is read, unless the measured shape is there.
    const isAbove = Math.sin(out - reading) < 0;
    this.text(text, Point2DUtil.interpolate(a!, b!, 0.5), { angle: reading, align: isAbove ? 'above' : 'below', size });
  }

  private path(path: string, { color = INK, dash, fill, opacity = 0.8, width = 1 }: Look): void {
    const inside = fill ? `fill="${fill}" fill-opacity="${opacity}"` : 'fill="none"';
    const dashes = dash ? ` stroke-dasharray="${dash}"` : '';
    this.marks.push(`<path d="${path}" ${inside} stroke="${color}" stroke-width="${width}"${dashes}/>`);
  }

  private cover(points: readonly PointLike[]): void {
    for (const { x, y } of points) {
      this.left = Math.min(this.left, x);
      this.top = Math.min(this.top, y);
      this.right = Math.max(this.right, x);
      this.bottom = Math.max(this.bottom, y);
    }
  }

  /** The whole drawing with a margin, as the address of a picture. */
  toURL(margin = 20): string {
    const [width, height] = [this.right - this.left + 2 * margin, this.bottom - this.top + 2 * margin].map(Math.ceil);
    const box = [this.left - margin, this.top - margin, width, height].map((value) => round(value!)).join(' ');
    const font = `font-family="Arial, 'Microsoft YaHei', sans-serif" text-anchor="middle" paint-order="stroke"`;
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${box}" ${font}>${this.marks.join('')}</svg>`;
    return `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`;
  }
}

const round = (value: number): number => Math.round(value * 100) / 100;
const at = ({ x, y }: PointLike): string => `${round(x)} ${round(y)}`;
const escape = (text: string): string =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;');
