import type { PartGlassHoleData } from '@edit/document/parts/PartGlassHoleData';
import { DWSprite } from '../base/DWSprite';
import { H5Shape } from '../base/H5Shape';

const LINE = 0x666666;
const FILL = { idle: 0xeeeeee, selected: 0x00ff88 };

/** A hole drilled through a glass. */
export class PartGlassHoleView2D extends DWSprite {
  selected = false;
  readonly shape = new H5Shape();

  constructor(public data: PartGlassHoleData | null = null) {
    super();
    this.mouseEnabled = true;
    this.addChild(this.shape);
  }

  choose(selected: boolean): void {
    this.selected = selected;
    this.update();
  }

  update(): void {
    const { data, shape, selected } = this;
    shape.clear();
    if (!data) return;
    const { left, top, right, bottom } = this.logics.glassHole.getBounds(data);
    const x = data.position.includes('左') ? left + data.left : right - data.right;
    const y = data.position.includes('上') ? top + data.top : bottom - data.bottom;
    if (data.type === 0) shape.circle(x, y, data.r);
    else shape.rect(x - data.width / 2, y - data.height / 2, data.width, data.height);
    shape.fill({ color: selected ? FILL.selected : FILL.idle, alpha: 0.72 }).hairline(LINE);
  }
}
