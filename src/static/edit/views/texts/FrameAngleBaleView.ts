import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { boundsOf } from '@edit/document/plan/moduleBounds';
import type { FrameAngleBaleData } from '@edit/document/texts/FrameAngleBaleData';
import { assign } from '@edit/framework/records/assign';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { CTTextField } from '../canvas/CTTextField';
import { DWSprite } from '../canvas/DWSprite';
import { LABEL_BOX } from '../canvas/LABEL_BOX';
import { NUMBER } from './BaleItem';
import { type MovableText, toAndFro } from './MovableText';

const ANGLE_SIZE = 70;
/** How far the angle of a corner makes way, in lines. */
const NEAR = 2;
/** The label can be pressed this far around it, in mm. */
const REACH = 100;
/** From a joint's end to its mark, in mm. */
const BESIDE = 80;
/** That of a joint also along the joined side, and this far beyond its ends. */
const BEYOND = 280;
const AHEAD = 120;

/** The label at the corner of a frame. */
export class FrameAngleBaleView extends DWSprite implements MovableText {
  h5bounds: Rectangle | null = null;
  readonly txt = new CTTextField();

  constructor(public data: FrameAngleBaleData) {
    super();
    this.txt.font = '黑体';
    assign(this.txt, LABEL_BOX);
    this.addChild(this.txt);
    this.mouseEnabled = true;
    this.mouseChildren = false;
    this.cursor = 'pointer';
  }

  update(): void {
    const { label, rigup, sumAxis, x, y } = this.data;
    this.position.set(x, y);
    // Where frames are joined on both sides of a corner, one mark stands below it and the other one clear of that.
    this.txt.horizontalAlign = sumAxis.startsWith('x') ? 'left' : 'center';
    if (rigup) this.txt.textColor = NUMBER.ink;
    this.txt.background = rigup; // the joint would run through it
    this.h5bounds = this.returnRect();
    this.draw(label, rigup ? NUMBER.size : ANGLE_SIZE);
  }

  draw(text: string, size = ANGLE_SIZE): void {
    this.txt.text = text;
    this.txt.size = size;
  }

  /** The mark of a joint stands on it. */
  get onDrawing(): boolean {
    return this.data.rigup;
  }

  /** Of a joint, its axis and its length. */
  private get joint(): [axis: string, length: number] {
    const [axis = '', length] = this.data.sumAxis.split(',');
    return [axis, Number(length) || 0];
  }

  *ways({ height }: Rectangle): Generator<PointLike> {
    return this.data.rigup ? yield* this.alongJoint(height) : yield* nearCorner(height);
  }

  /** Beside the design at one end of the joint or the other; where neither is free, on it, off handles and corners. */
  private *alongJoint(height: number): Generator<PointLike> {
    const [axis, length] = this.joint;
    const { part, x, y } = this.data;
    const { left, top, right, bottom } = part?.bounds ?? new Rectangle();
    const place = (along: number, aside = 0): PointLike =>
      axis === 'x'
        ? { x: Math.sign(left + right - 2 * x) * along, y: aside }
        : { x: aside, y: Math.sign(top + bottom - 2 * y) * along };
    for (const [along, aside] of [
      [0, 0],
      [length + 2 * BESIDE, 0],
      [0, -height],
      [0, height],
    ] as const) {
      const way = place(along, aside);
      if (this.isBeside(x + way.x, y + way.y)) yield way;
    }
    for (const by of toAndFro(height, length / 4)) yield place(BESIDE + length / 4 + by);
  }

  private isBeside(x: number, y: number): boolean {
    return !this.plan?.modules.some((module) => boundsOf(module)?.contains(x, y));
  }

  /** The mark of a joint stands on both frames or on none: where one is longer, half of it would lie on that. */
  suits(box: Rectangle): boolean {
    const { part, rigup } = this.data;
    if (!rigup || !part) return true;
    const { x, y } = RectangleUtil.getCenter(box);
    const sides =
      this.joint[0] === 'x'
        ? [new Point(x, box.top), new Point(x, box.bottom)]
        : [new Point(box.left, y), new Point(box.right, y)];
    const joined = [part, part.rigupRight, part.rigupBottom].flatMap((each) =>
      isPart(each, PartCode.FRAME) ? new Polygon2D(each.area?.vertexPoints ?? []) : [],
    );
    const covered = sides.map((side) => joined.some((outline) => Polygon2DUtil.nexusPoint(outline, side) > 0));
    return covered[0] === covered[1];
  }

  get moved(): PointLike {
    const { scale, txt } = this;
    return { x: txt.x * scale.x, y: txt.y * scale.x };
  }

  makeWay(by: PointLike | null): void {
    const { scale, txt } = this;
    txt.position.set((by?.x ?? 0) / scale.x, (by?.y ?? 0) / scale.x);
    this.renderable = by !== null;
  }

  private returnRect(): Rectangle {
    const { x, y } = this.data;
    const [joined, length] = this.joint;
    const reach = (axis: string): [number, number] =>
      length && axis === joined ? [length + BEYOND, length + BEYOND + AHEAD] : [REACH, 2 * REACH];
    const [left, width] = reach('x');
    const [top, height] = reach('y');
    return new Rectangle(x - left, y - top, width, height);
  }
}

/** An angle stays near its corner. */
function* nearCorner(height: number): Generator<PointLike> {
  for (const x of toAndFro(height, NEAR * height)) for (const y of toAndFro(height, NEAR * height)) yield { x, y };
}
