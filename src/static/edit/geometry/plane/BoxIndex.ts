import type { RectangleLike } from './Rectangle';
import { RectangleUtil } from './RectangleUtil';

/** Finds out what a box would cover without asking all others: they are filed by squares of the plane. */
export class BoxIndex {
  private readonly squares = new Map<number, RectangleLike[]>();

  /** @param size of a square, about that of a common box */
  constructor(
    boxes: Iterable<RectangleLike> = [],
    private readonly size = 400,
  ) {
    for (const box of boxes) this.add(box);
  }

  add(box: RectangleLike): void {
    this.visit(box, (key) => {
      const square = this.squares.get(key);
      if (square) square.push(box);
      else this.squares.set(key, [box]);
      return false;
    });
  }

  /** Any box that has more than a border in common with this one. */
  find(box: RectangleLike): RectangleLike | null {
    let hit: RectangleLike | undefined;
    this.visit(box, (key) => {
      hit = this.squares.get(key)?.find((other) => RectangleUtil.overlap(other, box));
      return hit !== undefined;
    });
    return hit ?? null;
  }

  /** Goes through the squares that the box touches, until one is enough. */
  private visit({ left, top, right, bottom }: RectangleLike, enough: (key: number) => boolean): void {
    const at = (place: number): number => Math.floor(place / this.size);
    if (!Number.isFinite(left + top + right + bottom)) return;
    for (let x = at(left); x <= at(right); x++)
      for (let y = at(top); y <= at(bottom); y++) if (enough(x * 65536 + y)) return;
  }
}
