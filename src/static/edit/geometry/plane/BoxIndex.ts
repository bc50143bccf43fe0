import type { RectangleLike } from './Rectangle';
import { RectangleUtil } from './RectangleUtil';

/** Touched by one box; a larger box is compared with all others instead. */
const MOST_SQUARES = 10_000;

/** Finds out what a box would cover without asking all others: they are filed by squares of the plane. */
export class BoxIndex {
  private readonly squares = new Map<number, RectangleLike[]>();
  private readonly all = new Set<RectangleLike>();
  private readonly large = new Set<RectangleLike>();

  /** @param size of a square, about that of a common box */
  constructor(
    boxes: Iterable<RectangleLike> = [],
    private readonly size = 400,
  ) {
    for (const box of boxes) this.add(box);
  }

  add(box: RectangleLike): void {
    this.all.add(box);
    if (this.isLarge(box)) return void this.large.add(box);
    this.visit(box, (key) => {
      const square = this.squares.get(key);
      if (square) square.push(box);
      else this.squares.set(key, [box]);
      return false;
    });
  }

  /** @param box one that was added, and is as it was */
  delete(box: RectangleLike): void {
    this.all.delete(box);
    if (this.large.delete(box)) return;
    this.visit(box, (key) => {
      const square = this.squares.get(key);
      const at = square?.indexOf(box) ?? -1;
      if (at >= 0) square!.splice(at, 1);
      if (square && !square.length) this.squares.delete(key);
      return false;
    });
  }

  /** Any box that has more than a border in common with this one. */
  find(box: RectangleLike): RectangleLike | null {
    const covers = (other: RectangleLike): boolean => RectangleUtil.overlap(other, box);
    const isLarge = this.isLarge(box);
    for (const other of isLarge ? this.all : this.large) if (covers(other)) return other;
    if (isLarge) return null;
    let hit: RectangleLike | undefined;
    this.visit(box, (key) => {
      hit = this.squares.get(key)?.find(covers);
      return hit !== undefined;
    });
    return hit ?? null;
  }

  private isLarge({ left, top, right, bottom }: RectangleLike): boolean {
    return ((right - left) / this.size + 1) * ((bottom - top) / this.size + 1) > MOST_SQUARES;
  }

  /** Goes through the squares that the box touches, until one is enough. */
  private visit({ left, top, right, bottom }: RectangleLike, enough: (key: number) => boolean): void {
    const at = (place: number): number => Math.floor(place / this.size);
    if (!Number.isFinite(left + top + right + bottom)) return;
    for (let x = at(left); x <= at(right); x++)
      for (let y = at(top); y <= at(bottom); y++) if (enough(x * 65536 + y)) return;
  }
}
