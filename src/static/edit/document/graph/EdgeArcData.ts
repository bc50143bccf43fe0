import { Journal } from '@edit/framework/records/Journal';
import { flag, record } from '@edit/framework/records/record';
import { parseMap, type JsonMap } from '@edit/framework/records/VO';
import type { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import type { Point, PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { ArcInfoData } from '../texts/ArcInfoData';
import { EdgeChangeUtil } from './EdgeChangeUtil';
import { EdgeSimpleData } from './EdgeSimpleData';
import { EdgeUtil } from './EdgeUtil';

interface Found {
  center: PointLike | null;
  radius: number;
}

const isSame = (a: Found, b: Found): boolean =>
  a.radius === b.radius && a.center?.x === b.center?.x && a.center?.y === b.center?.y;

/** Height of an arc that was never given one, as a share of its chord. */
const DEFAULT_RISE = 1 / 8;

/**
 * An edge that is a circular arc. Stored is its height over the chord; the centre follows from it and is kept until
 * `updateArcsCenter` works it out anew, so that the pieces of a divided arc go on sharing one.
 */
export class EdgeArcData extends record(EdgeSimpleData, {
  /** The way from the start to the end; it flips with the plan's coordinates. */
  clockwise: flag('clockwise'),
}) {
  /** None until the arc's ruler makes one. */
  declare arcInfoData: ArcInfoData | null;
  declare private found: { center: Point | null; radius: number };

  protected override __initProp(): void {
    super.__initProp();
    this.arcInfoData ??= null;
    this.found = { center: null, radius: 0 };
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const stored = parseMap(this.data.arcInfoData);
    if (stored) this.arcInfoData = new ArcInfoData(JSON.stringify(stored));
  }

  override toJSONObject(): JsonMap {
    const json = super.toJSONObject();
    // Taken from the chord once, it must not change with the chord when the plan is opened again.
    const { arcHeight } = this;
    if (arcHeight) json.arcHeight = arcHeight;
    // A text that can't be read as a label is kept as it is.
    json.arcInfoData = this.arcInfoData?.toJsonStr() ?? json.arcInfoData ?? null;
    return json;
  }

  protected override cloneAttributes(target: this): this {
    super.cloneAttributes(target);
    target.arcInfoData = this.arcInfoData && new ArcInfoData(this.arcInfoData.toJsonStr());
    return target;
  }

  /** Signed, over the chord. */
  get arcHeight(): number {
    if (!this.hasProperty('arcHeight')) {
      const height = this.distance * DEFAULT_RISE;
      if (!height) return 0; // its ends aren't there yet
      // Taken once: it stays when they move. No edit, so that undoing a later one leads back to it.
      this.data.arcHeight = height;
    }
    return this.getProperty('arcHeight', 'number', 0) as number;
  }

  set arcHeight(value: number) {
    this.setProperty('arcHeight', value);
  }

  /** The middle of the arc. */
  get assist(): Point {
    return EdgeUtil.retrieveArcAssist(this);
  }

  /** None while the height is 0. */
  get arcCenter(): Point | null {
    return (this.found.center ??= EdgeUtil.retrieveArcCenter(this));
  }

  set arcCenter(value: PointLike | null) {
    this.remember({ ...this.found, center: value as Point | null });
  }

  get arcRadius(): number {
    const { arcCenter } = this;
    return this.found.radius || (arcCenter ? Point2DUtil.distance(this.assist, arcCenter) : 0);
  }

  set arcRadius(value: number) {
    this.remember({ ...this.found, radius: value });
  }

  private remember(next: { center: Point | null; radius: number }): void {
    const old = this.found;
    // All arcs are worked out anew after each edit, and most are as they were.
    if (isSame(old, next)) return;
    const write = (value: typeof next): void => {
      this.found = value;
      this.home?.update(this, 'arcCenter');
    };
    Journal.write(
      () => write(next),
      () => write(old),
      null,
    );
  }

  override get geom(): Arc2D {
    return EdgeUtil.retrieveArcGeom(this);
  }

  override get length(): number {
    return Arc2DUtil.Length(this.geom);
  }

  /** Takes the height that belongs to the present centre. */
  calculateArcHeight(): void {
    this.arcHeight = EdgeUtil.calculateArcHeight(this);
  }

  calculateArcCenter(): void {
    this.arcCenter = EdgeUtil.retrieveArcCenter(this);
  }

  get arcHeightChangable(): boolean {
    return EdgeChangeUtil.retrieveArcHeightChangable(this);
  }

  override toString(): string {
    const { p1, p2, arcCenter } = this;
    return `[(${p1?.x},${p1?.y})->(${p2?.x},${p2?.y}), (${arcCenter?.x},${arcCenter?.y})]`;
  }
}
