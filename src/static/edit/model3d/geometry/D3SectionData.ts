import { MathUtil } from '@edit/geometry/MathUtil';
import { D3Poly2DInfo } from './D3Poly2DInfo';
import { D3Util } from './D3Util';

/** What is read of a profile's drawing. */
export interface SectionJson {
  readonly polylines?: readonly { readonly vertex?: readonly number[] }[] | null;
  /** Single segments x1, y1, x2, y2 of drawings without outlines. */
  readonly lines?: readonly number[] | null;
}

/** Digits to which an outline's ends count as one point. */
const CLOSED = 3;

/** The cross-section of a profile: its outlines and holes, in mm. */
export class D3SectionData {
  readonly polylines: D3Poly2DInfo[] = [];
  // Of what is no hole; without any outline they are the other way round.
  maxX = -1e22;
  minX = 1e22;
  maxY = -1e22;
  minY = 1e22;

  constructor({ polylines, lines }: SectionJson) {
    if (polylines) for (const { vertex } of polylines) this.addOutline(vertex ?? []);
    else
      for (let i = 0; i + 4 <= (lines?.length ?? 0); i += 4)
        this.polylines.push(new D3Poly2DInfo(lines!.slice(i, i + 4)));
    for (const outline of this.polylines) {
      if (outline.isInside) continue;
      this.minX = Math.min(this.minX, outline.minX);
      this.maxX = Math.max(this.maxX, outline.maxX);
      this.minY = Math.min(this.minY, outline.minY);
      this.maxY = Math.max(this.maxY, outline.maxY);
    }
  }

  /** Whether its sizes can be used: a drawing may hold nothing. */
  get hasSize(): boolean {
    return this.maxX >= this.minX && this.maxY >= this.minY;
  }

  get length(): number {
    return this.maxX - this.minX;
  }

  get width(): number {
    return this.maxY - this.minY;
  }

  private addOutline(vertex: readonly number[]): void {
    if (vertex.length < 4) return;
    const added = new D3Poly2DInfo(close(vertex));
    for (const held of this.polylines) {
      if (held.isInside) continue;
      if (held.covers(added) && D3Util.polygonInOther(added.vertexs, held.vertexs)) added.isInside = true;
      else if (added.covers(held) && D3Util.polygonInOther(held.vertexs, added.vertexs)) held.isInside = true;
    }
    this.polylines.push(added);
  }
}

/** The last point repeats the first; a single segment stays open. */
function close(points: readonly number[]): readonly number[] {
  const [x, y] = points as [number, number];
  const isClosed = MathUtil.equal(x, points.at(-2)!, CLOSED) && MathUtil.equal(y, points.at(-1)!, CLOSED);
  return points.length === 4 || isClosed ? points : [...points, x, y];
}
