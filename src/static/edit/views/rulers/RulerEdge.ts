import type { FederatedPointerEvent } from 'pixi.js';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { RulerUtil } from '@edit/document/rulers/RulerUtil';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { H5MouseEvent } from '../pointer/H5MouseEvent';
import type { EdgeSpan } from './EdgeSpan';
import { Ruler, RULER_INK } from './Ruler';
import { across, type Axis, extentOf } from './RulerLevels';
import type { RulerShape } from './RulerShape';

/** Half the length of the slash at each end of the dimension line, in mm. */
const SLASH = 15;
/** How far around an end its mark can be pressed, in mm. */
const HANDLE = { along: 10, aside: 60 };
/** Between two labels, as measured on them. */
const GAP = 20;

/** The size of a frame, mullion, leaf or corner post, or of the whole plan, along one axis. */
export class RulerEdge extends Ruler {
  declare data: RulerData | null;
  /** It stands right at what it measures. */
  entire = false;
  /** Its ends are marked: mullions stand there, whose base lines can be chosen. */
  baselabel = false;
  private span: EdgeSpan | null = null;
  private stretch = '';
  /** How far the label has made way for others, in mm. */
  private aside = 0;

  constructor() {
    super();
    this.addEventListener(H5MouseEvent.MOUSE_DOWN, this.baselabelDownHandler);
  }

  /** Takes up what is measured; `update` draws it. */
  measure(span: EdgeSpan): void {
    this.span = span;
    this.stretch = '';
    this.h5line = span.line;
    this.direct = span.axis === 'x' ? -1 : 1;
    this.color = RULER_INK;
  }

  get va(): PointLike | null {
    return this.span?.va ?? null;
  }

  get vb(): PointLike | null {
    return this.span?.vb ?? null;
  }

  override get extent(): string {
    const { axis, va, vb } = this;
    return (this.stretch ||= extentOf(axis, va?.[axis], vb?.[axis]));
  }

  get axis(): Axis {
    return this.span?.axis ?? 'x';
  }

  get type(): string | undefined {
    return this.span?.type;
  }

  get prev(): boolean {
    return this.span?.prev ?? false;
  }

  // What a typed size changes, see `EdgeSpan`.

  get a(): number {
    return this.span?.a ?? NaN;
  }

  get b(): number {
    return this.span?.b ?? NaN;
  }

  get c(): number {
    return this.span?.c ?? NaN;
  }

  get line(): EdgeSpan['line'] | null {
    return this.h5line;
  }

  get editable(): boolean {
    return RulerUtil.editable(this);
  }

  override update(line = this.h5line, _text = '', thickness: number = DesignConsts.THICKNESS_RULER): void {
    super.update(line, this.span?.getSize(), thickness);
  }

  protected override drawGraph(shape: RulerShape): void {
    super.drawGraph(shape);
    if (!this.baselabel) return;
    const slant = this.h5line!.angle + (Math.PI / 4) * this.direct;
    for (const end of shape.ends)
      this.trace(Point2DUtil.offset(end, slant, SLASH), Point2DUtil.offset(end, slant, -SLASH));
  }

  protected override get look(): readonly unknown[] {
    return [this.drawColor, this.baselabel];
  }

  protected override isLineAt(x: number, y: number): boolean {
    return super.isLineAt(x, y) || this.endAt(x, y) !== null;
  }

  /** The end of the line whose mark lies at a point. */
  private endAt(x: number, y: number): PointLike | null {
    const { line, axis } = this;
    if (!this.baselabel || !line) return null;
    const [along, aside] = axis === 'x' ? [x, y - this.row] : [y, x - this.row];
    if (Math.abs(aside) > HANDLE.aside) return null;
    return [line.start, line.end].find((end) => Math.abs(end[axis] - along) <= HANDLE.along) ?? null;
  }

  /** Pressing an end offers the base lines of the mullions there. */
  private baselabelDownHandler(event: FederatedPointerEvent): void {
    const frame = this.data?.host;
    const { ruler } = this.logics;
    if (!isPart(frame, PartCode.FRAME) || !ruler.baselabelDownHandler) return;
    const { x, y } = this.toLocal(event.global);
    const end = this.endAt(x, y);
    if (!end) return;
    event.stopPropagation();
    ruler.baselabelDownHandler(frame, end, this.axis);
  }

  // --- its label among those of the same row ---

  /** Place of the dimension line across the axis. */
  get row(): number {
    return this.middle[across(this.axis)];
  }

  /** Where the label belongs along the axis. */
  get labelHome(): number {
    return this.middle[this.axis];
  }

  /** With the space to the next one. */
  get labelLength(): number {
    return (this.layerText.width + GAP) * this.layerText.scale.x;
  }

  placeLabel(place: number): void {
    this.aside = place - this.labelHome;
    this.seatAside();
  }

  private seatAside(): void {
    const { aside, axis, middle } = this;
    this.seatLabel(middle.x + (axis === 'x' ? aside : 0), middle.y + (axis === 'y' ? aside : 0));
  }

  protected override drawText(text: string, middle: PointLike): void {
    super.drawText(text, middle);
    this.seatAside();
    if (this.axis === 'y') this.layerText.angle = -90;
  }
}
