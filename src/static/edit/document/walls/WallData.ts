import { PartCode } from '@edit/codes/PartCode';
import { WallType } from '@edit/codes/WallType';
import { assign } from '@edit/framework/records/assign';
import { flag, held, link, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Geom2DUtil } from '@edit/geometry/plane/Geom2DUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { SerialData } from '../graph/SerialData';
import { PartUtil } from '../parts/PartUtil';
import type { PartView } from '../parts/PartView';
import { WallRulerData } from '../rulers/WallRulerData';

/** A straight section with its ends, or an arc with its ends, its centre and whether it runs clockwise. */
type Section = readonly [PointLike, PointLike] | readonly [PointLike, PointLike, PointLike, boolean];

/** A wall around the design, in mm on the sketch. It is upright, except one taken over from the outline of a site. */
export class WallData extends record(SerialData, {
  left: num('left', 0),
  top: num('top', 0),
  right: num('right', 0),
  bottom: num('bottom', 0),
  /** A WallType. */
  type: text('type', WallType.FREE),
  /** The side of its frame: 0 left, 1 top, 2 right, 3 bottom. */
  position: num('position'),
  frameID: text('frameID'),
  frame: link('frameID', (id) => PartUtil.retrieveData(id, PartCode.FRAME)),
  /** The plan's own wall under the frames. */
  fictitious: flag('fictitious'),
  isbgWall: flag('isbgWall'),
  vRuler: held<WallRulerData | null>(null),
  hRuler: held<WallRulerData | null>(null),
  /** It follows the size of its frame, until the user changes it. */
  autoSuit: held(true),
  /** The floor, which may lie below the drawn bottom. */
  realBottom: held(0),
}) {
  declare view: PartView | null;
  declare private chosen: boolean;
  /** Outline of a site's wall. */
  declare private outline: Shape2D | null;

  protected override __initProp(): void {
    super.__initProp();
    this.view = null;
    this.chosen = false;
    this.outline = null;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    if (Array.isArray(this.data)) {
      this.readOutline(this.data);
      return;
    }
    const { vRuler, hRuler } = this.data;
    if (vRuler) this.vRuler = assign(new WallRulerData(vRuler), { host: this });
    if (hRuler) this.hRuler = assign(new WallRulerData(hRuler), { host: this, visible: false });
  }

  // The list stays the stored form: id and bounds are members of it that JSON leaves out.
  private readOutline(sections: readonly Section[]): void {
    const { dataOffSetX, dataOffSetY } = DWConfig.instance;
    const lines = sections.map(([start, end, center, clockwise]) =>
      center
        ? new Arc2D(this.toPoint(start), this.toPoint(end), this.toPoint(center), Boolean(clockwise))
        : new Vector2D(this.toPoint(start), this.toPoint(end)),
    );
    this.outline = new Shape2D(lines);
    Geom2DUtil.move(this.outline, dataOffSetX, dataOffSetY);
    const corners = sections.map(([start]) => start);
    this.data.left = Math.min(...corners.map(({ x }) => x)) + dataOffSetX;
    this.data.right = Math.max(...corners.map(({ x }) => x)) + dataOffSetX;
    this.data.top = Math.min(...corners.map(({ y }) => y)) + dataOffSetY;
    this.data.bottom = Math.max(...corners.map(({ y }) => y)) + dataOffSetY;
  }

  override toJSONObject(): JsonMap {
    const json = super.toJSONObject();
    if (this.vRuler) json.vRuler = this.vRuler.toJSONObject();
    if (this.hRuler) json.hRuler = this.hRuler.toJSONObject();
    return json;
  }

  /** Also copies the rulers, which aren't in the map. */
  protected override cloneAttributes(target: this): this {
    target.parse(this.toJSONObject());
    target.raw = this.raw;
    return target;
  }

  static get config(): DWConfig {
    return DWConfig.instance;
  }

  /** Tells selection and menus that this is no part. */
  get code(): string {
    return 'wall';
  }

  get width(): number {
    return this.right - this.left;
  }

  get height(): number {
    return this.bottom - this.top;
  }

  /** Of the wall under the frames: the sill height. */
  get realHeight(): number {
    return this.realBottom - this.top;
  }

  get bounds(): Rectangle {
    return new Rectangle(this.left, this.top, this.width, this.height);
  }

  /** Its outline; that of an upright wall runs from the top left, along the top first. */
  get shape(): Shape2D {
    if (this.outline) return this.outline;
    const { left, top, right, bottom } = this;
    const corners = [new Point(left, top), new Point(right, top), new Point(right, bottom), new Point(left, bottom)];
    return new Shape2D(corners.map((corner, i) => new Vector2D(corner, corners[(i + 1) % 4]!)));
  }

  /** Gives a site's wall the shape of its bounds, after they were changed. */
  update(): void {
    this.outline = null;
  }

  toPoint({ x, y }: PointLike): Point {
    return new Point(x, y);
  }

  get selected(): boolean {
    return this.chosen;
  }

  set selected(value: boolean) {
    this.chosen = value;
    if (this.view) this.view.selected = value;
  }
}
