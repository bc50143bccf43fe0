import { type Container, type FederatedPointerEvent, Rectangle } from 'pixi.js';
import { assign } from '@edit/framework/records/assign';
import { PlatformUtil } from '@edit/framework/utils/PlatformUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { CTLabel } from '../canvas/CTLabel';
import { DWSprite } from '../canvas/DWSprite';
import { H5Shape } from '../canvas/H5Shape';
import { H5Sprite } from '../canvas/H5Sprite';
import { Grid } from '../sketch/Grid';
import { type ViewPlace, Grasp } from './Grasp';
import { PointerTracker } from './PointerTracker';
import { Tween } from './Tween';

/** What is looked at. Handles on it keep their size on the screen by the inverse of the zoom. */
type Content = Container & {
  inverseScale?: number;
  /** What of it can be looked at, where that isn't from its corner to its width and height. */
  readonly reach?: Rectangle;
  /** Called when the zoom rests. */
  rest?(): void;
};

type Pointer = Parameters<PointerTracker['setPoint']>[0];

/** How far a pointer moves before it pans, in pixels. */
const SLACK = 5;
/** Of a move that isn't made by hand, in ms. */
const DURATION = 200;
/** After this time without a change the view rests, in ms. */
const REST = 150;
const STEP_IN = 1.25;
const STEP_OUT = 0.8;
/** What a wheel turns at least in one step; touch pads send many smaller ones. */
const NOTCH = 50;

/** Shows a large drawing in the window: moves it with one pointer, zooms it with two or with the wheel. */
export class Scaler extends DWSprite {
  private readonly back = assign(new H5Shape(), { label: 'back' });
  private readonly allThings = assign(new H5Sprite(), { label: 'all things' });
  private readonly cover = assign(new H5Shape(), { label: 'cover' });
  private readonly grid = assign(new Grid(), { label: 'grid' });
  private readonly pointers = new PointerTracker();

  // Where the view is, and where it goes.
  private applied: ViewPlace = { scale: 1, x: 0, y: 0 };
  protected aimScale = 0;
  protected aimX = 0;
  protected aimY = 0;
  private tween: Tween | null = null;
  private resting: ReturnType<typeof setTimeout> | undefined;

  // What a fit shows.
  private resetScale = 1;
  private resetX = 0;
  private resetY = 0;
  private limits = { min: 1, max: 1 };

  private grasp: Grasp | null = null;
  private moved = false;
  private pinched = false;
  /** Where the last press was, also one that a tool has taken. */
  private readonly pressed = new Point();

  /** One pointer pans. Tools clear it while the pointer is theirs. */
  interactable = true;
  tweenable = true;
  touchMode = false;

  protected size = { width: 0, height: 0 };
  private lastWidth = 0;
  private lastHeight = 0;
  private shown: Content | null = null;

  constructor(private readonly canvas: HTMLCanvasElement | null = null) {
    super();
    this.mouseEnabled = true;
    this.grid.isRenderGroup = true;
    this.allThings.addChild(this.grid);
    this.addChild(this.back, this.allThings, this.cover, this.pointers);
    // Where nothing lies, the view itself is pressed: a tool that has taken the press can't keep it from itself.
    this.on('pointerdown', (event) => event.propagationStopped || this.press(event));
    // Before anything on the sketch hears of it.
    this.on('pointerdowncapture', ({ global }: FederatedPointerEvent) => void this.pressed.copyFrom(global));
    this.on('clickcapture', this.swallowClick, this);
    this.on('tapcapture', this.swallowClick, this);
    canvas?.addEventListener('wheel', (event) => this.turnWheel(event, canvas), { passive: false });
    this.resizeWindow();
  }

  // --- what is shown ---

  get content(): Content | null {
    return this.shown;
  }

  set content(value: Content | null) {
    if (this.shown?.parent === this.allThings) this.allThings.removeChild(this.shown);
    this.shown = value;
    if (value) {
      value.isRenderGroup = true; // then zooming it costs nothing, however much is on it
      this.allThings.addChild(value);
    }
    this.update();
  }

  get showGrid(): boolean {
    return this.grid.visible;
  }

  set showGrid(value: boolean) {
    this.grid.visible = value;
    if (value) this.grid.setSize(this.originWidth, this.originHeight);
  }

  override get width(): number {
    return this.size.width;
  }

  override set width(value: number) {
    this.size.width = value;
    this.resizeWindow();
  }

  override get height(): number {
    return this.size.height;
  }

  override set height(value: number) {
    this.size.height = value;
    this.resizeWindow();
  }

  private resizeWindow(): void {
    const { width, height } = this.size;
    if (width === this.lastWidth && height === this.lastHeight) return;
    this.back.hitArea = new Rectangle(0, 0, width, height); // the whole window can be pressed
    this.update();
    this.lastWidth = width;
    this.lastHeight = height;
  }

  get originWidth(): number {
    return this.shown?.width ?? 0;
  }

