import { type GraphicsInstructions, type GraphicsPath, Matrix } from 'pixi.js';

/** A path as the renderer keeps it. */
interface Steps {
  readonly instructions: readonly { readonly action: string; readonly data: number[] }[];
  _dirty: boolean;
}

/** Moves the lines of a drawing while it is drawn once more, for as long as it comes out alike. */
export class Retracing {
  /** The fill or line that was drawn last. */
  last: GraphicsInstructions | null = null;
  private alike = true;
  private painted = 0;
  private step = 0;

  constructor(
    private readonly instructions: readonly GraphicsInstructions[],
    private readonly paints: readonly unknown[],
  ) {}

  get done(): boolean {
    return this.alike && this.painted === this.instructions.length;
  }

  private get path(): Steps | undefined {
    return (this.instructions[this.painted]?.data as { path?: GraphicsPath } | undefined)?.path as unknown as Steps;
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
    if (path) path._dirty = true;
    this.last = instruction ?? this.last;
    this.painted++;
    this.step = 0;
  }
}

const pathOf = (instruction: GraphicsInstructions | null): unknown =>
  (instruction?.data as { path?: GraphicsPath } | undefined)?.path;

/** Whether two fills or lines were asked to look alike: a colour, or settings of the renderer. */
function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!(a instanceof Object) || !(b instanceof Object)) return false;
  const [one, other] = [Object.entries(a), b as Record<string, unknown>];
  return (
    one.length === Object.keys(other).length &&
    one.every(([key, value]) => value === other[key] || (value instanceof Matrix && value.equals(other[key] as Matrix)))
  );
}
