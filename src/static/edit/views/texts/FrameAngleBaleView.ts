import type { FrameAngleBaleData } from '@edit/document/texts/FrameAngleBaleData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { CTTextField } from '../canvas/CTTextField';
import { DWSprite } from '../canvas/DWSprite';
import { NUMBER } from './BaleItem';
import { type MovableText, toAndFro } from './MovableText';

const ANGLE_SIZE = 70;
/** How far the angle of a corner makes way, in lines. */
const NEAR = 2;
/** The label can be pressed this far around it, in mm. */
const REACH = 100;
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
    this.txt.backgroundAlpha = 0;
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

  /** Along the joint, from its end on; an angle stays near its corner. */
  *ways({ height }: Rectangle): Generator<PointLike> {
    const [axis, length] = this.joint;
    const { part, x, y } = this.data;
    const { left, top, right, bottom } = part?.bounds ?? new Rectangle();
    const way = axis === 'x' ? Math.sign(left + right - 2 * x) : Math.sign(top + bottom - 2 * y);
    if (length)
      for (const by of toAndFro(height, length))
        if (by >= 0) yield axis === 'x' ? { x: way * by, y: 0 } : { x: 0, y: way * by };
        else
          for (const x of toAndFro(height, NEAR * height))
            for (const y of toAndFro(height, NEAR * height)) yield { x, y };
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
