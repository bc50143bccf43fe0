import { MathConsts } from '@edit/geometry/MathConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';

/** Sides are no shorter, and corners no nearer to other sides, in mm. */
const APART = 50;
/** Nor do corners come nearer to each other. */
const CORNERS_APART = 80;
/** Corners stand on whole millimetres, so that a slanting side isn't met exactly. */
const ON_SIDE = 1;
/** Places on the sketch count as equal by so many digits. */
const DIGITS = 2;

const TOO_NEAR = '抬起手势非法点！';
const CROSSES = '与其它线段相交，添加点非法！';

const directionOf = (from: PointLike, to: PointLike): number =>
  MathUtil.moduloAngle(MathUtil.radianToAngle(Point2DUtil.angle(from, to)));

const rounded = ({ x, y }: PointLike): Point =>
  new Point(MathUtil.float(x, MathConsts.ACCURACY), MathUtil.float(y, MathConsts.ACCURACY));

/** An outline on the way: the corners that the user has placed so far, in mm. */
export class OutlineDraft {
  private readonly placed: Point[] = [];
  /** Whether there has been a side: before that, a click beside the first corner is no mistake. */
  private grown = false;

  get points(): readonly Point[] {
    return this.placed;
  }

  /** Why there can't be a corner; an empty text when it goes without saying. */
  refuse(at: PointLike): string | null {
    const { placed } = this;
    const [first, second] = placed;
    const last = placed.at(-1);
    if (!first || !last) return null;
    if (placed.length === 1) return Point.distance(last, at) < APART ? (this.grown ? TOO_NEAR : '') : null;
    if (placed.length === 2)
      return Line2DUtil.distance(new Line2D(first, second!), at) < APART
        ? `点到直线的距离小于${APART}，添加点非法！`
        : null;
    for (let i = 0; i < placed.length - 2; i++) {
      const [from, to] = [placed[i]!, placed[i + 1]!];
      if (Point.distance(first, at) > APART && Segment2DUtil.intersect(last, at, from, to)) return CROSSES;
      if (Point.distance(to, at) < APART) return '与其它点重合，添加点非法！';
    }
    return this.turnsBack(at) ? CROSSES : null;
  }

  /** Whether the side would lie on the one before. */
  private turnsBack(at: PointLike): boolean {
    const [last, before] = this.placed.slice(-2).reverse() as [Point, Point];
    if (Point.distance(last, at) < CORNERS_APART) return false; // a second click, which adds nothing
    const away = (point: PointLike, from: PointLike): number =>
      Point.distance(Segment2DUtil.nearest(from, last, point), point);
    return Math.min(away(at, before), away(before, at)) < ON_SIDE;
  }

  /** Whether the side on the way to the pointer would do, for its colour. */
  isClear(at: PointLike): boolean {
    const { placed } = this;
    const last = placed.at(-1);
    if (!last) return true;
    if (Point2DUtil.equal(last, at, DIGITS)) return false;
    const closing = Point2DUtil.equal(placed[0]!, at, DIGITS);
    const sides = placed.slice(1).map((to, i) => [placed[i]!, to] as const);
    if (!closing && sides.some(([from, to]) => Segment2DUtil.nexusPoint(from, to, at, DIGITS))) return false;
    return (
      !placed.slice(1, -1).some((point) => Segment2DUtil.nexusPoint(last, at, point, DIGITS)) &&
      !sides.slice(closing ? 1 : 0, -1).some(([from, to]) => Segment2DUtil.nexus(last, at, from, to))
    );
  }

  /** Why the outline can't be closed: the side back to the first corner may cross others, too. */
  refuseClosing(): string | null {
    return this.isClear(this.placed[0]!) ? null : CROSSES;
  }

  /** @param reach half the side of the square round the first corner, in mm */
  closes({ x, y }: PointLike, reach: number): boolean {
    const [first] = this.placed;
    return this.placed.length > 2 && Math.abs(first!.x - x) <= reach && Math.abs(first!.y - y) <= reach;
  }

  add({ x, y }: PointLike): void {
    if (this.placed.some((point) => Point.distance(point, { x, y }) < CORNERS_APART)) return;
    this.placed.push(rounded({ x, y }));
    this.grown ||= this.placed.length > 1;
  }

  /** Begins anew with the rectangle between two opposite corners, in whole mm. @returns whether it is large enough */
  span(from: PointLike, { x, y }: PointLike): boolean {
    this.clear();
    const to = { x: from.x + Math.round(x - from.x), y: from.y + Math.round(y - from.y) };
    for (const corner of [from, { x: from.x, y: to.y }, to, { x: to.x, y: from.y }]) this.add(corner);
    return this.placed.length === 4;
  }

  /** Takes the last corner back. @returns false when there is none */
  stepBack(): boolean {
    return this.placed.pop() !== undefined;
  }

  clear(): void {
    this.placed.length = 0;
    this.grown = false;
  }

  /** Length and angle of the last side, as they are typed. */
  get lastSide(): { length: number; angle: number } {
    const [c, b, a] = this.placed.slice(-3).reverse();
    return {
      length: b && c ? MathUtil.float(Point.distance(b, c), 2) : 0,
      angle: a && b && c ? OutlineDraft.angleAt(b, a, c) : 0,
    };
  }

  /**
   * Gives the last side another length and angle: that to the side before, always turning the same way, or its direction
   * when it is the only one.
   *
   * @returns why it can't be
   */
  changeLastSide(length: number, angle: number): string | null {
    const [last, from, before] = this.placed.slice(-3).reverse();
    if (!last || !from) return null;
    const direction = before ? 180 + directionOf(before, from) - angle : angle;
    const end = Point2DUtil.offset(from, MathUtil.angleToRadian(MathUtil.moduloAngle(direction)), length);
    if (!(length > 0)) return TOO_NEAR;
    const refusal = before ? this.refuseInstead(end) : null;
    if (refusal === null) last.copyFrom(rounded(end));
    return refusal;
  }

  /** Whether the last corner can't be there instead. */
  private refuseInstead(at: PointLike): string | null {
    const last = this.placed.pop()!;
    const refusal = this.refuse(at);
    this.placed.push(last);
    return refusal;
  }

  /** Closed and clockwise. */
  get shape(): Shape2D {
    const { placed } = this;
    const sides = placed.map((point, i) => new Vector2D(point, placed[(i + 1) % placed.length]!));
    return Shape2DUtil.adjust(new Shape2D(sides), true, ['x', 'y'], [1, -1]);
  }

  /** In whole degrees, up to 180. */
  static angleAt(corner: PointLike, a: PointLike, b: PointLike): number {
    const turn = Math.abs(directionOf(corner, b) - directionOf(corner, a));
    return Math.round(turn > 180 ? 360 - turn : turn);
  }
}
