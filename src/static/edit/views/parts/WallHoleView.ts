/*
 * Draws a hole as a filled outline with a red cross, clearing first so that missing data or points
 * leave it blank.
 */
import type { WallHoleData } from '@edit/tools/WallHoleData';
import { DWSprite } from '../base/DWSprite';

/** A hole in a measured wall, crossed out in its middle half. */
export class WallHoleView extends DWSprite {
  data: WallHoleData | null = null;

  draw(): void {
    this.clear();
    const { data } = this;
    if (!data?.shapePoints) return;
    this.poly(data.shapePoints).fill(0xececec);
    // A hole of 400 by 800 at 0, 0 gets its cross between 100, 200 and 300, 600.
    const [dx, dy] = [data.width / 4, data.height / 4];
    const [left, top, right, bottom] = [data.left + dx, data.top + dy, data.right - dx, data.bottom - dy];
    this.moveTo(left, top).lineTo(right, bottom).moveTo(right, top).lineTo(left, bottom);
    this.hairline(0xff0000);
  }
}
