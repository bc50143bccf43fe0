import type { RectangleLike } from './Rectangle';

/** Touched by one line; a longer one is compared with every box instead. */
const MOST_SQUARES = 400;
/** Of one line: its start, the way to its end, and its owner. */
const NUMBERS = 5;

/** Finds out whether lines run through a box: they are filed by squares of the plane. */
export class LineIndex {
  private readonly lines: number[] = [];
  /** Where the lines begin in the list that touch a square. */
  private readonly squares = new Map<number, number[]>();
  private readonly long: number[] = [];
  private readonly gone = new Set<number>();
  /** Around all lines. */
  readonly reach = { left: Infinity, top: Infinity, right: -Infinity, bottom: -Infinity };

  /** @param size of a square, about that of the boxes that are asked for */
  constructor(private readonly size = 400) {}

  /** @param owner a number by which its lines can be left out of account */
  add(x1: number, y1: number, x2: number, y2: number, owner = 0): void {
    const { lines, long, size, squares } = this;
    const at = lines.length;
    lines.push(x1, y1, x2 - x1, y2 - y1, owner);
    const { reach } = this;
    reach.left = Math.min(reach.left, x1, x2);
    reach.right = Math.max(reach.right, x1, x2);
    reach.top = Math.min(reach.top, y1, y2);
    reach.bottom = Math.max(reach.bottom, y1, y2);
    const left = Math.floor(Math.min(x1, x2) / size);
    const right = Math.floor(Math.max(x1, x2) / size);
    const top = Math.floor(Math.min(y1, y2) / size);
    const bottom = Math.floor(Math.max(y1, y2) / size);
    if (!((right - left + 1) * (bottom - top + 1) <= MOST_SQUARES)) return void long.push(at);
    for (let x = left; x <= right; x++)
      for (let y = top; y <= bottom; y++) {
        const square = squares.get(x * 65536 + y);
        if (square) square.push(at);
        else squares.set(x * 65536 + y, [at]);
      }
  }

  /** Its lines no longer count. */
  leave(owner: number): void {
    this.gone.add(owner);
  }

  /** Whether a line runs through the box; one along its border doesn't. @param except owner of lines to ignore */
  crosses(box: RectangleLike, except = -1): boolean {
    const { long, reach, size, squares } = this;
    if (box.left > reach.right || box.right < reach.left || box.top > reach.bottom || box.bottom < reach.top)
      return false;
    const right = Math.floor(box.right / size);
    const bottom = Math.floor(box.bottom / size);
    if (this.someCross(long, box, except)) return true;
    for (let x = Math.floor(box.left / size); x <= right; x++)
      for (let y = Math.floor(box.top / size); y <= bottom; y++) {
        const square = squares.get(x * 65536 + y);
        if (square && this.someCross(square, box, except)) return true;
      }
    return false;
  }

  private someCross(places: readonly number[], { bottom, left, right, top }: RectangleLike, except: number): boolean {
    const { gone, lines } = this;
    for (const at of places) {
      const owner = lines[at + NUMBERS - 1]!;
      if (owner === except || (owner && gone.has(owner))) continue;
      const x = lines[at]!;
      const y = lines[at + 1]!;
      const dx = lines[at + 2]!;
      const dy = lines[at + 3]!;
      // The stretch that lies between two sides of the box, then between the others, too.
      let from = 0;
      let to = 1;
      if (dx) {
        const a = (left - x) / dx;
        const b = (right - x) / dx;
        from = Math.max(from, Math.min(a, b));
        to = Math.min(to, Math.max(a, b));
      } else if (x <= left || x >= right) continue;
      if (dy) {
        const a = (top - y) / dy;
        const b = (bottom - y) / dy;
        from = Math.max(from, Math.min(a, b));
        to = Math.min(to, Math.max(a, b));
      } else if (y <= top || y >= bottom) continue;
      if (from < to) return true;
    }
    return false;
  }
}
