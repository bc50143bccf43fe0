import type { FederatedPointerEvent } from 'pixi.js';
import { EdgeUtil } from '@edit/calculation/graph/EdgeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { Point } from '@edit/geometry/plane/Point';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';
import { DWSprite } from './DWSprite';
import { H5MouseEvent } from './H5MouseEvent';
import { Side } from './Side';

/** How far the pointer moves before the side follows, in mm. */
const SLACK = 5;

/** Strips along the sides of the selected frame. A side is dragged across itself, as far as the design allows. */
export class SideDrager extends DWSprite {
  private frame: PartFrameData | null = null;
  private movingSide: Side | null = null;
  /** From the side's middle to as far as it may go. */
  private dragLimit: Vector2D | null = null;
  private stickEdge: EdgeData | null = null;
  private last = new Point();
  private moving = false;

  constructor() {
    super();
    this.mouseEnabled = true;
  }

  get data(): object | null {
    return this.frame;
  }

  set data(value: object | null) {
    this.frame = value as PartFrameData | null;
    this.update();
  }

  update(): void {
    for (const side of this.removeChildren()) side.destroy();
    for (const edge of this.frame?.area?.edges ?? [])
      if (EdgeUtil.dragable(edge)) this.addChild(Object.assign(new Side(), { data: edge }));
  }

  /** Lets the side follow the pointer until it is released, wherever that happens. */
  startSideDrag(event: FederatedPointerEvent, side: Side): void {
    this.endDrag();
    const edge = side.data!;
    this.last = H5MouseEvent.getLocalPoint(event);
    this.movingSide = side;
    this.stickEdge = EdgeUtil.findStickEdgesBreakThisEdge(edge)[0] ?? null;
    this.dragLimit = EdgeUtil.getDragLimitLine(edge);
    this.stage.on('globalpointermove', this.drag, this);
    this.stage.on('pointerup', this.release, this);
    this.stage.on('pointerupoutside', this.release, this);
  }

  private drag(event: FederatedPointerEvent): void {
    const point = H5MouseEvent.getLocalPoint(event);
    if (this.moving) this.movingSide!.position.copyFrom(this.offsetAt(point));
    else this.moving = Point.distance(point, this.last) > SLACK;
  }

  /** The part of the movement that goes across the side, within the limit. */
  private offsetAt({ x, y }: Point): Point {
    const { p1, p2 } = this.movingSide!.data!;
    const [dx, dy] = [p2!.x - p1!.x, p2!.y - p1!.y];
    const length = Math.hypot(dx, dy);
    const across = { x: -dy / length, y: dx / length };
    const way = (x - this.last.x) * across.x + (y - this.last.y) * across.y;
    const { start, end } = this.dragLimit!;
    return Segment2DUtil.nearest(start, end, { x: across.x * way, y: across.y * way });
  }

  private release(): void {
    const { movingSide: side, stickEdge, moving } = this;
    this.endDrag();
    if (!side || !moving) return;
    const [dx, dy] = [Math.floor(side.x), Math.floor(side.y)];
    side.position.set(0, 0);
    if (dx || dy) this.logics.frameDrager.dragSide(side.data!, stickEdge, dx, dy);
  }

  private endDrag(): void {
    this.movingSide = null;
    this.moving = false;
    this.stage.off('globalpointermove', this.drag, this);
    this.stage.off('pointerup', this.release, this);
    this.stage.off('pointerupoutside', this.release, this);
  }
}
