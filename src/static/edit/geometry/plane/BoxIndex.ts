import type { RectangleLike } from './Rectangle';
import { RectangleUtil } from './RectangleUtil';

/** Touched by one box; a larger box is compared with all others instead. */
const MOST_SQUARES = 10_000;

/** Finds out what a box would cover without asking all others: they are filed by squares of the plane. */
export class BoxIndex {
  private readonly squares = new Map<number, RectangleLike[]>();
  private readonly all: RectangleLike[] = [];
  private readonly large: RectangleLike[] = [];

  /** @param size of a square, about that of a common box */
  constructor(
    boxes: Iterable<RectangleLike> = [],
    private readonly size = 400,
  ) {
    for (const box of boxes) this.add(box);
  }

  add(box: RectangleLike): void {
    this.all.push(box);
    if (this.isLarge(box)) return void this.large.push(box);
    this.visit(box, (key) => {
      const square = this.squares.get(key);
      if (square) square.push(box);
      else this.squares.set(key, [box]);
      return false;
    });
  }

  /** Any box that has more than a border in common with this one. */
  find(box: RectangleLike): RectangleLike | null {
    const covers = (other: RectangleLike): boolean => RectangleUtil.overlap(other, box);
    let hit = (this.isLarge(box) ? this.all : this.large).find(covers);
    if (hit || this.isLarge(box)) return hit ?? null;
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
