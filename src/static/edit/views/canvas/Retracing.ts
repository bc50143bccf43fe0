import { type GraphicsInstructions, type GraphicsPath, Matrix, type ShapePath, Polygon } from 'pixi.js';

/** A path as the renderer keeps it. */
interface Steps {
  readonly instructions: readonly { readonly action: string; readonly data: number[] }[];
  /** The outlines made of them; when the path is dirty, they are made anew. */
  readonly shapePath: ShapePath;
  _dirty: boolean;
}

/** Moves the lines of a drawing while it is drawn once more, for as long as it comes out alike. */
export class Retracing {
  /** The fill or line that was drawn last. */
  last: GraphicsInstructions | null = null;
  private alike = true;
  private painted = 0;
  private step = 0;
  /** That of the next fill or line. */
  private path: Steps | undefined;

  constructor(
    private readonly instructions: readonly GraphicsInstructions[],
    private readonly paints: readonly unknown[],
  ) {
    this.path = pathOf(instructions[0]);
  }

  get done(): boolean {
    return this.alike && this.painted === this.instructions.length;
  }

  go(action: 'moveTo' | 'lineTo', x: number, y: number): void {
    const step = this.path?.instructions[this.step++];
    if (step?.action !== action) this.alike = false;
    else {
      step.data[0] = x;
      step.data[1] = y;
    }
  }

  colour(action: 'fill' | 'stroke', style: unknown): void {
    const { path, painted, instructions } = this;
    const instruction = instructions[painted];
    // A line may follow the path that was filled before.
    const again = this.step === 0 && path !== undefined && path === pathOf(this.last);
    if (instruction?.action !== action || !path || !isSame(style, this.paints[painted])) this.alike = false;
    else if (!again && this.step !== path.instructions.length) this.alike = false;
    if (path && !again) path._dirty ||= !moveOutlines(path);
    this.last = instruction ?? this.last;
    this.path = pathOf(instructions[++this.painted]);
    this.step = 0;
  }
}

const pathOf = (instruction: GraphicsInstructions | null | undefined): Steps | undefined =>
  (instruction?.data as { path?: GraphicsPath } | undefined)?.path as unknown as Steps | undefined;

/** Brings the outlines of a path in line with its steps. @returns false unless each step still leads to a corner */
function moveOutlines({ instructions, shapePath: { shapePrimitives } }: Steps): boolean {
  let next = 0;
  let points: number[] = [];
  let end = 0;
  for (const { action, data } of instructions) {
    const x = data[0]!;
    const y = data[1]!;
    if (action === 'moveTo') {
      const shape = shapePrimitives[next++]?.shape;
      if (end !== points.length || !(shape instanceof Polygon)) return false;
      ({ points } = shape);
      end = 0;
    } else if (action !== 'lineTo' || (x === points[end - 2] && y === points[end - 1])) return false;
    points[end++] = x;
    points[end++] = y;
  }
  return next === shapePrimitives.length && end === points.length;
}

/** Whether two fills or lines were asked to look alike: a colour, or settings of the renderer. */
function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!(a instanceof Object) || !(b instanceof Object)) return false;
  const [one, other] = [a as Record<string, unknown>, b as Record<string, unknown>];
  for (const key in one) {
    const [value, known] = [one[key], other[key]];
    if (value !== known && !(value instanceof Matrix && value.equals(known as Matrix))) return false;
  }
  for (const key in other) if (!(key in one)) return false;
  return true;
}
