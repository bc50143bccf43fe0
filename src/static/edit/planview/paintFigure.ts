import { boundsOf, type Figure, isLettering, type Lettering, LINE_HEIGHT, type Path } from './Figure';

const FONT = `"PingFang SC", "HarmonyOS Sans SC", MiSans, "Microsoft YaHei", "Noto Sans CJK SC", "Noto Sans SC", sans-serif`;
/** Pixels in one of the picture, on dense screens. */
const DENSEST = 2;
/** Room around a drawing, in px. */
const MARGIN = { x: 3, y: 1 };

const css = (color: number): string => `#${color.toString(16).padStart(6, '0')}`;

/** Null without a screen. */
export const createPaper = (): CanvasRenderingContext2D | null =>
  globalThis.document?.createElement('canvas').getContext('2d') ?? null;

/** A PNG data URL of the figure on white, of one px for each of its units; null when it is empty. */
export function paintFigure(figure: Figure, context: CanvasRenderingContext2D): string | null {
  const shapes = figure.flatten();
  const bounds = boundsOf(shapes);
  if (!bounds || bounds.width <= 1 || bounds.height <= 1) return null;
  const { canvas } = context;
  const density = Math.min(globalThis.devicePixelRatio || 1, DENSEST);
  canvas.width = Math.ceil(bounds.width + 2 * MARGIN.x) * density;
  canvas.height = Math.ceil(bounds.height + 2 * MARGIN.y) * density;
  context.fillStyle = '#ffffff';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.scale(density, density);
  context.translate(MARGIN.x - bounds.left, MARGIN.y - bounds.top);
  context.lineJoin = 'round';
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  for (const shape of shapes) {
    if (isLettering(shape)) paintLettering(context, shape);
    else paintPath(context, shape);
  }
  return canvas.toDataURL('image/png');
}

function paintPath(context: CanvasRenderingContext2D, path: Path): void {
  const { closed, color = 0, dash, fill, points, width = 1 } = path;
  context.beginPath();
  for (const { x, y } of points) context.lineTo(x, y);
  if (closed) context.closePath();
  if (fill !== undefined) {
    context.fillStyle = css(fill);
    context.fill();
  }
  if (!width) return;
  context.setLineDash(dash ? [...dash] : []);
  context.strokeStyle = css(color);
  context.lineWidth = Math.max(width, 1); // a hairline stays visible at every size
  context.stroke();
}

/** Texts are read from below or from the right, whichever way their figure is turned. */
function paintLettering(context: CanvasRenderingContext2D, lettering: Lettering): void {
  const { at, bold, color = 0, rotation = 0, size, text } = lettering;
  context.save();
  context.translate(at.x, at.y);
  context.rotate(rotation + (isUpsideDown(rotation) ? Math.PI : 0));
  context.font = `${bold ? 700 : 400} ${size}px ${FONT}`;
  context.fillStyle = css(color);
  // A white rim keeps it readable over lines.
  context.strokeStyle = '#ffffff';
  context.lineWidth = size / 4;
  context.setLineDash([]);
  const lines = text.split('\n');
  for (const paint of ['strokeText', 'fillText'] as const)
    lines.forEach((line, i) => context[paint](line, 0, (i - (lines.length - 1) / 2) * LINE_HEIGHT * size));
  context.restore();
}

const isUpsideDown = (rotation: number): boolean =>
  Math.cos(rotation) < -1e-6 || (Math.abs(Math.cos(rotation)) <= 1e-6 && Math.sin(rotation) > 0);
