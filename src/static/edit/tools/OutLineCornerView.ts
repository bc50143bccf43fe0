import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWSprite } from '../views/base/DWSprite';

/** The strip of wall between two measured openings. */
export class OutLineCornerView extends DWSprite {
  constructor(height: number) {
    super();
    this.rect(0, 0, DesignConsts.THICKNESS_SECTION_CORNER, height).fill(0x999999).stroke({ width: 1, color: 0x000000 });
  }
}