  get originHeight(): number {
    return this.shown?.height ?? 0;
  }

  get scaledWidth(): number {
    return this.originWidth * this.aimScale;
  }

  get scaledHeight(): number {
    return this.originHeight * this.aimScale;
  }

  // --- the present view ---

  get contentScale(): number {
    return this.applied.scale;
  }

  set contentScale(scale: number) {
    this.show({ ...this.applied, scale });
  }

  get contentX(): number {
    return this.applied.x;
  }

  set contentX(x: number) {
    this.show({ ...this.applied, x });
  }

  get contentY(): number {
    return this.applied.y;
  }

  set contentY(y: number) {
    this.show({ ...this.applied, y });
  }

  private show(view: ViewPlace): void {
    const zoomed = view.scale !== this.applied.scale;
    this.applied = view;
    this.allThings.scale.set(view.scale);
    this.allThings.position.set(view.x, view.y);
    // Tells the page where the sketch lies in the window.
    if (this.canvas) this.canvas.dataset.view = `${view.x},${view.y},${view.scale}`;
    if (!zoomed) return;
    CTLabel.zooming = true;
    clearTimeout(this.resting);
    this.resting = setTimeout(() => {
      CTLabel.settle();
      this.shown?.rest?.();
    }, REST);
    this.tellScale();
  }

  private tellScale(): void {
    if (this.shown && 'inverseScale' in this.shown) this.shown.inverseScale = 1 / this.applied.scale;
  }

  /** The point of the content in the middle of the window. */
  get cenX(): number {
    return (this.width / 2 - this.contentX) / this.contentScale;
  }

  get cenY(): number {
    return (this.height / 2 - this.contentY) / this.contentScale;
  }

  get minScale(): number {
    return this.limits.min;
  }

  set minScale(value: number) {
    this.limits.min = Math.min(value, this.maxScale);
  }

  get maxScale(): number {
    return this.limits.max;
  }

  set maxScale(value: number) {
    this.limits.max = Math.max(value, this.minScale);
  }

  // --- moving it ---

  /** Fits the view to the window and the content. */
  update(): void {
    if (this.showGrid) this.grid.setSize(this.originWidth, this.originHeight);
    this.caculateScale();
    this.resetX = this.originWidth / 2;
    this.resetY = this.originHeight / 2;
    this.resetScale = MathUtil.clamp(PlatformUtil.isMobile() ? 0.1 : 0.2, this.minScale, this.maxScale);
    this.reset();
    this.tellScale();
  }

  /** At the lowest zoom the content just covers the window. */
  private caculateScale(): void {
    const { width, height, originWidth, originHeight } = this;
    const sized = width && height && originWidth && originHeight;
    this.minScale = sized ? Math.max(width / originWidth, height / originHeight) : 1;
    this.maxScale = Math.max(1, 8 * this.minScale);
  }

  reset(animate = false): void {
    this.aimScale = this.resetScale;
    this.restrictScale();
    this.aimX = this.width / 2 - this.resetX * this.resetScale;
    this.aimY = this.height / 2 - this.resetY * this.resetScale;
    this.restrictXY();
    this.apply(animate);
  }

  /** @param pivot stays where it is in the window */
  scaleTo(scale: number, animate = false, pivot: PointLike = { x: this.width / 2, y: this.height / 2 }): void {
    this.aimScale = scale;
    this.restrictScale(pivot.x, pivot.y);
    this.apply(animate);
  }

  /** Puts a point of the content into the middle of the window. */
  centerTo(x: number, y: number, animate = false): void {
    this.aimAt(this.width / 2 - x * this.contentScale, this.height / 2 - y * this.contentScale, animate);
  }

  /** Puts a point of the content into the upper left corner of the window. */
  h5moveTo(x: number, y: number, animate = false): void {
    this.aimAt(-x * this.contentScale, -y * this.contentScale, animate);
  }

  /** In pixels. */
  moveBy(dx: number, dy: number, animate = false): void {
    this.aimAt(this.aimX + dx, this.aimY + dy, animate);
  }

  private aimAt(x: number, y: number, animate: boolean): void {
    this.aimX = x;
    this.aimY = y;
    this.restrictXY();
    if (animate) return this.updateTween();
    this.pauseTween();
    this.show({ scale: this.contentScale, x: this.aimX, y: this.aimY });
  }

  /** Keeps a point of the window in place while the aimed zoom comes into its limits. */
  private restrictScale(px = 0, py = 0, from: ViewPlace = this.applied): void {
    this.aimScale = MathUtil.clamp(this.aimScale, Math.min(this.minScale, from.scale), this.maxScale);
    const ratio = this.aimScale / from.scale;
    if (ratio === 1) return;
    this.aimX = px - (px - from.x) * ratio;
    this.aimY = py - (py - from.y) * ratio;
    if (ratio < 1) this.restrictXY();
  }

