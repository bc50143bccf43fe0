import { type Container, type FederatedPointerEvent, Rectangle } from 'pixi.js';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Rect2D } from '@edit/geometry/plane/Rect2D';
import { Surface } from './Surface';

// A listener knows what its event carries.
type Handler = (event: any) => void;

interface Callback {
  readonly origin: Handler;
  readonly type: string;
  readonly actual: Handler;
}

/** Base of all display objects: they draw, hold others and are told of what happens to them. */
export class H5Sprite extends Surface {
  /** Within which two presses are a double click, in ms. */
  static readonly DoubleTime = 200;
  /** The sketch: pointers are measured in its coordinates. */
  static stageView: Container | null = null;

  readonly callbacks: Callback[] = [];
  private firstDate = -Infinity;
  private _doubleClickEnabled = false;

  private _dragging = false;
  private _mx = 0;
  private _my = 0;
  // A sprite that was never given bounds can't be dragged to the left of its parent's origin, nor above it.
  private _minx = Number.MIN_VALUE;
  private _miny = Number.MIN_VALUE;
  private _maxx = Number.MAX_VALUE;
  private _maxy = Number.MAX_VALUE;

  /** @param receiver what `this` is for the handler */
  override addEventListener(type: string, handler: Handler, receiver: unknown = this): void {
    const actual: Handler = (event) => handler.call(receiver, event);
    this.callbacks.push({ origin: handler, type, actual });
    this.on(type, actual);
  }

  /** Takes off the first registration of the handler, whatever its receiver is. */
  override removeEventListener(type: string, handler: Handler): void {
    const index = this.callbacks.findIndex((entry) => entry.origin === handler && entry.type === type);
    if (index < 0) return;
    const [entry] = this.callbacks.splice(index, 1);
    this.off(type, entry!.actual);
  }

  // --- double click ---

  get doubleClickEnabled(): boolean {
    return this._doubleClickEnabled;
  }

  set doubleClickEnabled(value: boolean) {
    if (value === this._doubleClickEnabled) return;
    this._doubleClickEnabled = value;
    if (value) this.on('pointerdown', this.detectDoubleClick, this);
    else this.off('pointerdown', this.detectDoubleClick, this);
  }

  private detectDoubleClick(event: unknown): void {
    const now = performance.now();
    const quick = now - this.firstDate < H5Sprite.DoubleTime;
    this.firstDate = now;
    if (quick) (this as { emit(type: string, event: unknown): void }).emit('doubleclick', event);
  }

  // --- dragging ---

  /**
   * Lets the sprite follow the pointer until `stopDrag`.
   * @param event where it was grabbed; without one, or with `lockCenter`, its origin jumps to the pointer
   * @param bounds in the parent's coordinates; the next drags keep them
   */
  startDrag(
    event: FederatedPointerEvent | null = null,
    lockCenter = false,
    bounds: { x: number; y: number; width: number; height: number } | null = null,
  ): void {
    const grabbed = lockCenter || !event ? { x: 0, y: 0 } : this.globalToLocal(event.global);
    this._mx = grabbed.x * this.scale.x;
    this._my = grabbed.y * this.scale.y;
    if (bounds) {
      [this._minx, this._maxx] = [bounds.x, bounds.x + bounds.width];
      [this._miny, this._maxy] = [bounds.y, bounds.y + bounds.height];
      this.placeInBounds(this.x, this.y);
    }
    if (!this._dragging) this.on('globalpointermove', this.followPointer, this);
    this._dragging = true;
  }

  stopDrag(): void {
    this._dragging = false;
    this.off('globalpointermove', this.followPointer, this);
  }

  get dragging(): boolean {
    return this._dragging;
  }

  set dragging(value: boolean) {
    this._dragging = value;
  }

  private followPointer({ global }: FederatedPointerEvent): void {
    if (!this._dragging || !this.parent) return;
    const { x, y } = this.parent.toLocal(global);
    this.placeInBounds(x - this._mx, y - this._my);
  }

  private placeInBounds(x: number, y: number): void {
    this.position.set(Math.min(Math.max(x, this._minx), this._maxx), Math.min(Math.max(y, this._miny), this._maxy));
  }

  // --- positions ---

  localToGlobal(point: PointLike): Point {
    return new Point().copyFrom(this.toGlobal(point));
  }

  globalToLocal(point: PointLike): Point {
    return new Point().copyFrom(this.toLocal(point));
  }

  h5mouseX(event: FederatedPointerEvent): number {
    return this.toLocal(event.global).x;
  }

  h5mouseY(event: FederatedPointerEvent): number {
    return this.toLocal(event.global).y;
  }

  /** A point of the stage against the bounding box, whatever is drawn in it. */
  hitTestPoint(x = 0, y = 0, strict = false): boolean {
    const { left, right, top, bottom } = this.getBounds();
    return strict ? x > left && x < right && y > top && y < bottom : x >= left && x <= right && y >= top && y <= bottom;
  }

  /** Whether the bounding boxes touch. */
  hitTestObject(other: Container | null): boolean {
    if (!other) return false;
    const [a, b] = [this.getBounds(), other.getBounds()];
    return b.bottom >= a.top && b.left <= a.right && b.top <= a.bottom && b.right >= a.left;
  }

  // --- children ---

  /** Itself and its direct children. */
  contains(object: Container): boolean {
    return object === this || object.parent === this;
  }

  swapChildrenAt(a: number, b: number): void {
    this.swapChildren(this.getChildAt(a), this.getChildAt(b));
  }

  /** The bounds of an object in the coordinates of another one that isn't turned. None while the object is hidden. */
  static getH5Bounds(object: Container, reference: Container): Rect2D | undefined {
    if (!object.visible) return undefined;
    if (object === reference) {
      const { x, y, width, height } = object.getLocalBounds();
      return new Rect2D(x, y, width, height);
    }
    const { x, y, width, height } = object.getBounds();
    const { a, d, tx, ty } = reference.getGlobalTransform();
    return new Rect2D((x - tx) / a, (y - ty) / d, width / a, height / d);
  }

  /** The box around a turned rectangle, both about the origin. */
  static fitRect(width: number, height: number, angle: number): Rectangle {
    const [cos, sin] = [Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle))];
    const [w, h] = [width * cos + height * sin, width * sin + height * cos];
    return new Rectangle(-w / 2, -h / 2, w, h);
  }
}
