import type { PointData } from 'pixi.js';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { CTLabel } from './CTLabel';
import { H5Sprite } from './H5Sprite';
import { SELECTION } from './SELECTION';

const TYPING = 0xff0000;
const IDLE = 0xffffff;

/** How much of a length lies before the origin; any other value counts as "left" or "top". */
const SHARES: Readonly<Record<string, number>> = { center: 0.5, middle: 0.5, right: 1, bottom: 1 };

/** Empty room above a line's letters and below them, as a share of the size. */
const EMPTY = 0.175;

/** Room around a text that belongs to it for fingers, as measured on the text. */
const AROUND = 40;

/** A text about its own origin, on a coloured box when it has a background. */
export class CTTextField extends H5Sprite {
  readonly textField = new CTLabel();

  private box = { background: false, backgroundColor: IDLE, backgroundAlpha: 1, outlined: false };
  private align = { verticalAlign: 'middle', horizontalAlign: 'center' };
  private padding = { paddingTop: 1, paddingBottom: 1, paddingLeft: 1, paddingRight: 3 };

  constructor() {
    super();
    this.mouseEnabled = false;
    this.mouseChildren = false;
    this.textField.mouseEnabled = true;
    this.addChild(this.textField);
    this.layOut();
  }

  /** Draws the box anew. The text is outlined in its colour. */
  drawSide(): void {
    const { background, backgroundColor, backgroundAlpha, outlined } = this.box;
    this.clear();
    this.textField.stroke = backgroundColor;
    if ((!background && !outlined) || !this.text) return;
    const [width, height] = [Math.ceil(this.textField.width), Math.ceil(this.textField.height)];
    const { paddingTop, paddingBottom, paddingLeft, paddingRight } = this.padding;
    const left = this.startX(width) - paddingLeft;
    const top = this.startY(height) - paddingTop;
    const box = [left, top, width + paddingLeft + paddingRight, height + paddingTop + paddingBottom] as const;
    if (background) this.rect(...box).fill({ color: backgroundColor, alpha: backgroundAlpha });
    if (outlined) this.rect(...box).stroke({ color: SELECTION, width: this.size / 12 });
  }

  private startX(width: number): number {
    return -width * (SHARES[this.align.horizontalAlign] ?? 0);
  }

  private startY(height: number): number {
    return -height * (SHARES[this.align.verticalAlign] ?? 0);
  }

  /** A text that takes presses does so with or without a box; others leave them to what they lie on. */
  override containsPoint(point: PointData): boolean {
    if (super.containsPoint(point)) return true;
    if (!this.mouseEnabled || !this.text) return false;
    const { width, height } = this;
    const [x, y] = [point.x - this.startX(width), point.y - this.startY(height)];
    return x >= -AROUND && x <= width + AROUND && y >= -AROUND && y <= height + AROUND;
  }

  /** The room that its letters take up, as measured on it. */
  get letters(): Rectangle {
    const { height, width } = this.textField;
    const empty = EMPTY * this.size;
    return new Rectangle(this.startX(width), this.startY(height) + empty, width, height - 2 * empty);
  }

  private layOut(): void {
    this.drawSide();
    const { textField } = this;
    textField.position.set(this.startX(textField.width), this.startY(textField.height));
  }

  /** Of the text, in pixels of a plain face. */
  getTxtWidth(): number {
    const context = document.createElement('canvas').getContext('2d')!;
    context.font = `${this.size}px Helvetica`;
    return context.measureText(this.text).width;
  }

  // --- the text ---

  get text(): string {
    return this.textField.text;
  }

  set text(value: string | null | undefined) {
    if ((value ?? '') === this.text) return;
    this.textField.text = value ?? '';
    this.layOut();
  }

  get size(): number {
    return this.textField.size;
  }

  set size(value: number) {
    if (value === this.size) return;
    this.textField.size = value;
    this.layOut();
  }

  get font(): string {
    return this.textField.font;
  }

  set font(value: string) {
    this.textField.font = value;
  }

  get bold(): boolean {
    return this.textField.bold;
  }

  set bold(value: boolean) {
    if (value === this.bold) return;
    this.textField.bold = value;
    this.layOut();
  }

  get textColor(): number {
    return this.textField.textColor;
  }

  set textColor(value: number) {
    this.textField.textColor = value;
  }

  get wordWrap(): boolean {
    return this.textField.wordWrap;
  }

  set wordWrap(value: boolean) {
    if (value === this.wordWrap) return;
    this.textField.wordWrap = value;
    this.layOut();
  }

  /** Breaks lines at this width. */
  wrap(width: number): void {
    this.textField.wrap(width);
    this.layOut();
  }

  set strokeThickness(value: number) {
    this.textField.strokeThickness = value;
  }

  /** Of the text, which is stretched to it. */
  override get width(): number {
    return this.textField.width;
  }

  override set width(value: number) {
    if (value === this.width) return;
    this.textField.width = value;
    this.layOut();
  }

  override get height(): number {
    return this.textField.height;
  }

  override set height(value: number) {
    this.textField.height = value;
  }

  // --- the box ---

  get background(): boolean {
    return this.box.background;
  }

  set background(value: boolean) {
    if (value === this.background) return;
    this.box.background = value;
    this.drawSide();
  }

  get backgroundColor(): number {
    return this.box.backgroundColor;
  }

  set backgroundColor(value: number) {
    this.box.backgroundColor = value;
    this.drawSide();
  }

  get backgroundAlpha(): number {
    return this.box.backgroundAlpha;
  }

  set backgroundAlpha(value: number) {
    this.box.backgroundAlpha = value;
    this.drawSide();
  }

  /** Marks the text that is selected. */
  set outlined(value: boolean) {
    if (value === this.box.outlined) return;
    this.box.outlined = value;
    this.drawSide();
  }

  /** Marks the text that a new value is being typed for. */
  set inputting(value: boolean) {
    this.backgroundColor = value ? TYPING : IDLE;
  }

  get verticalAlign(): string {
    return this.align.verticalAlign;
  }

  set verticalAlign(value: string) {
    if (value === this.verticalAlign) return;
    this.align.verticalAlign = value;
    this.layOut();
  }

  get horizontalAlign(): string {
    return this.align.horizontalAlign;
  }

  set horizontalAlign(value: string) {
    if (value === this.horizontalAlign) return;
    this.align.horizontalAlign = value;
    this.layOut();
  }

  get paddingTop(): number {
    return this.padding.paddingTop;
  }

  set paddingTop(value: number) {
    this.setPadding('paddingTop', value);
  }

  get paddingBottom(): number {
    return this.padding.paddingBottom;
  }

  set paddingBottom(value: number) {
    this.setPadding('paddingBottom', value);
  }

  get paddingLeft(): number {
    return this.padding.paddingLeft;
  }

  set paddingLeft(value: number) {
    this.setPadding('paddingLeft', value);
  }

  get paddingRight(): number {
    return this.padding.paddingRight;
  }

  set paddingRight(value: number) {
    this.setPadding('paddingRight', value);
  }

  private setPadding(side: keyof typeof this.padding, value: number): void {
    if (value === this.padding[side]) return;
    this.padding[side] = value;
    this.drawSide();
  }
}
