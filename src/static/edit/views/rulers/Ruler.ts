import { assign } from '@edit/framework/records/assign';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';
import { CTTextField } from '../canvas/CTTextField';
import { DWSprite } from '../canvas/DWSprite';
import { GraphicsUtil } from '../canvas/GraphicsUtil';
import { H5Shape } from '../canvas/H5Shape';
import { LABEL_BOX } from '../canvas/LABEL_BOX';
import { labelScale } from '../sketch/LabelLayer';
import { type MovableText, toAndFro } from '../texts/MovableText';
import { sizeText } from './EdgeSpan';
import { readableAngle, rulerShape, type RulerShape } from './RulerShape';

export const RULER_INK = 0x3c4858;
const SELECTED = 0xff0000;
const ON_RED = 0xffffff;
const SIZE = 80;
/** Room around a label that belongs to it, as measured on the label. */
const AROUND = 50;
/** Thickness of the white line behind a label without a box, as measured on the label. */
const BACKING = 12;
/** Of the guide lines, and between them, in mm. */
const DASH = 30;

/** A dimension: two extension lines, the dimension line between them, and the size as a label on it. */
export class Ruler extends DWSprite implements MovableText {
  /** What is measured; without it nothing is drawn. */
  h5line: Vector2D | null = null;
  /** Shown in place of the line's length. */
  text = '';
  /** Of the whole away from the line, in mm. */
  offset = 0;
  /** Side of the line on which the ruler stands, see `rulerShape`. */
  direct: -1 | 1 = -1;
  color = 0x000000;
  drawColor = 0x000000;
  /** The record it is drawn for. */
  data: object | null = null;
  readonly layerText = new CTTextField();
  /** Of the dimension line. */
  protected readonly middle = new Point();
  /** Where the label belongs. */
  private readonly home = new Point();
  private chosen = false;
  private typing = false;
  private labelScale = 1;
  private dashes: H5Shape | null = null;
  private backing: H5Shape | null = null;

  constructor() {
    super();
    this.mouseEnabled = true;
    this.mouseChildren = false;
    this.buttonMode = true;
    this.layerText.background = true;
    this.layerText.size = SIZE;
    assign(this.layerText, LABEL_BOX);
    this.addChild(this.layerText);
    this.hitArea = { contains: (x, y) => this.isPressedAt(x, y) };
  }

  /** Its lines, its label, and as much around that as a finger needs, where no other label lies there or nearer. */
  private isPressedAt(x: number, y: number): boolean {
    const isOnLine = this.isLineAt(x, y);
    const distance = this.distanceToLabel(x, y);
    if (!isOnLine && distance > AROUND * this.layerText.scale.x) return false;
    const nearest = isOnLine ? Math.min(distance, 0) : distance;
    const others = (this.parent?.children ?? []).filter((other) => other instanceof Ruler);
    const pressable = others.filter(({ mouseEnabled, renderable, visible }) => mouseEnabled && renderable && visible);
    return !pressable.some((other) => other.distanceToLabel(x + this.x - other.x, y + this.y - other.y) < nearest);
  }

  protected isLineAt(x: number, y: number): boolean {
    return this.containsPoint({ x, y });
  }

  /** From a point to the box of the label, along the farther side; negative inside. */
  private distanceToLabel(x: number, y: number): number {
    const { layerText } = this;
    if (!layerText.text) return Infinity;
    const { height, rotation, scale, width } = layerText;
    const at = Point2DUtil.rotate({ x: x - layerText.x, y: y - layerText.y }, -rotation);
    return Math.max(Math.abs(at.x) - (width / 2) * scale.x, Math.abs(at.y) - (height / 2) * scale.x);
  }

  /** Dashes from what is measured to the ends of the line, while the ruler is dragged. None take them away. */
  drawGuides(start: PointLike | null = null, end: PointLike | null = null): void {
    const { h5line, x, y } = this;
    const dashes = (this.dashes ??= this.addChildAt(new H5Shape(), 0));
    dashes.clear();
    if (!h5line || !(start || end)) return;
    for (const [from, to] of [
      [start, h5line.start],
      [end, h5line.end],
    ] as const)
      if (from) GraphicsUtil.drawDash(dashes, { x: from.x - x, y: from.y - y }, to, DASH, DASH);
    dashes.hairline(this.drawColor);
  }

  /** Hides the dimension line behind a label without a box. */
  get layerShape(): H5Shape {
    return (this.backing ??= this.addChildAt(new H5Shape(), this.getChildIndex(this.layerText)));
  }

  get textSprite(): CTTextField {
    return this.layerText;
  }

  // --- making way for the drawing ---

  get txt(): CTTextField {
    return this.layerText;
  }

  /** Whether it shows wherever it stands. */
  get isInUse(): boolean {
    return this.chosen || this.typing;
  }

  /** The stretch that it measures along an axis, wherever it stands; empty for others. */
  get extent(): string {
    return '';
  }

  /** It goes on making way as before, until texts are placed again. */
  protected seatLabel(x: number, y: number): void {
    const { moved } = this;
    this.home.set(x, y);
    this.layerText.position.set(x + moved.x, y + moved.y);
  }

  /** For a label that makes way for no other. */
  stayHome(): void {
    const { moved, renderable } = this;
    if (!renderable || moved.x || moved.y) this.makeWay({ x: 0, y: 0 });
  }

