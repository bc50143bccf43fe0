/*
 * Paints one pane of a sash. Each update clears the drawing, asks RailPlaceUtil for the pane's
 * rectangle, fills it as a screen or as glass, and then has the ruler show the height. Drawing and
 * ruler are separate children, so that the drawing can ignore the pointer while the ruler takes
 * presses. The view enters itself in its record when it is built and leaves it when it is
 * destroyed.
 */
import { type DestroyOptions, Matrix } from 'pixi.js';
import { RailPlaceUtil } from '@edit/calculation/follow/RailPlaceUtil';
import { FanType } from '@edit/codes/FanType';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartView } from '@edit/document/parts/PartView';
import type { FillRail } from '@edit/document/rails/FillRail';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { DWSprite } from '../canvas/DWSprite';
import { H5Shape } from '../canvas/H5Shape';
import { drawPicture } from '../fills/drawPicture';
import { glassPicture, technicsPicture } from '../fills/PartGlassView2D';
import { fillPicture } from '../parts/catalogPictures';
import { RailRuler } from './RailRuler';

const RULER = DesignConsts.THICKNESS_RULER;
/** Share of a screen that is drawn. */
const BAND = 0.333;
/** Mesh would be too fine to see at its own size. */
const MAGNIFIED = 4;

/** A pane between the rails of a sash, with its height. */
export class RailFillView2D extends DWSprite implements PartView {
  readonly content = new H5Shape();
  readonly ruler: RailRuler;
  selected = false;

  constructor(readonly data: FillRail) {
    super();
    this.mouseEnabled = false;
    this.ruler = new RailRuler(data.ruler);
    this.content.eventMode = 'none';
    this.addChild(this.content, this.ruler);
    data.view = this;
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.ruler.inverseScale;
  }

  /**
   * Kept by the ruler alone; the pane itself grows and shrinks with the canvas.
   */
  set inverseScale(value: number) {
    this.ruler.inverseScale = value;
  }

  update(): void {
    this.content.clear();
    const bounds = RailPlaceUtil.getShapeRectRailFill(this.data);
    if (!bounds) return;
    if (this.data.type === FanType.YARN) this.drawScreen(bounds);
    else this.drawGlass(bounds);
    this.drawHeight();
  }

  private drawScreen({ x, y, width, height }: Rectangle): void {
    const { content, data } = this;
    // Null stands for a screen that can't be used and is painted red below; with undefined the
    // band stays unfilled.
    const texture = data.yarnInvalid ? null : fillPicture(data.profile);
    content.rect(x, y, width, height).hairline();
    // The lowest third: of a pane 900 high, the band starts 600.3 below the top and is 299.7 high.
    // The hairline comes before it, to run around the whole pane.
    content.rect(x, y + (1 - BAND) * height, width, BAND * height);
    // Scaled first, then moved, so the pattern starts at the pane's corner; the other way round
    // the offset would be magnified too.
    const matrix = new Matrix().scale(MAGNIFIED, MAGNIFIED).translate(x, y);
    if (texture) content.fill({ texture, matrix, textureSpace: 'global', color: 0xffffff });
    else if (texture === null) content.fill({ color: 0xff0000, alpha: 0.8 });
  }

  private drawGlass({ left, top, right, bottom }: Rectangle): void {
    const corners = [
      { x: left, y: top },
      { x: right, y: top },
      { x: right, y: bottom },
      { x: left, y: bottom },
    ];
    const { screenShotMode, setting } = this.config;
    const technics = technicsPicture(this.data);
    // Goes in before the glass, which thus lies over it.
    if (technics) drawPicture(this.content, technics, corners);
    const glass = screenShotMode && setting.lineMode ? null : glassPicture(this.data);
    if (glass) drawPicture(this.content, glass, corners);
    this.content.poly(corners).hairline();
  }

  private drawHeight(): void {
    const { data, ruler } = this;
    const apart = (data.fan?.view as { railMode?: boolean } | null)?.railMode ?? false;
    const bounds = RailPlaceUtil.getShapeRectRailFill(data, { exact: true, full: apart });
    // In rail mode the ruler stands outside the pane's left edge, otherwise as far inside it.
    if (bounds) ruler.draw(bounds, apart ? -RULER : RULER);
    // Apart, no sash covers another. Otherwise a pane on track 2 hides its height when a sash with
    // rails stands on track 1 of the same split.
    ruler.visible = apart || !isBehind(data.fan);
  }

  override destroy(options?: DestroyOptions): void {
    // A newer view may have taken the record over, and must stay in it.
    if (this.data.view === this) this.data.view = null;
    super.destroy(options);
  }
}

/** Heights on a sash in front of it would cover its own, which are almost the same. */
const isBehind = (fan: PartFanData | null): boolean =>
  childrenOf(fan?.leaf, PartCode.FAN).some(
    ({ rail, split, track }) => rail !== null && split === fan!.split && track < fan!.track,
  );
