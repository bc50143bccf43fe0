import type { WallHoleData } from '@edit/document/walls/WallHoleData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { DWSprite } from '../canvas/DWSprite';
import { RulerWall } from '../rulers/RulerWall';

/** A hole in a measured wall, crossed out in its middle half. Once its sides are set, it is measured too. */
export class WallHoleView extends DWSprite {
  data: WallHoleData | null = null;
  readonly leftRuler = new RulerWall();
  readonly bottomRuler = new RulerWall();
  /** From the lower side to a point of the site. */
  readonly offsetRuler = new RulerWall();
  private readonly sides = { left: NaN, top: NaN, right: NaN, bottom: NaN };
  private point: PointLike | null = null;

  constructor() {
    super();
    this.addChild(this.leftRuler, this.bottomRuler, this.offsetRuler);
  }

  get left(): number {
    return this.sides.left;
  }

  set left(value: number) {
    this.sides.left = value;
    this.update();
  }

  get top(): number {
    return this.sides.top;
  }

  set top(value: number) {
    this.sides.top = value;
    this.update();
  }

  get right(): number {
    return this.sides.right;
  }

  set right(value: number) {
    this.sides.right = value;
    this.update();
  }

  get bottom(): number {
    return this.sides.bottom;
  }

  set bottom(value: number) {
    this.sides.bottom = value;
    this.update();
  }

  get offset(): PointLike | null {
    return this.point;
  }

  set offset(value: PointLike | null) {
    this.point = value;
    this.update();
  }

  update(): void {
    this.draw();
    const { point } = this;
    const { left, top, right, bottom } = this.sides;
    measure(this.leftRuler, { x: left, y: bottom }, { x: left, y: top });
    measure(this.bottomRuler, { x: right, y: bottom }, { x: left, y: bottom });
    if (point) measure(this.offsetRuler, { x: point.x, y: bottom }, point);
    else this.offsetRuler.clear();
  }

  draw(): void {
    this.clear();
    const { data } = this;
    if (!data?.shapePoints) return;
    this.poly(data.shapePoints).fill(0xececec);
    const [dx, dy] = [data.width / 4, data.height / 4];
    const [left, top, right, bottom] = [data.left + dx, data.top + dy, data.right - dx, data.bottom - dy];
    this.moveTo(left, top).lineTo(right, bottom).moveTo(right, top).lineTo(left, bottom);
    this.hairline(0xff0000);
  }
}

/** Draws nothing before both ends are known. */
function measure(ruler: RulerWall, from: PointLike, to: PointLike): void {
  if (Number.isFinite(from.x + from.y + to.x + to.y)) ruler.update(new Vector2D(from, to));
}
