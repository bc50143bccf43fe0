import { assign } from '@edit/framework/records/assign';
import { TextSprite } from './TextSprite';

/** A text that the user has typed. */
export class PartText extends TextSprite {
  constructor() {
    super();
    assign(this.txt, { background: true, backgroundAlpha: 0.01, textColor: 0xff0000 });
  }

  get textColor(): number {
    return this.txt.textColor;
  }

  set textColor(value: number) {
    this.txt.textColor = value;
  }
}
