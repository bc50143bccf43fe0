import { assign } from '@edit/framework/records/assign';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { H5Sprite } from '../canvas/H5Sprite';

/** One finger, or the mouse. */
interface Mark {
  readonly id: number;
  readonly color: number;
  /** On the sprite that tracks it, and on the whole stage. */
  x: number;
  y: number;
  gx: number;
  gy: number;
}

const MOST = 2;

/** Follows up to two pointers, and shows faintly where they are. */
export class PointerTracker extends H5Sprite {
  private marks: Mark[] = [];

  constructor() {
    super();
    this.eventMode = 'none';
  }

  get length(): number {
    return this.marks.length;
  }

  get scaleable(): boolean {
    return this.marks.length === MOST;
  }

  /** Between the two pointers. */
  get center(): Point | null {
    const [a, b] = this.marks;
    return a && b ? new Point((a.x + b.x) / 2, (a.y + b.y) / 2) : null;
  }

  get distance(): number {
    const [a, b] = this.marks;
    return a && b ? Math.hypot(a.gx - b.gx, a.gy - b.gy) : 0;
  }

  /** The first pointer. */
  get first(): Readonly<Mark> | undefined {
    return this.marks[0];
  }

  has(id: number): boolean {
    return this.marks.some((mark) => mark.id === id);
  }

  /** @param local where it is on the tracking sprite */
  setPoint({ pointerId: id, global }: { pointerId: number; global: PointLike }, local: PointLike): void {
    const place = { x: local.x, y: local.y, gx: global.x, gy: global.y };
    const known = this.marks.find((mark) => mark.id === id);
    if (known) assign(known, place);
    else this.marks.push({ id, color: Math.floor(Math.random() * 0x1000000), ...place });
    this.marks = this.marks.slice(-MOST);
    this.draw();
  }

  clearPoint(id: number): void {
    this.marks = this.marks.filter((mark) => mark.id !== id);
    this.draw();
  }

  reset(): void {
    this.marks = [];
    this.draw();
  }

  private draw(): void {
    this.clear();
    for (const { x, y, color } of this.marks) this.circle(x, y, 10).fill({ color, alpha: 0.04 });
  }
}
