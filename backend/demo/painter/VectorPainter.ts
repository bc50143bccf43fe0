import { boundsOf } from './outlines';
import type { Colour, Pen, Point, Stroke } from './Painter';

/** Writes a drawing as an SVG, which ends where the drawing does. */
export class VectorPainter implements Pen {
  private readonly paths: string[] = [];
  private readonly covered: Point[] = [];

  fill(outlines: readonly (readonly Point[])[], paint: Colour): void {
    this.add(outlines, true, 0, inked('fill', paint));
  }

  stroke(lines: readonly (readonly Point[])[], paint: Colour, { closed = false, dash, width }: Stroke): void {
    const dashes = dash ? ` stroke-dasharray="${dash.join(' ')}"` : '';
    this.add(lines, closed, width / 2, `fill="none" ${inked('stroke', paint)} stroke-width="${width}"${dashes}`);
  }

  /** @param foot the middle of the text's lower edge */
  write(text: string, [x, y]: Point, size: number, paint: Colour): void {
    const place = `x="${round(x)}" y="${round(y)}" font-size="${size}" font-family="sans-serif" text-anchor="middle"`;
    const ground = 'stroke="#fff" stroke-width="5" stroke-linejoin="round" paint-order="stroke"'; // lines may cross it
    this.paths.push(`<text ${place} ${inked('fill', paint)} ${ground}>${text.replaceAll(/[&<>]/g, '')}</text>`);
  }

  private add(lines: readonly (readonly Point[])[], closed: boolean, reach: number, look: string): void {
    if (!lines.length) return;
    const { bottom, left, right, top } = boundsOf(lines.flat());
    this.covered.push([left - reach, top - reach], [right + reach, bottom + reach]);
    const path = lines.map(
      (line) => `M${line.map((point) => point.map(round).join(' ')).join('L')}${closed ? 'Z' : ''}`,
    );
    this.paths.push(`<path d="${path.join('')}" ${look}/>`);
  }

  svg(): string {
    const { bottom, left, right, top } = boundsOf(this.covered);
    const [width, height] = [round(right - left), round(bottom - top)];
    const box = `width="${width}" height="${height}" viewBox="${round(left)} ${round(top)} ${width} ${height}"`;
    return `<svg xmlns="http://www.w3.org/2000/svg" ${box} stroke-linejoin="miter">${this.paths.join('')}</svg>`;
  }
}

const inked = (use: 'fill' | 'stroke', [red, green, blue, opacity = 1]: Colour): string =>
  `${use}="rgb(${red},${green},${blue})"${opacity < 1 ? ` ${use}-opacity="${opacity}"` : ''}`;

const round = (value: number): number => Math.round(value * 100) / 100;
