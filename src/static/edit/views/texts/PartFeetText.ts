import { assign } from '@edit/framework/records/assign';
import { keepClear, type SideLabel } from './keepClear';
import { TextSprite } from './TextSprite';

/** How high a frame hangs above the floor. */
export class PartFeetText extends TextSprite implements SideLabel {
  constructor() {
    super();
    assign(this.txt, { background: true, size: 80, textColor: 0x0d61b1 });
  }

  override draw(height = ''): void {
    super.draw(`吊脚：${height}`);
    this.keepClear();
  }

  keepClear(): void {
    keepClear(this, this.txt, 'y');
  }
}
