import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { CTTextField } from '../canvas/CTTextField';
import { DWSprite } from '../canvas/DWSprite';

/** A text beside the parts, which can be pressed and moved. It shows once it is drawn. */
export abstract class TextSprite extends DWSprite {
  readonly txt = new CTTextField();
  /** The record it shows. */
  data: object | null = null;
  /** Where it may be moved to. */
  h5bounds: RectangleLike | null = null;

  constructor() {
    super();
    this.mouseEnabled = true;
    this.buttonMode = true;
    this.txt.visible = false;
    this.txt.font = '黑体';
    this.addChild(this.txt);
  }

  draw(text = ''): void {
    this.txt.visible = true;
    this.txt.text = text;
  }

  set selected(value: boolean) {
    this.txt.outlined = value;
  }

  /** How far it stands from its own place, in mm: it makes way for others. */
  get moved(): PointLike {
    const { rotation, scale, txt } = this;
    return Point2DUtil.rotate({ x: txt.x * scale.x, y: txt.y * scale.x }, rotation);
  }

  /** @param by from its own place; null leaves it out */
  makeWay(by: PointLike | null): void {
    const { rotation, scale, txt } = this;
    const { x, y } = Point2DUtil.rotate(by ?? { x: 0, y: 0 }, -rotation);
    txt.position.set(x / scale.x, y / scale.x);
    this.renderable = by !== null;
  }

  get fontSize(): number {
    return this.txt.size;
  }

  set fontSize(value: number) {
    this.txt.size = value;
  }
}
