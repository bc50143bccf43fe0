import { assign } from '@edit/framework/records/assign';
import { flag, num, record } from '@edit/framework/records/record';
import { VO, type JsonMap } from '@edit/framework/records/VO';
import type { Arc2D } from '@edit/geometry/plane/Arc2D';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';
import { BoundBoxData } from './BoundBoxData';
import { LayoutBoxData } from './LayoutBoxData';

/** One side of a fill's outline, relative to the outline's smallest x and y: its start, its end and an arc's centre. */
export interface LayoutEdge {
  /** An EdgeCode. */
  code: number;
  sx: number;
  sz: number;
  ex: number;
  ez: number;
  cx?: number;
  cz?: number;
  clockwise?: boolean;
}

/** Values that `reset` puts back; the others stay until they are calculated anew. */
const RESET = {
  x: 0,
  y: 0,
  z: 0,
  length: 0,
  width: 0,
  height: 0,
  rotationX: 0,
  rotationY: 0,
  rotationZ: 0,
  meshRotation: 0,
  meshScaleX: 1,
  meshScaleY: 1,
  isArc: false,
  arcHeight: 0,
  offsetBottom: 0,
  orient: 0,
  offsetFanBottom: 0,
};

/**
 * Where a part stands in the 3D model, and the sizes that follow from it. Each calculation fills it anew. Lengths are
 * in mm in the 3D mode, relative to the part's frame or corner post; angles are in degrees.
 */
export class LayoutData extends record(VO, {
  x: num('x', 0),
  /** Depth across the wall. */
  y: num('y', 0),
  z: num('z', 0),
  /** Of a bar: straight from end to end; see `arcLength` for a bent one. */
  length: num('length', 0),
  width: num('width', 0),
  height: num('height', 0),
  /** Bounds of a sash's main bars and fill; the height includes its feet. */
  fanX: num('fanX', 0),
  fanY: num('fanY', 0),
  fanWidth: num('fanWidth', 0),
  fanHeight: num('fanHeight', 0),
  rotationX: num('rotationX', 0),
  rotationY: num('rotationY', 0),
  rotationZ: num('rotationZ', 0),
  /** Of the profile's cross-section, as are the mirror factors 1 and -1. */
  meshRotation: num('meshRotation', 0),
  meshScaleX: num('meshScaleX', 1),
  meshScaleY: num('meshScaleY', 1),
  isArc: flag('isArc'),
  /** Rise over the chord, positive for a clockwise arc. */
  arcHeight: num('arcHeight', 0),
  arcLength: num('arcLength', 0),
  /** Places of hardware: along its bar, ... */
  offsetBottom: num('offsetBottom', 0),
  /** ... from the bar's lower or left end, ... */
  offsetFanBottom: num('offsetFanBottom', 0),
  /** ... above the bottom of its sash with feet, ... */
  offsetFanBottomInFan: num('offsetFanBottomInFan', 0),
  /** ... above the bottom of its glass, ... */
  offsetGlassBottom: num('offsetGlassBottom', 0),
  /** ... and from the middle of its bar. */
  offsetCenter: num('offsetCenter', 0),
  /** Side that hardware faces. */
  orient: num('orient', 0),
}) {
  /** Outline of a fill, relative to its smallest x and y. */
  declare points: PointLike[] | null;
  declare edges: LayoutEdge[] | null;
  /** The same outline in plan coordinates, and the room that a sash's fill takes there. */
  declare fillShape: Shape2D | null;
  declare fanRect: Rectangle | null;
  /** Centre line of a bar, and the base line it was worked out from. */
  declare line: Vector2D | Arc2D | null;
  declare wLine: Vector2D | Arc2D | null;
  /** What its neighbours leave of a bar, on its longer side; below 0 they overlap. */
  declare room: number;
  /** Whether the part takes part in the model. */
  declare visible: boolean;
  /** Origin of a frame's or corner post's own coordinates, relative to the main frame's. */
  declare offsetX: number;
  declare offsetZ: number;
  declare boundBox: BoundBoxData | null;
  /** Seen from above; set by the plan view. */
  declare bound2d: LayoutBoxData | null;

  constructor(raw?: object | string | null) {
    super(raw, 'layout');
  }

  protected override __initProp(): void {
    super.__initProp();
    if (this.edges) return; // a later parse keeps what was calculated
    this.points = null;
    this.edges = [];
    this.fillShape = null;
    this.fanRect = null;
    this.line = null;
    this.wLine = null;
    this.room = 0;
    this.visible = true;
    this.offsetX = 0;
    this.offsetZ = 0;
    this.boundBox = new BoundBoxData();
    this.bound2d = null;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const { point, boundBox, bound2d } = this.data;
    this.points = point == null ? null : ([point].flat() as PointLike[]).map((each) => ({ ...each }));
    if (boundBox) this.boundBox = new BoundBoxData(boundBox);
    if (bound2d) this.bound2d = new LayoutBoxData(bound2d);
  }

  override toJSONObject(): JsonMap {
    const json = super.toJSONObject();
    const { points, boundBox, bound2d } = this;
    if (points?.length) json.point = points.length > 1 ? points.map((each) => ({ ...each })) : { ...points[0] };
    else delete json.point;
    if (boundBox) json.boundBox = boundBox.toJSONObject();
    else delete json.boundBox;
    if (bound2d) json.bound2d = bound2d.toJSONObject();
    return json;
  }

  /** Undo has nothing to put back here: the next calculation finds all of it anew. */
  override setProperty(key: string, value: unknown): void {
    if (value !== this.data[key]) this.put(key, value);
  }

  /** Empties the record before a frame or corner post is laid out again. */
  reset(): void {
    assign(this, RESET);
    this.offsetX = 0;
    this.offsetZ = 0;
    this.visible = true;
    this.points = null;
    this.edges = null;
    this.line = null;
    this.bound2d = null;
    this.boundBox = null;
  }
}
