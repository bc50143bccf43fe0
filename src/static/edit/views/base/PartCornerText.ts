import type { PartTextCornerData } from '@edit/document/parts/PartTextCornerData';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { CTTextField } from './CTTextField';
import { DWSprite } from './DWSprite';

const STRAIGHT = 180;
/** From the place of the label to its text, in mm. */
const DISTANCE = 80;

/** The name of a corner post, and its angle unless that is straight. */
export class PartCornerText extends DWSprite {
  readonly sizeText = new CTTextField();
  data: PartTextCornerData | null = null;
  h5bounds: RectangleLike | null = null;

  constructor() {
    super();
    this.mouseEnabled = true;
    this.buttonMode = true;
    const padding = { paddingLeft: 20, paddingRight: 20, paddingTop: 15, paddingBottom: 25 };
    this.addChild(Object.assign(this.sizeText, { background: true, size: 70, font: '黑体', ...padding }));
  }

  update(): void {
    const corner = this.data?.corner;
    if (!corner) return;
    const { label, angle, shape } = corner;
    this.sizeText.text = angle === STRAIGHT ? label : `${label} - ${angle}°`;
    const upright = shape === 'corner_h';
    this.sizeText.angle = upright ? -90 : 0;
    this.sizeText.position.set(upright ? DISTANCE : 0, upright ? 0 : DISTANCE);
  }
}
