import { childrenOf } from '@edit/codes/kinds';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { StickFanUtil } from '@edit/document/sashBars/StickFanUtil';
import { DWSprite } from '@edit/views/canvas/DWSprite';
import { GraphicsUtil } from '@edit/views/canvas/GraphicsUtil';
import { colourPicture } from '@edit/views/parts/catalogPictures';
import { fillBar } from '@edit/views/parts/PartSectionView2D';

/** A bar of a mullion inside a sash, in the sash's own coordinates. */
export class StickFanSectionView extends DWSprite {
  private record: PartSectionData | null = null;

  get data(): PartSectionData | null {
    return this.record;
  }

  set data(value: PartSectionData | null) {
    this.record = value;
    this.update();
  }

  update(): void {
    this.clear();
    for (const piece of this.removeChildren()) piece.destroy({ children: true });
    const section = this.record;
    const pieces = childrenOf(section, PartUtil.SECTIONS);
    for (const data of pieces) this.addChild(Object.assign(new StickFanSectionView(), { data }));
    if (!section?.fan || !section.shapePoints || pieces.length) return;
    const points = StickFanUtil.pointsG2L(section.shapePoints, section.fan);
    GraphicsUtil.drawShape(this, true, points);
    fillBar(this, points, colourPicture(section.colors?.a) ?? 0xcccccc);
    this.stroke({ width: 1, color: 0x000000 });
  }
}
