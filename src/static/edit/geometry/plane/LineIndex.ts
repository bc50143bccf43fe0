import type { RectangleLike } from './Rectangle';

/** Touched by one line; a longer one is compared with every box instead. */
const MOST_SQUARES = 400;
/** Of one line in a list: its start, the way to its end, and its owner. */
const NUMBERS = 5;

/** Finds out whether lines run through a box: they are filed by squares of the plane. */
export class LineIndex {
  private readonly squares = new Map<number, number[]>();
  private readonly long: number[] = [];
  private readonly gone = new Set<number>();

  /** @param size of a square, about that of the boxes that are asked for */
  constructor(private readonly size = 400) {}

  /** @param owner a number by which its lines can be left out of account */
  add(x1: number, y1: number, x2: number, y2: number, owner = 0): void {
    const { size, squares } = this;
    const [left, right] = [Math.floor(Math.min(x1, x2) / size), Math.floor(Math.max(x1, x2) / size)];
    const [top, bottom] = [Math.floor(Math.min(y1, y2) / size), Math.floor(Math.max(y1, y2) / size)];
    if (!((right - left + 1) * (bottom - top + 1) <= MOST_SQUARES))
      return void this.long.push(x1, y1, x2 - x1, y2 - y1, owner);
    for (let x = left; x <= right; x++)
      for (let y = top; y <= bottom; y++) {
        const key = x * 65536 + y;
        let square = squares.get(key);
        if (!square) squares.set(key, (square = []));
        square.push(x1, y1, x2 - x1, y2 - y1, owner);
      }
  }

  /** Its lines no longer count. */
  leave(owner: number): void {
    this.gone.add(owner);
  }

  /** Whether a line runs through the box; one along its border doesn't. @param except owner of lines that may */
  crosses(box: RectangleLike, except = -1): boolean {
    const { size, squares } = this;
    const [right, bottom] = [Math.floor(box.right / size), Math.floor(box.bottom / size)];
    if (this.someCross(this.long, box, except)) return true;
    for (let x = Math.floor(box.left / size); x <= right; x++)
      for (let y = Math.floor(box.top / size); y <= bottom; y++) {
        const square = squares.get(x * 65536 + y);
        if (square && this.someCross(square, box, except)) return true;
      }
    return false;
  }

  private someCross(lines: readonly number[], box: RectangleLike, except: number): boolean {
    const { left, top, right, bottom } = box;
    for (let i = 0; i < lines.length; i += NUMBERS) {
      const owner = lines[i + 4]!;
      if (owner === except || this.gone.has(owner)) continue;
      const [x, y, dx, dy] = [lines[i]!, lines[i + 1]!, lines[i + 2]!, lines[i + 3]!];
      // The stretch that lies between two sides of the box, then between the others, too.
      let [from, to] = [0, 1];
      if (dx) {
        const [a, b] = [(left - x) / dx, (right - x) / dx];
        from = Math.max(from, Math.min(a, b));
        to = Math.min(to, Math.max(a, b));
      } else if (x <= left || x >= right) continue;
      if (dy) {
        const [a, b] = [(top - y) / dy, (bottom - y) / dy];
        from = Math.max(from, Math.min(a, b));
        to = Math.min(to, Math.max(a, b));
      } else if (y <= top || y >= bottom) continue;
      if (from < to) return true;
    }
    return false;
  }
}
