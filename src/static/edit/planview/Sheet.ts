import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { sizeOfText } from './Figure';

const INK = '#111111';
const FONT = 'Arial, "Microsoft YaHei", sans-serif';
/** Around the whole drawing, in px. */
const MARGIN = 20;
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

interface Stroke {
  readonly path: string;
  readonly color: string;
  readonly width: number;
  readonly fill?: string;
  readonly opacity: number;
  readonly dash?: number;
}

interface Label {
  readonly text: string;
  readonly x: number;
  readonly y: number;
  /** Below the place, so that the text stands where it should. */
  readonly drop: number;
  readonly size: number;
  readonly angle: number;
  readonly color: string;
}

type Mark = Stroke | Label;

/** A drawing for the workshop: lines, shapes and sizes in pixels, y downward. It is written as a picture of any size. */
export class Sheet {
  private readonly marks: Mark[] = [];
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
    this.marks.push({ text, x: place.x, y: place.y, drop, size, angle, color });
    const half = sizeOfText(text, size).width / 2;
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

  private path(path: string, { color = INK, opacity = 0.8, width = 1, ...look }: Look): void {
    this.marks.push({ path, color, opacity, width, ...look });
  }

  private cover(points: readonly PointLike[]): void {
    for (const { x, y } of points) {
      this.left = Math.min(this.left, x);
      this.top = Math.min(this.top, y);
      this.right = Math.max(this.right, x);
      this.bottom = Math.max(this.bottom, y);
    }
  }

  /** What the drawing covers, with a margin. */
  box(margin = MARGIN): Rectangle {
    const [x, y] = [this.left - margin, this.top - margin];
    return new Rectangle(x, y, Math.ceil(this.right + margin - x), Math.ceil(this.bottom + margin - y));
  }

  /** The whole drawing as the address of a picture that stays sharp at any size. */
  toURL(): string {
    const { height, width, x, y } = this.box();
    const font = `font-family="${FONT.replaceAll('"', "'")}" text-anchor="middle" paint-order="stroke"`;
    const size = `width="${width}" height="${height}" viewBox="${round(x)} ${round(y)} ${width} ${height}"`;
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" ${size} ${font}>${this.marks.map(write).join('')}</svg>`;
    return `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`;
  }

  /** The same in pixels, for programs that can't read the other. It needs a page. */
  toPNG(density = 2): string {
    const { height, width, x, y } = this.box();
    const canvas = document.createElement('canvas');
    canvas.width = width * density;
    canvas.height = height * density;
    const pen = canvas.getContext('2d')!;
    pen.fillStyle = '#ffffff';
    pen.fillRect(0, 0, canvas.width, canvas.height);
    pen.scale(density, density);
    pen.translate(-x, -y);
    pen.textAlign = 'center';
    pen.lineJoin = 'round';
    for (const mark of this.marks) paint(pen, mark);
    return canvas.toDataURL('image/png');
  }
}

function write(mark: Mark): string {
  if ('text' in mark) {
    const { angle, color, drop, size, text, x, y } = mark;
    const turn = angle ? ` transform="rotate(${round((angle * 180) / Math.PI)} ${at(mark)})"` : '';
    const look = `font-size="${size}" fill="${color}" stroke="#ffffff" stroke-width="${size / 5}"`;
    return `<text x="${round(x)}" y="${round(y + drop)}" ${look}${turn}>${escape(text)}</text>`;
  }
  const { color, dash, fill, opacity, path, width } = mark;
  const inside = fill ? `fill="${fill}" fill-opacity="${opacity}"` : 'fill="none"';
  return `<path d="${path}" ${inside} stroke="${color}" stroke-width="${width}"${dash ? ` stroke-dasharray="${dash}"` : ''}/>`;
}

function paint(pen: CanvasRenderingContext2D, mark: Mark): void {
  pen.save();
  if ('text' in mark) {
    const { angle, color, drop, size, text, x, y } = mark;
    pen.translate(x, y);
    pen.rotate(angle);
    pen.font = `${size}px ${FONT}`;
    pen.fillStyle = color;
    pen.strokeStyle = '#ffffff';
    pen.lineWidth = size / 5;
    pen.strokeText(text, 0, drop);
    pen.fillText(text, 0, drop);
  } else {
    const { color, dash, fill, opacity, width } = mark;
    const path = new Path2D(mark.path);
    pen.strokeStyle = color;
    pen.lineWidth = width;
    if (fill) {
      pen.fillStyle = fill;
      pen.globalAlpha = opacity;
      pen.fill(path);
      pen.globalAlpha = 1;
    }
    if (dash) pen.setLineDash([dash]);
    pen.stroke(path);
  }
  pen.restore();
}

const round = (value: number): number => Math.round(value * 100) / 100;
const at = ({ x, y }: PointLike): string => `${round(x)} ${round(y)}`;
const escape = (text: string): string =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;');
