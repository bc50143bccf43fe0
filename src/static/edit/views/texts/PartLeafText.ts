import { assign } from '@edit/framework/records/assign';
import { PaneText } from './PaneText';
import { readRemark } from './readRemark';

/** The remark of a leaf. */
export class PartLeafText extends PaneText {
  constructor() {
    super();
    assign(this.txt, { background: true, size: 80, textColor: 0x0d61b1 });
  }

  override draw(text = ''): void {
    super.draw(readRemark(text));
  }
}
