import type { Application } from 'pixi.js';
import { Failures } from '@edit/framework/messages/Failures';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { designNow, isSameDesign } from '../sketch/designNow';
import { H5MouseEvent, type Space } from './H5MouseEvent';
import { PressGuard } from './PressGuard';

/** Whatever has a place: views, labels, handles. */
interface Movable {
  x: number;
  y: number;
  readonly destroyed?: boolean;
}

/** What a drag asks of the event that starts it. */
export interface Press {
  readonly pointerId: number;
  readonly pointerType: string;
  readonly button: number;
  /** On the canvas, and in the window. */
  readonly global: PointLike;
  readonly clientX: number;
  readonly clientY: number;
  stopPropagation(): void;
}

/** What happens on the way from the press to the release. Distances and places are in mm on the sketch. */
export interface DragSteps {
  /** They follow the pointer, and are put back at every end: the release then changes records, not views. */
  readonly views?: readonly Movable[];
  /** The object whose coordinates count, by default the sketch. */
  readonly space?: Space;
  /** Turns the way of the pointer since the press into that of the views: limits and snapping belong here. */
  way?(by: Point, at: Point): PointLike;
  /** Shows whatever else the release would do, each time the pointer has moved. */
  show?(way: PointLike, at: Point): void;
  /** Takes off what `show` has drawn. Called at every end of a drag that has begun. */
  end?(): void;
  /** The release, unless the views would stay where they are. It runs one command. */
  drop?(way: PointLike, at: Point): void;
  /** Released where it was pressed. */
  click?(): void;
}

/** How far the pointer moves before anything follows it, in pixels: a click is never quite still, a tap even less. */
const SLACK = 3;
const TOUCH_SLACK = 8;

/**
 * One gesture with one pointer: press, a little slack, follow, release.
 *
 *     view.on('pointerdown', (event) => Drag.start(event, {
 *       views: [view],
 *       way: ({ x }) => ({ x: MathUtil.clamp(x, low, high), y: 0 }),
 *       drop: ({ x }) => this.execute(new PartDragCommand(bar, 'x', old, old + x)),
 *     }));
 *
 * Escape, a second finger or a pointer that the system takes away gives it up: all is as before the press. So does any
 * change of the design under the pointer: the steps know it as it was at the press.
 */
export class Drag {
  private static running: Drag | null = null;

  private readonly listening = new AbortController();
  private readonly press: Pick<Press, 'pointerId' | 'pointerType' | 'clientX' | 'clientY'>;
  private readonly pressed: PointLike;
  private readonly from: Point;
  private readonly places: readonly (readonly [Movable, PointLike])[];
  /** Where the pointer is, on the canvas. */
  private pointer: PointLike;
  private moving = false;
  private last: { way: PointLike; at: Point } | null = null;
  private readonly design = designNow();

  static get isRunning(): boolean {
    return Drag.running !== null;
  }

  /** Takes the press for itself. Other buttons than the main one don't drag, nor does the second finger of a pinch. */
  static start(press: Press, steps: DragSteps): void {
    if (press.button > 0 || ReferViews.instance.scaler?.pointerCount) return;
    press.stopPropagation();
    Drag.running?.giveUp();
    Drag.running = new Drag(press, steps);
  }

  private constructor(
    { pointerId, pointerType, global: { x, y }, clientX, clientY }: Press,
    private readonly steps: DragSteps,
  ) {
    // The event itself is used again for the next press.
    this.press = { pointerId, pointerType, clientX, clientY };
    this.pointer = this.pressed = { x, y };
    this.from = H5MouseEvent.globalToLocal(x, y, steps.space);
    this.places = (steps.views ?? []).map((view) => [view, { x: view.x, y: view.y }]);
    const options = { capture: true, signal: this.listening.signal };
    // On the window, so that the pointer may leave the canvas.
    window.addEventListener('pointermove', (event) => this.move(event), options);
    window.addEventListener('pointerup', (event) => this.release(event), options);
    window.addEventListener('pointercancel', (event) => this.isMine(event) && this.giveUp(), options);
    window.addEventListener('pointerdown', (event) => this.isMine(event) || this.pinch(), options);
    window.addEventListener('keydown', (event) => this.hold(event), options);
    Drag.hover(false);
  }

  /** Off while something is dragged: finding what lies under the pointer costs more than most drags. */
  private static hover(on: boolean): void {
    const app = DWConfig.instance.main as Application | null;
    if (app?.renderer) app.renderer.events.features.move = on;
  }

  private isMine({ pointerId }: PointerEvent): boolean {
    return pointerId === this.press.pointerId;
  }

  private get isOutdated(): boolean {
    return !isSameDesign(this.design);
  }

  private move(event: PointerEvent): void {
    if (!this.isMine(event)) return;
    if (this.isOutdated) return this.giveUp();
    const { from, press, pressed, steps } = this;
    const [dx, dy] = [event.clientX - press.clientX, event.clientY - press.clientY];
    this.pointer = { x: pressed.x + dx, y: pressed.y + dy };
    this.moving ||= Math.hypot(dx, dy) > (press.pointerType === 'mouse' ? SLACK : TOUCH_SLACK);
    if (!this.moving) return;
    const at = H5MouseEvent.globalToLocal(this.pointer.x, this.pointer.y, steps.space);
    const by = new Point(at.x - from.x, at.y - from.y);
    try {
      const way = steps.way?.(by, at) ?? by;
      this.last = { way, at };
      this.place(way);
      steps.show?.(way, at);
    } catch (error) {
      this.giveUp();
      Failures.report(error);
    }
  }

  private place({ x, y }: PointLike): void {
    for (const [view, home] of this.places)
      if (!view.destroyed) {
        view.x = home.x + x;
        view.y = home.y + y;
      }
  }

  private release(event: PointerEvent): void {
    if (!this.isMine(event)) return;
    const { isOutdated, last, steps } = this;
    this.giveUp();
    if (isOutdated || PressGuard.isLost(event)) return;
    if (!last) steps.click?.();
    else if (last.way.x || last.way.y) steps.drop?.(last.way, last.at);
  }

  /** Two fingers belong to the view: it zooms, and nothing is dragged. */
  private pinch(): void {
    const { pointer, press, steps } = this;
    this.giveUp();
    if (!steps.space) ReferViews.instance.scaler?.takePointer?.({ pointerId: press.pointerId, global: pointer });
  }

  /** No shortcut changes the plan under a drag. */
  private hold(event: KeyboardEvent): void {
    event.stopImmediatePropagation();
    if (event.key !== 'Escape') return;
    event.preventDefault();
    this.giveUp();
  }

  /** Puts everything back to where it was at the press. */
  private giveUp(): void {
    this.listening.abort();
    Drag.running = null;
    Drag.hover(true);
    this.place({ x: 0, y: 0 });
    if (this.moving) this.steps.end?.();
  }
}
