import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { ArcInfoData } from '@edit/document/texts/ArcInfoData';
import { assign } from '@edit/framework/records/assign';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { type ArcSolution, ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';
import { CTTextField } from '../canvas/CTTextField';
import { H5Shape } from '../canvas/H5Shape';
import { LABEL_BOX } from '../canvas/LABEL_BOX';
import { PALE } from '../canvas/PALE';
import { Drag, type Press } from '../pointer/Drag';
import { H5MouseEvent } from '../pointer/H5MouseEvent';
import { type MovableText, toAndFro } from '../texts/MovableText';
import { Ruler } from './Ruler';
import { extentOf } from './RulerLevels';
import { readableAngle } from './RulerShape';

const ARC_INK = 0x212498;
const INFO_SIZE = 70;
const QUARTER = Math.PI / 2;
/** Share of the height that lies below its label: in the middle of a round light stands the symbol of its opening. */
const LABEL = 0.7;
/** So high must an arc be for both labels to stand under it, in mm. */
const ROOM = 200;
/** How far the label of its radius makes way, in lines. */
const NEAR = 3;

class ArcLabel extends CTTextField implements MovableText {
  /** A click on the label selects it. */
  data: EdgeArcData | null = null;
  readonly txt = this;
  private readonly home = new Point();

  seat(x: number, y: number): void {
    this.home.set(x, y);
    this.position.set(x, y);
  }

  get moved(): PointLike {
    return { x: this.x - this.home.x, y: this.y - this.home.y };
  }

  *ways({ height }: Rectangle): Generator<PointLike> {
    for (const y of toAndFro(height / 2, NEAR * height)) yield { x: 0, y };
  }

  makeWay(by: PointLike | null): void {
    this.position.set(this.home.x + (by?.x ?? 0), this.home.y + (by?.y ?? 0));
    this.renderable = by !== null;
  }
}

/** The height of an arc over its chord, with a label of its radius and length that the user can move. */
export class RulerArc extends Ruler {
  /** Middle of the chord, and of the arc. */
  readonly center = new Point();
  readonly assist = new Point();
  arcInfo: ArcSolution | null = null;
  readonly infoTxt = new ArcLabel();
  /** The line of the height. It may be told elsewhere, but not the radius. */
  private readonly line = new H5Shape();
  private measured: EdgeArcData | null = null;

  constructor() {
    super();
    this.color = this.drawColor = ARC_INK;
    this.mouseChildren = true;
    this.hitArea = null; // each of the labels is pressed by itself
    const { infoTxt } = this;
    // The chord is often a bar: without a box its lines would run through the text.
    assign(infoTxt, { ...LABEL_BOX, label: 'arcInfo', size: INFO_SIZE, textColor: ARC_INK, background: true });
    infoTxt.mouseEnabled = true;
    infoTxt.addEventListener(H5MouseEvent.MOUSE_DOWN, this.onMouseDown, this);
    this.addChildAt(this.line, 0);
    this.addChild(infoTxt);
  }

  get edge(): EdgeArcData | null {
    return this.measured;
  }

  set edge(edge: EdgeArcData | null) {
    this.measured = edge;
    if (!edge) return;
    const info = (edge.arcInfoData ??= new ArcInfoData());
    info.edge = edge;
    this.infoTxt.data = edge;
    info.view = this.infoTxt;
  }

  get edgeArcData(): EdgeArcData | null {
    return this.measured;
  }

  /** From the middle of the chord to that of the arc. */
  get radian(): number {
    return Point2DUtil.angle(this.center, this.assist);
  }

  protected override get measure2D(): { angle: number; length: number } {
    return { angle: this.radian, length: Point2DUtil.distance(this.center, this.assist) };
  }

  override get extent(): string {
    const { assist: a, center: b } = this;
    if (MathUtil.equal(a.x, b.x, 0)) return extentOf('y', a.y, b.y);
    return MathUtil.equal(a.y, b.y, 0) ? extentOf('x', a.x, b.x) : '';
  }

  override get box(): Rectangle {
    const { minX, minY, width, height } = this.line.context.bounds;
    return new Rectangle(this.x + minX, this.y + minY, width, height);
  }

  override get place(): Rectangle {
    return this.box;
  }

  override makeWay(by: PointLike | null): void {
    super.makeWay(by);
    this.renderable = true;
    this.line.renderable = by !== null;
  }

  resetArcInfo(): void {
    const edge = this.measured!;
    this.arcInfo = ArcMathUtil.calcArc2(edge.distance, Math.abs(edge.arcHeight));
    this.center.copyFrom(edge.lineCenter);
    this.assist.copyFrom(edge.assist);
  }

  override update(_line: Vector2D | null = null, _text = '', thickness: number = DesignConsts.THICKNESS_RULER): void {
    this.clearInternal();
    if (!this.measured?.distance || !this.measured.arcHeight) return;
    this.resetArcInfo();
    this.drawHeight(thickness);
    this.drawLabels(this.measured);
  }

  private drawHeight(thickness: number): void {
    const { center, assist, line, radian } = this;
    line.moveTo(assist.x, assist.y).lineTo(center.x, center.y);
    for (const at of [center, assist]) {
      const [from, to] = [1, -1].map((side) => Point2DUtil.offset(at, radian + QUARTER, (side * thickness) / 2));
      line.moveTo(from!.x, from!.y).lineTo(to!.x, to!.y);
    }
    line.hairline(ARC_INK);
  }

  private drawLabels(edge: EdgeArcData): void {
    const { layerText, infoTxt, center, assist } = this;
    // A digit on its head is another digit.
    const angle = readableAngle(edge.angle);
    // An arc's height is worked out from its centre: 500 mm may come back as 499.9996.
    this.text = String(Math.trunc(MathUtil.float(edge.arcHeight, 2)));
    layerText.text = this.text;
    layerText.textColor = ARC_INK;
    const place = Point2DUtil.interpolate(assist, center, LABEL);
    this.seatLabel(place.x, place.y);
    layerText.angle = infoTxt.angle = angle;

    const { radius, arcLength } = this.arcInfo!;
    const { x, y, visible } = edge.arcInfoData!;
    infoTxt.text = `R=${MathUtil.float(radius, 1)},L=${MathUtil.float(arcLength, 1)}`;
    infoTxt.alpha = visible ? 1 : PALE;
    infoTxt.seat(center.x + x, center.y + y);
    // Beside the chord, on the side without the height, unless the name of the glass stands there.
    const up = Point2DUtil.rotate(assist, -MathUtil.angleToRadian(angle), center).y < center.y;
    const isBelow = up !== (Math.abs(edge.arcHeight) >= ROOM && this.isInsideLight(edge));
    infoTxt.verticalAlign = isBelow ? 'top' : 'bottom';
    this.textScale(this.inverseScale);
  }

  /** Whether the light goes on beyond the chord, as below the arch of a frame with upright sides. */
  private isInsideLight({ area }: EdgeArcData): boolean {
    const { x, y } = this.center;
    const { left, top, right, bottom } = area?.bounds ?? new Rectangle();
    return Math.min(x - left, right - x, y - top, bottom - y) > 1;
  }

  override get labelBoxes(): Rectangle[] {
    const { infoTxt } = this;
    const [width, height] = [infoTxt.width * infoTxt.scale.x, infoTxt.height * infoTxt.scale.y];
    const top = infoTxt.verticalAlign === 'top' ? infoTxt.y : infoTxt.y - height;
    return [...super.labelBoxes, new Rectangle(infoTxt.x - width / 2, top, width, height)];
  }

  override clearInternal(): void {
    super.clearInternal();
    this.line.clear();
  }

  override textScale(scale: number): void {
    super.textScale(scale);
    this.infoTxt?.scale.set(scale);
  }

  // --- moving the label ---

  private onMouseDown(press: Press): void {
    const { infoTxt, measured } = this;
    const { x, y } = infoTxt;
    Drag.start(press, {
      views: [infoTxt],
      drop: (way) => {
        if (!measured) return;
        this.resetArcInfo();
        this.logics.ruler.moveArcInfo(measured, x + way.x - this.center.x, y + way.y - this.center.y);
      },
    });
  }

  override destroy(options?: Parameters<Ruler['destroy']>[0]): void {
    const info = this.measured?.arcInfoData;
    if (info?.view === this.infoTxt) info.view = null;
    super.destroy(options);
  }
}
