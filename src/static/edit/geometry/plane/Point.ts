/** What the geometry accepts as a point: its own, the renderer's, or a plain record. */
export interface PointLike {
  x: number;
  y: number;
}

/** A point of the design plane: mm, x to the right, y downward. It has the members of the renderer's points. */
export class Point implements PointLike {
  x: number;
  y: number;

  constructor(x = 0, y = 0) {
    this.x = x;
    this.y = y;
  }

  static distance(a: PointLike, b: PointLike): number {
    return Math.hypot(a.x - b.x, a.y - b.y);
  }

  /** The fraction counts from q to p: 1 gives p, 0 gives q. */
  static interpolate(p: PointLike, q: PointLike, fraction: number): Point {
    return new Point(q.x + fraction * (p.x - q.x), q.y + fraction * (p.y - q.y));
  }

  set(x = 0, y = x): this {
    this.x = x;
    this.y = y;
    return this;
  }

  copyFrom(from: PointLike): this {
    return this.set(from.x, from.y);
  }

  clone(): Point {
    return new Point(this.x, this.y);
  }

  equals(other: PointLike): boolean {
    return this.x === other.x && this.y === other.y;
  }

  toString(): string {
    return `(${this.x}, ${this.y})`;
  }
}
