import type { Container } from 'pixi.js';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartView } from '@edit/document/parts/PartView';
import type { PointLike } from '@edit/geometry/plane/Point';
import { DWSprite } from '../canvas/DWSprite';
import { GraphicsUtil } from '../canvas/GraphicsUtil';
import { H5Shape } from '../canvas/H5Shape';
import { SELECTION } from '../canvas/SELECTION';
import type { Surface } from '../canvas/Surface';
import { ZoomLayer } from '../sketch/ZoomLayer';

/** Opacity of a part that can't be used now. */
const DISABLED = 0.1;

/**
 * A part on the sketch, as its record describes it. The view itself is drawn on first; above it lie the views of the
 * parts below it, other things that belong to it, and its outlines and marks.
 */
export class PartView2D<T extends PartData = PartData> extends DWSprite implements PartView {
  /** Views of the parts below, kept up to date by what enters and removes parts. */
  readonly container = new ZoomLayer();
  readonly others = new ZoomLayer();
  readonly shape = new H5Shape();
  private record: T | null = null;
  private _selected = false;
  private _disabled = false;
  private _invisible = false;

  constructor(part: T | null = null) {
    super();
    this.mouseEnabled = true;
    this.buttonMode = true;
    this.addChild(this.container, this.others, this.shape);
    this.data = part;
  }

  get data(): T | null {
    return this.record;
  }

  set data(value: T | null) {
    if (value === this.record) return;
    this.record = value;
    this.setPropertyData();
  }

  /** Called with each new record. */
  protected setPropertyData(): void {}

  // --- drawing ---

  update(): void {
    const points = this.data?.visible && this.data.shapePoints;
    if (!points) return this.partClear();
    const { borderThickness: width, borderColor, fillColor } = this;
    this.redrawOutline(points, [width, borderColor, fillColor], () =>
      this.fill(fillColor).stroke({ width, color: borderColor }),
    );
  }

  partClear(): void {
    this.shape.clear();
    this.clear();
  }

  /** Layer of outlines and marks. */
  get h5graphics(): H5Shape {
    return this.shape;
  }

  /** The lowest layer, for fills and what can be pressed. */
  get graphicsOrigin(): this {
    return this;
  }

  get borderColor(): number {
    return this.selected ? SELECTION : 0x000000;
  }

  /** In mm. */
  get borderThickness(): number {
    return this.selected ? 8 : 3;
  }

  get fillColor(): number {
    return this.selected ? 0x999999 : 0xcccccc;
  }

  /** How a picture of the plan is drawn: 0 as on the screen, others leave out fills, see the store's setting. */
  protected get lineMode(): number {
    return this.config.screenShotMode ? this.config.setting.lineMode : 0;
  }

  protected outline(surface: Surface, points: readonly PointLike[]): Surface {
    GraphicsUtil.drawShape(surface, true, points);
    return surface;
  }

  // --- states ---

  get selected(): boolean {
    return this._selected;
  }

  set selected(value: boolean) {
    if (value === this._selected) return;
    this._selected = value;
    this.update();
  }

  get disabled(): boolean {
    return this._disabled;
  }

  set disabled(value: boolean) {
    this._disabled = value;
    this.alpha = value ? DISABLED : 1;
  }

  get invisible(): boolean {
    return this._invisible;
  }

  set invisible(value: boolean) {
    this._invisible = value;
    this.visible = !value;
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.container.inverseScale;
  }

  set inverseScale(value: number) {
    this.container.inverseScale = this.others.inverseScale = value;
  }

  // --- views of the parts below ---

  override get numChildren(): number {
    return this.container.numChildren;
  }

  h5addChild<T extends Container>(view: T): T {
    return this.container.addChild(view);
  }

  h5addChildAt<T extends Container>(view: T, index: number): T {
    return this.container.addChildAt(view, index);
  }

  h5removeChild<T extends Container>(view: T): T {
    return this.container.removeChild(view);
  }

  h5contains(view: Container): boolean {
    return this.container.contains(view);
  }

  override contains(view: Container): boolean {
    return this.h5contains(view);
  }
}
