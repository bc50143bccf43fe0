import { Matrix, type Texture } from 'pixi.js';
import { ShapeUtil } from '@edit/calculation/profiles/ShapeUtil';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { CircleHandle } from '../base/CircleHandle';
import type { Surface } from '../base/Surface';
import { colourPicture } from './catalogPictures';
import { PartView2D } from './PartView2D';

/** A bar in its colour. */
export class PartSectionView2D extends PartView2D<PartSectionData> {
  /** The grip by which a mullion is moved. */
  handle: CircleHandle | null = null;

  get section(): PartSectionData {
    return this.data!;
  }

  override get borderColor(): number {
    return this.selected ? 0xcccc00 : 0x000000;
  }

  override get fillColor(): number {
    const { colors } = this.section;
    if (colors?.colorInvalidA || colors?.colorInvalidB) return 0xff0000;
    return this.selected ? 0x1890ff : 0xcccccc;
  }

  override update(): void {
    this.show(this.section.visible ? this.section.shapePoints : null);
    this.updateCirclePos();
  }

  protected show(points: readonly PointLike[] | null): void {
    if (points) this.draw(points);
    else this.shape.clear();
  }

  draw(points: readonly PointLike[]): void {
    const { colors } = this.section;
    const plain = this.selected || colors?.colorInvalidA || colors?.colorInvalidB;
    const picture = plain ? null : colourPicture(colors?.a);
    const look = [this.selected, this.lineMode, this.fillColor, picture, this.shadow];
    this.shape.redraw(points, look, () => this.paint(points, picture));
  }

  /** How much of the bar lies in the shadow of others, as a share of its width. */
  protected get shadow(): number {
    return 0;
  }

  protected paint(points: readonly PointLike[], picture: Texture | null | undefined): void {
    const { shape } = this;
    this.outline(shape, points);
    if (!this.lineMode) fillBar(shape, points, picture, this.fillColor);
    if (this.selected) shape.stroke({ width: this.borderThickness, color: this.borderColor });
    else shape.hairline(this.borderColor);
  }

  // --- the grip ---

  showCircle(): void {
    if (!this.handle) {
      this.handle = this.addChild(new CircleHandle());
      this.handle.target = this;
      this.handle.mouseEnabled = true;
    }
    this.handle.visible = true;
    this.handle.cursor = this.section.edge?.direction === 'horizontal' ? 'ns-resize' : 'ew-resize';
    this.handle.scale.set(this.inverseScale);
    this.updateCirclePos();
  }

  hideCircle(): void {
    if (this.handle) this.handle.visible = false;
  }

  updateCirclePos(): void {
    const points = this.handle && this.section.shapePoints;
    if (points) this.handle!.position.copyFrom(RectangleUtil.getCenter(ShapeUtil.calcRect(points)));
  }

  override get inverseScale(): number {
    return super.inverseScale;
  }

  override set inverseScale(value: number) {
    super.inverseScale = value;
    this.handle?.scale.set(value);
  }
}

/** Fills the path with a colour's picture, laid along the bar; without one with the plain colour. */
export function fillBar(
  surface: Surface,
  points: readonly PointLike[],
  texture: Texture | null | undefined,
  color: number,
): void {
  const [from, to] = points;
  if (!texture || !from || !to) surface.fill(color);
  else {
    const along = Math.atan2(to.y - from.y, to.x - from.x);
    const matrix = new Matrix().rotate(along + Math.PI / 2);
    surface.fill({ texture, matrix, textureSpace: 'global', color: 0xffffff });
  }
}
