import {
  Application,
  type ApplicationOptions,
  type EventBoundary,
  type FederatedPointerEvent,
  RendererType,
  type WebGLRenderer,
} from 'pixi.js';
import { keepTaps } from '../pointer/keepTaps';
import { PressGuard } from '../pointer/PressGuard';
import { redrawInPlace } from './redrawInPlace';
import { Repainter } from './Repainter';
import { retypeInPlace } from './retypeInPlace';
import { getResolution, startRenderer } from './startRenderer';

/** Within which a second click makes a double click, in ms. */
export const DOUBLE = 300;

/** A stage on a canvas that fills the window. It is painted when something on it has changed. */
export class CanvasHost {
  /** Settles once it can be painted. */
  readonly ready: Promise<void>;
  /** Aborted when the host goes; listeners end with it. */
  protected readonly closing = new AbortController();
  private painter: Repainter | null = null;
  private lastClick = -DOUBLE;

  /** @param app with a renderer on the canvas, if it has one already */
  constructor(
    readonly canvas: HTMLCanvasElement,
    look: Partial<ApplicationOptions> = {},
    readonly app = new Application(),
  ) {
    this.ready = this.open(look);
  }

  private async open(look: Partial<ApplicationOptions>): Promise<void> {
    const { app, canvas } = this;
    await (app.renderer ? null : startRenderer(app, { canvas, ...look })); // in any case after the constructor
    redrawInPlace(app.renderer);
    // Browsers without WebGL have another renderer, which draws texts its own way.
    if (app.renderer.type === RendererType.WEBGL) retypeInPlace(app.renderer as WebGLRenderer);
    clickWithPens(app.renderer.events.rootBoundary);
    const painter = (this.painter = new Repainter(app));
    const guard = new PressGuard(canvas);
    keepTaps(canvas, this.closing.signal);
    // The browser's own menu would come over tools that take the other button, and take a resting finger away.
    canvas.addEventListener('contextmenu', (event) => event.preventDefault(), { signal: this.closing.signal });
    this.closing.signal.addEventListener('abort', () => {
      painter.pause(true);
      guard.stop();
    });
    this.opened();
  }

  protected opened(): void {}

  /** Whether a click follows another one so closely that both are a double click. To be asked once for each. */
  protected isSecond({ nativeEvent }: FederatedPointerEvent): boolean {
    const now = (nativeEvent as PointerEvent).timeStamp; // a busy page gets to it later
    const since = now - this.lastClick;
    this.lastClick = now;
    return since < DOUBLE;
  }

  /** Nothing is painted while something else covers the whole canvas. */
  cover(covered: boolean): void {
    this.painter?.pause(covered);
  }

  /** Pixels of the canvas in one of the page. */
  getResolution(): number {
    return getResolution();
  }

  /** Takes everything off the canvas. */
  destroy(): void {
    this.closing.abort();
    this.app.destroy(false, { children: true });
  }
}

/** The renderer knows clicks of mice and taps of fingers only. */
function clickWithPens(boundary: EventBoundary): void {
  const { mapEvent } = boundary;
  boundary.mapEvent = (event) => {
    if ((event as FederatedPointerEvent).pointerType === 'pen') (event as FederatedPointerEvent).pointerType = 'mouse';
    mapEvent.call(boundary, event);
  };
}
