import { drawPlan, type PlanFile } from '../../demo/painter/planPicture';

export interface PlanPicture {
  readonly type: string;
  readonly body: Uint8Array;
}

/** Some kB each. */
const MOST = 2000;

/**
 * Plans without dimensions, which nobody could read in a list. All look alike, whenever they were saved: they are drawn
 * when somebody asks, and kept for the next one.
 */
export class PlanPictures {
  /** By their paths: whatever is drawn anew has a new one. */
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
