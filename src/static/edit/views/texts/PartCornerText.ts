import type { PartTextCornerData } from '@edit/document/texts/PartTextCornerData';
import { assign } from '@edit/framework/records/assign';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { CTTextField } from '../canvas/CTTextField';
import { DWSprite } from '../canvas/DWSprite';
import { keepClear, type SideLabel } from './keepClear';

const STRAIGHT = 180;
const INK = 0x3c4858;
/** From the end of the post to the middle of the text, as measured on the text. */
const DISTANCE = 80;

/** The name of a corner post, and its angle unless that is straight. */
export class PartCornerText extends DWSprite implements SideLabel {
  readonly sizeText = new CTTextField();
  data: PartTextCornerData | null = null;
  h5bounds: RectangleLike | null = null;

  constructor() {
    super();
    this.mouseEnabled = true;
    this.buttonMode = true;
    assign(this.sizeText, { background: true, size: 70, font: '黑体', textColor: INK });
    this.addChild(this.sizeText);
  }

  private get isLevel(): boolean {
    return this.data?.corner?.shape === 'corner_h';
  }

  update(): void {
    const corner = this.data?.corner;
    if (!corner) return;
    const { label, angle } = corner;
    this.sizeText.text = angle === STRAIGHT ? label : `${label} - ${angle}°`;
    this.sizeText.angle = this.isLevel ? -90 : 0;
    this.keepClear();
  }

  keepClear(): void {
    keepClear(this, this.sizeText, this.isLevel ? 'x' : 'y', DISTANCE);
  }
}
