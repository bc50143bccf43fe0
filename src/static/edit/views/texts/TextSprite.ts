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

  get fontSize(): number {
    return this.txt.size;
  }

  set fontSize(value: number) {
    this.txt.size = value;
  }
}