  get moved(): PointLike {
    const { home, layerText } = this;
    return { x: layerText.x - home.x, y: layerText.y - home.y };
  }

  /** Direction and length of the dimension line. */
  protected get measure2D(): { readonly angle: number; readonly length: number } {
    return this.h5line ?? { angle: 0, length: 0 };
  }

  /** Along the dimension line and just beyond its ends; on the line or wholly beside it, else it looks misplaced. */
  *ways({ height, width }: Rectangle): Generator<PointLike> {
    const { angle, length } = this.measure2D;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const [along, across] = [
      Math.abs(cos) * width + Math.abs(sin) * height,
      Math.abs(sin) * width + Math.abs(cos) * height,
    ];
    const step = Math.min(width, height) / 2;
    for (const by of toAndFro(step, (length + along) / 2 + step))
      for (const aside of [0, across / 2, -across / 2]) yield { x: by * cos - aside * sin, y: by * sin + aside * cos };
  }

  makeWay(by: PointLike | null): void {
    const { home, layerText } = this;
    layerText.position.set(home.x + (by?.x ?? 0), home.y + (by?.y ?? 0));
    this.renderable = layerText.renderable = by !== null;
  }

  get background(): boolean {
    return this.layerText.background;
  }

  set background(value: boolean) {
    this.layerText.background = value;
  }

  /** Whether a new size is being typed. */
  set inputting(value: boolean) {
    this.typing = value;
    this.layerText.inputting = value;
    this.layerText.textColor = this.textColor;
    this.views.sketch?.updateTexts(); // one that was left out has to be seen
  }

  private get textColor(): number {
    return this.typing ? ON_RED : this.drawColor;
  }

  get selected(): boolean {
    return this.chosen;
  }

  set selected(value: boolean) {
    if (value === this.chosen) return;
    this.chosen = value;
    this.update();
  }

  /** Keeps the label's size on the screen. Set to 1 / zoom, read as the label's scale. */
  get inverseScale(): number {
    return this.labelScale;
  }

  set inverseScale(value: number) {
    this.labelScale = labelScale(value);
    this.textScale(this.labelScale);
  }

  textScale(scale: number): void {
    this.layerText.scale.set(scale);
    this.backing?.scale.set(scale);
  }

  /** The room that its lines take up, in the coordinates of the layer. */
  get box(): Rectangle {
    const { minX, minY, width, height } = this.context.bounds;
    return new Rectangle(this.x + minX, this.y + minY, width, height);
  }

  /** The room that the label takes up, in the coordinates of the ruler. */
  get labelBox(): Rectangle {
    const { x, y, width, height, scale, angle } = this.layerText;
    const lines = height + LABEL_BOX.paddingTop + LABEL_BOX.paddingBottom;
    const [w, h] = angle % 180 ? [lines, width] : [width, lines];
    return new Rectangle(x - (w / 2) * scale.x, y - (h / 2) * scale.x, w * scale.x, h * scale.x);
  }

  get labelBoxes(): Rectangle[] {
    return this.layerText.text ? [this.labelBox] : [];
  }

  /** @param thickness of the band that the ruler takes up, in mm */
  update(line = this.h5line, text = '', thickness: number = DesignConsts.THICKNESS_RULER): void {
    this.h5line = line;
    if (text) this.text = text;
    this.drawColor = this.chosen ? SELECTED : this.color;
    if (line?.length) {
      const shape = rulerShape(line, this.direct, this.offset, thickness);
      const { feet, tips } = shape;
      this.redraw([...feet, ...tips], this.look, () => {
        this.drawGraph(shape);
        this.graphics.hairline(this.drawColor);
      });
      this.drawText(this.text || sizeText(line.length), Point2DUtil.interpolate(...shape.ends, 0.5));
    } else {
      this.clearInternal();
      if (line) this.seatLabel(line.start.x, line.start.y);
    }
  }

  /** What the lines depend on beside their places. */
  protected get look(): readonly unknown[] {
    return [this.drawColor];
  }

  protected drawGraph({ feet, ends, tips }: RulerShape): void {
    this.trace(feet[0], tips[0]);
    this.trace(feet[1], tips[1]);
    this.trace(...ends);
  }

  protected trace(from: PointLike, to: PointLike): void {
    this.graphics.moveTo(from.x, from.y).lineTo(to.x, to.y);
  }

  protected drawText(text: string, middle: PointLike): void {
    const label = this.layerText;
    this.middle.copyFrom(middle);
    this.seatLabel(middle.x, middle.y);
    label.angle = readableAngle(this.h5line!.angle);
    label.textColor = this.textColor;
    label.text = text;
    if (!this.background) this.drawBacking(this.layerShape, label.width);
    this.textScale(this.labelScale);
  }

  /** @param length along the dimension line, as measured on the label */
  protected drawBacking(shape: H5Shape, length: number): void {
    shape.position.copyFrom(this.middle);
    shape.rotation = this.h5line!.angle;
    shape.clear();
    shape.rect(-length / 2, -BACKING / 2, length, BACKING).fill(0xffffff);
  }

  /** Takes the drawing and what was measured away. */
  override clear(): this {
    this.text = '';
    this.h5line = null;
    this.clearInternal();
    return this;
  }

  clearInternal(): void {
    this.erase();
    this.backing?.clear();
    this.layerText.text = '';
  }
}
