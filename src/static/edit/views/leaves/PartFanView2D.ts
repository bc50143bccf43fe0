import { RailPlaceUtil } from '@edit/calculation/follow/RailPlaceUtil';
import { PartCode } from '@edit/codes/PartCode';
import { FanUtil } from '@edit/document/leaves/FanUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { Point } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { PartParentVew2D } from '../parts/PartParentVew2D';
import { RailFillView2D } from '../rails/RailFillView2D';
import { RailRuler } from '../rails/RailRuler';
import { RailStrutView2D } from '../rails/RailStrutView2D';
import { UNSEEN } from './PartLeafView2D';

const OVER_FILLS: readonly string[] = [PartCode.SECTION_FAN, PartCode.SECTION_BATTEN, PartCode.METAL_FAN];

/** A sash: its fill, bars and hardware, and over them the symbol of how it opens. */
export class PartFanView2D extends PartParentVew2D<PartFanData> {
  /** The struts and panes of its fill, by their records. */
  private rails = new Map<object, RailStrutView2D | RailFillView2D>();
  /** The height of the whole sash, in the dialog of its rails. */
  private fillRuler: RailRuler | null = null;
  private _railMode = false;

  get fan(): PartFanData {
    return this.data!;
  }

  protected override levelOf({ code }: PartData): number {
    if (PartUtil.FILLS.has(code)) return 0;
    return OVER_FILLS.includes(code) ? 2 : 1;
  }

  override update(): void {
    this.updateChildren();
    const { fan } = this;
    this.drawRails();
    const points = fan.visible && fan.shapePoints;
    if (points) {
      this.redrawOutline(points, [], () => this.fill({ color: 0x000000, alpha: UNSEEN }));
      this.container.alpha = this.others.alpha = FanUtil.getAlpha(fan);
      this.updateSymbol();
    } else this.partClear();
    this.drawHeight();
    this.updateRailMode();
  }

  private updateSymbol(): void {
    const { shapeBounds: bounds, shapeCenter: center, openMode } = this.fan;
    if (!bounds || !center) return;
    const corners = [{ x: bounds.left, y: bounds.top }, { x: bounds.right, y: bounds.bottom }, center];
    const { isTold } = this;
    this.shape.redraw(corners, [openMode, isTold], () => isTold || this.drawSymbol(bounds, center));
  }

  /** Whether one before it shows the same symbol: through the glass it would look as if that were drawn twice. */
  protected get isTold(): boolean {
    return false;
  }

  /**
   * How the sash opens, on the top layer.
   * @param bounds of the fill
   */
  protected drawSymbol(_bounds: Rectangle, _center: Point): void {}

  // --- in the dialog of the rails ---

  get railMode(): boolean {
    return this._railMode;
  }

  set railMode(value: boolean) {
    if (value === this._railMode) return;
    this._railMode = value;
    this.updateRailMode();
  }

  /** There the panes are chosen, of sashes that have some. */
  private updateRailMode(): void {
    this.mouseChildren = !this._railMode || this.fan.rail !== null;
  }

  private drawHeight(): void {
    const { fan } = this;
    if (!this._railMode) {
      this.fillRuler?.destroy({ children: true });
      this.fillRuler = null;
      return;
    }
    this.fillRuler ??= this.others.addChild(new RailRuler(fan.fillRuler));
    const { left } = RailPlaceUtil.drawn(fan);
    const { top, bottom } = RailPlaceUtil.bounds(fan);
    const bands = fan.rail ? 2 : 1; // the heights of its panes stand next to it
    this.fillRuler.draw({ left, top, bottom }, -bands * DesignConsts.THICKNESS_RULER);
  }

  /** Panes show only together with the struts between them. */
  private drawRails(): void {
    const { visible, strutRails, fillRails } = this.fan;
    const old = this.rails;
    this.rails = new Map();
    for (const strut of (visible && strutRails) || [])
      this.rails.set(strut, old.get(strut) ?? this.others.addChild(new RailStrutView2D(strut)));
    for (const fill of (this.rails.size && fillRails) || [])
      this.rails.set(fill, old.get(fill) ?? this.others.addChild(new RailFillView2D(fill)));
    for (const [rail, view] of old) if (!this.rails.has(rail)) view.destroy({ children: true });
    for (const view of this.rails.values()) view.update();
  }
}
