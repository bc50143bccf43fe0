import { assign } from '@edit/framework/records/assign';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { CTTextField } from '../canvas/CTTextField';
import { DWSprite } from '../canvas/DWSprite';

/** The angle in a corner of a frame, or the mark where two frames are joined. */
export class FrameAngleText extends DWSprite {
  readonly txt = new CTTextField();
  data: object | null = null;
  private bounds2D: RectangleLike | null = null;

  constructor() {
    super();
    this.mouseChildren = false;
    this.buttonMode = true;
    this.addChild(assign(this.txt, { visible: false, backgroundAlpha: 0, size: 20, font: '黑体' }));
  }

  draw(text = '', color: number | null = null, size = 70): void {
    assign(this.txt, { visible: true, wordWrap: false, text, size });
    if (color !== null) this.txt.textColor = color;
    this.rotation = 0;
  }

  /** Where it may be moved to. */
  get h5bounds(): RectangleLike | null {
    return this.bounds2D;
  }

  set h5bounds(value: RectangleLike | null) {
    this.bounds2D = value;
    if (value) this.draw(this.txt.text, this.txt.textColor, this.txt.size);
  }
}
