import { TextSprite } from './TextSprite';

/** How high a frame hangs above the floor. */
export class PartFeetText extends TextSprite {
  constructor() {
    super();
    Object.assign(this.txt, { background: true, size: 80, textColor: 0x0d61b1 });
  }

  override draw(height = ''): void {
    super.draw(`吊脚：${height}`);
  }
}
