import type { FrameAngleBaleData } from '@edit/document/texts/FrameAngleBaleData';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { CTTextField } from '../canvas/CTTextField';
import { DWSprite } from '../canvas/DWSprite';

const ANGLE_SIZE = 70;
const JOINT_SIZE = 90;
const JOINT_INK = 0xf63051;
/** The label can be pressed this far around it, in mm. */
const REACH = 100;
/** That of a joint also along the joined side, and this far beyond its ends. */
const BEYOND = 280;
const AHEAD = 120;

/** The label at the corner of a frame. */
export class FrameAngleBaleView extends DWSprite {
  h5bounds: Rectangle | null = null;
  private readonly txt = new CTTextField();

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
    if (rigup) this.txt.textColor = JOINT_INK;
    this.h5bounds = this.returnRect();
    this.draw(label, rigup ? JOINT_SIZE : ANGLE_SIZE);
  }

  draw(text: string, size = ANGLE_SIZE): void {
    this.txt.text = text;
    this.txt.size = size;
  }

  private returnRect(): Rectangle {
    const { sumAxis, x, y } = this.data;
    const [joined, text] = sumAxis.split(',');
    const length = Number(text) || 0;
    const reach = (axis: string): [number, number] =>
      length && axis === joined ? [length + BEYOND, length + BEYOND + AHEAD] : [REACH, 2 * REACH];
    const [left, width] = reach('x');
    const [top, height] = reach('y');
    return new Rectangle(x - left, y - top, width, height);
  }
}
