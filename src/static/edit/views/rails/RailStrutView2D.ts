/*
 * Draws a bar as an outlined rectangle, filled with the colour picture of its frame, or plain grey
 * without one.
 */
import { Matrix } from 'pixi.js';
import { RailPlaceUtil } from '@edit/calculation/follow/RailPlaceUtil';
import type { StrutRail } from '@edit/document/rails/StrutRail';
import { DWSprite } from '../canvas/DWSprite';
import { colourPicture } from '../parts/catalogPictures';

/** A bar between two panes of a sash. */
export class RailStrutView2D extends DWSprite {
  constructor(readonly data: StrutRail) {
    super();
    this.eventMode = 'none';
  }

  update(): void {
    this.clear();
    const bounds = RailPlaceUtil.getShapeRectRailStrut(this.data);
    if (!bounds) return;
    const { screenShotMode, setting } = this.config;
    this.rect(bounds.x, bounds.y, bounds.width, bounds.height);
    // Screenshots in line mode keep only the outline.
    if (!screenShotMode || !setting.lineMode) {
      const texture = colourPicture(this.data.fan?.frame?.colors.a);
      // A quarter turn: what runs across the picture runs down the bar.
      const matrix = new Matrix().rotate(Math.PI / 2);
      this.fill(texture ? { texture, matrix, textureSpace: 'global', color: 0xffffff } : 0xcccccc);
    }
    // Comes after the fill, which would otherwise cover its inner half.
    this.hairline();
  }
}
