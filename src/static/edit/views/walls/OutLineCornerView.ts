import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWSprite } from '../canvas/DWSprite';

/** The strip of wall between two measured openings. */
export class OutLineCornerView extends DWSprite {
  constructor(height: number) {
    super();
    const width = DesignConsts.THICKNESS_SECTION_CORNER;
    this.rect(0, 0, width, height).fill(0x999999).rect(0, 0, width, height).hairline();
  }
}
