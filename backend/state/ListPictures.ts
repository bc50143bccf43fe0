import { drawPlan, type PlanFile } from '../demo/painter/planPicture';

export interface ListPicture {
  readonly type: string;
  readonly body: Uint8Array;
}

/** Some kB each. */
const MOST = 2000;

/**
 * Lists show all windows alike, whenever they were saved: without dimensions, which nobody could read there. Their
 * pictures are drawn when somebody asks, and kept for the next one.
 */
export class ListPictures {
  /** By their paths: whatever is drawn anew has a new one. */
  private readonly kept = new Map<string, ListPicture>();

  /** @param size in pixels */
  constructor(private readonly size: number) {}

  /** @returns none for a drawing from elsewhere that lacks what a picture needs */
  find(path: string, drawing: () => string): ListPicture | undefined {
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