  /** No margin shows beside the content; a smaller one stays in the window. */
  protected restrictXY(): void {
    const { bottom, left, right, top } = this.shown?.reach ?? new Rectangle(0, 0, this.originWidth, this.originHeight);
    const place = (aim: number, window: number, from: number, to: number): number => {
      const [first, last] = [-from * this.aimScale, window - to * this.aimScale];
      return MathUtil.clamp(aim, Math.min(first, last), Math.max(first, last));
    };
    this.aimX = place(this.aimX, this.width, left, right);
    this.aimY = place(this.aimY, this.height, top, bottom);
  }

  protected apply(animate: boolean): void {
    if (animate) return this.updateTween();
    this.pauseTween();
    this.show({ scale: this.aimScale, x: this.aimX, y: this.aimY });
  }

  /** Goes to the aims. */
  updateTween(): void {
    if (!this.tweenable) return this.apply(false);
    this.pauseTween();
    const from = this.applied;
    const to = { scale: this.aimScale, x: this.aimX, y: this.aimY };
    this.tween = new Tween((progress) => {
      const between = (a: number, b: number): number => (progress === 1 ? b : a + (b - a) * progress);
      this.show({ scale: between(from.scale, to.scale), x: between(from.x, to.x), y: between(from.y, to.y) });
    }, DURATION);
  }

  pauseTween(): void {
    this.tween?.stop();
    this.tween = null;
  }

  private turnWheel(event: WheelEvent, canvas: HTMLCanvasElement): void {
    if (event.ctrlKey) event.preventDefault(); // two fingers on a touch pad, which would zoom the whole page
    if (!this.shown || !event.deltaY) return;
    const share = Math.min(Math.abs(event.deltaY) / NOTCH, 1);
    this.aimScale *= (event.deltaY < 0 ? STEP_IN : STEP_OUT) ** share;
    const { left, top } = canvas.getBoundingClientRect();
    this.restrictScale(event.clientX - left, event.clientY - top);
    this.updateTween();
  }

  // --- gestures ---

  get isMultiplePointer(): boolean {
    return this.pointers.length > 1;
  }

  get pointerCount(): number {
    return this.pointers.length;
  }

  get isScaling(): boolean {
    return this.pointers.scaleable;
  }

  /** Lets a pointer that a tool has held until now move the view. */
  takePointer(pointer: Pointer): void {
    this.press(pointer);
  }

  private press(event: Pointer): void {
    if (!this.shown || this.pointers.scaleable) return;
    if (!this.pointers.length) {
      this.on('globalpointermove', this.drag, this);
      this.on('pointerup', this.release, this);
      this.on('pointerupoutside', this.release, this);
    }
    this.pointers.setPoint(event, this.globalToLocal(event.global));
    this.beginGesture();
  }

  /** Starts a gesture from the view as it is now. */
  private beginGesture(): void {
    const { center, first, distance } = this.pointers;
    this.pauseTween();
    this.aimFor(this.applied);
    this.grasp = new Grasp(this.applied, center ?? { x: first!.gx, y: first!.gy }, distance);
    this.allThings.mouseChildren = !center;
    if (center) this.pinched = true;
    else this.moved = false;
  }

  private drag(event: FederatedPointerEvent): void {
    const { grasp, pointers } = this;
    if (!this.shown || !grasp || !pointers.has(event.pointerId)) return;
    pointers.setPoint(event, this.globalToLocal(event.global));
    if (pointers.scaleable) {
      const scale = MathUtil.clamp(grasp.zoomAt(pointers.distance), this.minScale, this.maxScale);
      this.follow(grasp.viewAt(pointers.center!, scale));
    } else if (!this.interactable) return;
    else if (this.moved) this.follow(grasp.viewAt(event.global));
    else this.moved = Point.distance(event.global, grasp.start) > SLACK;
    this.apply(false); // the sketch sticks to the fingers
  }

  private follow(view: ViewPlace): void {
    this.aimFor(view);
    this.restrictXY();
  }

  private aimFor({ scale, x, y }: ViewPlace): void {
    this.aimScale = scale;
    this.aimX = x;
    this.aimY = y;
  }

  private release({ pointerId }: FederatedPointerEvent): void {
    if (!this.pointers.has(pointerId)) return;
    this.pointers.clearPoint(pointerId);
    if (this.pointers.length) return this.beginGesture();
    this.off('globalpointermove', this.drag, this);
    this.off('pointerup', this.release, this);
    this.off('pointerupoutside', this.release, this);
    this.allThings.mouseChildren = true;
    setTimeout(() => (this.moved = this.pinched = false)); // a click has come by then, or never will
  }

  /** The clicks that end a pan, a pinch or the drag of anything else select nothing. */
  private swallowClick(event: FederatedPointerEvent): void {
    if (this.moved || this.pinched || Point.distance(event.global, this.pressed) > SLACK) event.stopPropagation();
  }
}
