import { drawPlan, type PlanFile } from '../../demo/painter/planPicture';

export interface PlanPicture {
  readonly type: string;
  readonly body: Uint8Array;
}

/** Some kB each. */
const MOST = 2000;

/**
 * Draws plans without dimensions, which nobody could read in a list, when a picture is first requested, and keeps it.
 */
export class PlanPictures {
  /** By their paths: a new picture has a new path. */
  private readonly kept = new Map<string, PlanPicture>();

  /** @param size in pixels */
  constructor(private readonly size: number) {}

  /** @returns none for a drawing from elsewhere that lacks what a picture needs */
  find(path: string, drawing: () => string): PlanPicture | undefined {
    const known = this.kept.get(path);
    if (known) return known;
    const body = drawPlan(JSON.parse(drawing()) as PlanFile, this.size);
    if (!body) return undefined;
    if (this.kept.size >= MOST) this.kept.clear();
    const picture = { type: 'image/png', body };
    this.kept.set(path, picture);
    return picture;
  }
}
