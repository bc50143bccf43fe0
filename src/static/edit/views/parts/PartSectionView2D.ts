/*
 * Draws a bar as an outline filled with a plain colour or a picture, and gives it a grip on
 * demand. An update hands the section's points to `show`, which draws or clears; subclasses can
 * choose other points and still go through it. `fillBar` and `barAngle` stand outside the class
 * because other bar views fill their shapes the same way.
 */
import { Matrix, type Texture } from 'pixi.js';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import type { Surface } from '../canvas/Surface';
import { CircleHandle } from '../handles/CircleHandle';
import { colourPicture } from './catalogPictures';
import { PartView2D } from './PartView2D';

/** Of a bar whose colour the series doesn't have. */
const INVALID = 0xff0000;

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

  /**
   * An invalid colour goes before selection: a selected bar with either flag stays red, and only
   * its border tells that it is selected.
   */
  override get fillColor(): number {
    const { colors } = this.section;
    if (colors?.colorInvalidA || colors?.colorInvalidB) return INVALID;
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
    const { fillColor, lineMode, selected, shape } = this;
    // Asking for the picture also starts loading it. Until it has come the result is empty and
    // `fillColor` stands in; the parts are updated again after the load.
    const picture = selected || fillColor === INVALID ? null : colourPicture(this.section.colors?.a);
    const look = [selected, lineMode, fillColor, picture, picture && barAngle(points)];
    shape.redrawOutline(points, look, () => {
      if (!lineMode) fillBar(shape, points, picture ?? fillColor);
      if (selected) shape.stroke({ width: this.borderThickness, color: this.borderColor });
      else shape.hairline(this.borderColor);
    });
  }

  // --- the grip ---

  showCircle(): void {
    // The grip is made at the first showing and kept, since `hideCircle` only makes it invisible.
    if (!this.handle) {
      this.handle = this.addChild(new CircleHandle());
      this.handle.target = this;
      this.handle.mouseEnabled = true;
    }
    this.handle.visible = true;
    // A horizontal edge moves up and down; any other direction, or no edge at all, gets the
    // sideways cursor.
    this.handle.cursor = this.section.edge?.direction === 'horizontal' ? 'ns-resize' : 'ew-resize';
    this.handle.scale.set(this.inverseScale);
    this.updateCirclePos();
  }

  hideCircle(): void {
    if (this.handle) this.handle.visible = false;
  }

  /**
   * Without a grip or without points nothing moves, so a grip keeps its last place.
   */
  updateCirclePos(): void {
    const points = this.handle && this.section.shapePoints;
    if (points) this.handle!.position.copyFrom(RectangleUtil.getCenter(ShapeUtil.calcRect(points)));
  }

  /**
   * Needed beside the setter: an accessor overridden with a setter alone would read as undefined.
   */
  override get inverseScale(): number {
    return super.inverseScale;
  }

  override set inverseScale(value: number) {
    super.inverseScale = value;
    // The grip is a direct child of this view, not of the two zoom layers that the inherited
    // setter reaches.
    this.handle?.scale.set(value);
  }
}

/** Of the direction that a bar runs in, in radians. */
export const barAngle = ([from, to]: readonly PointLike[]): number => (from && to ? Point2DUtil.angle(from, to) : 0);

/** Fills the path with a plain colour, or with the picture of one, laid along the bar. */
export function fillBar(surface: Surface, points: readonly PointLike[], colour: Texture | number): void {
  if (typeof colour === 'number') surface.fill(colour);
  else {
    // At a bar angle of 0 the picture is turned by a quarter, so that its vertical axis runs along
    // the bar. Global texture space keeps it from being stretched over the bounds of the shape,
    // and white leaves its colours as they are.
    const matrix = new Matrix().rotate(barAngle(points) + Math.PI / 2);
    surface.fill({ texture: colour, matrix, textureSpace: 'global', color: 0xffffff });
  }
}
