import type { FederatedPointerEvent } from 'pixi.js';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { ReferViewUtil } from '@edit/framework/registries/ReferViewUtil';
import type { Point } from '@edit/geometry/plane/Point';
import { Drag, type Press } from './Drag';
import { H5MouseEvent } from './H5MouseEvent';
import { type Hit, hitOf } from './hitOf';

/** What a tool does while it waits on the canvas. Places are in mm on the sketch. */
export interface ModeSteps {
  /** Shows what a press or click here would do. While something is dragged, that shows itself. */
  hover?(hit: Hit, at: Point): void;
  /** @returns false for a click beside everything that the tool is for: it ends the tool, and means what it always does */
  click?(hit: Hit, at: Point): boolean | void;
  /** Takes presses; usually it starts a `Drag`. */
  press?(press: Press, hit: Hit, at: Point): void;
  /** A click with the other button of the mouse. */
  rightClick?(): void;
  /** A press on a panel ends it: it has none of its own. */
  readonly brief?: boolean;
  /** Called once, however the mode ends. */
  end?(): void;
}

/** The view of the sketch, as far as a mode listens to it. */
interface Stage {
  on(type: string, handler: (event: FederatedPointerEvent) => void): unknown;
  off(type: string, handler: (event: FederatedPointerEvent) => void): unknown;
}

/**
 * A tool that stays active on the canvas until it is ended: by itself, by Escape, or by the next one. The presses and
 * clicks that it takes reach nothing else, so that clicks neither select nor open menus.
 */
export class CanvasMode {
  private static running: CanvasMode | null = null;

  private readonly listening = new AbortController();
  private readonly handlers: Readonly<Record<string, (event: FederatedPointerEvent) => void>>;
  private readonly stage = ReferViews.instance.scaler as unknown as Stage | undefined;

  static start(steps: ModeSteps): CanvasMode {
    CanvasMode.running?.end();
    ReferViews.instance.shortcut?.setVisible(false);
    return (CanvasMode.running = new CanvasMode(steps));
  }

  /** Ends whatever tool is waiting. */
  static stop(): void {
    CanvasMode.running?.end();
  }

  static get isRunning(): boolean {
    return CanvasMode.running !== null;
  }

  private constructor(private readonly steps: ModeSteps) {
    const { click, hover, press, rightClick } = steps;
    const take = (event: FederatedPointerEvent): void => {
      if (event.propagationStopped) return; // the view has moved under the pointer: that was no click
      // So a double click on a size opens it, whatever tool was still waiting.
      if (click?.(hitOf(event), H5MouseEvent.getLocalPoint(event)) === false) return this.end();
      event.stopPropagation();
    };
    this.handlers = {
      clickcapture: take,
      tapcapture: take,
      ...(hover && {
        pointermove: (event) => {
          // Nor while fingers move the view.
          if (!Drag.isRunning && !ReferViews.instance.scaler?.pointerCount)
            hover(hitOf(event), H5MouseEvent.getLocalPoint(event));
        },
      }),
      ...(press && {
        pointerdowncapture: (event) => press(event, hitOf(event), H5MouseEvent.getLocalPoint(event)),
      }),
      ...(rightClick && { rightclickcapture: () => rightClick() }),
    };
    for (const [type, handler] of Object.entries(this.handlers)) this.stage?.on(type, handler);
    CanvasMode.letLabelsTake(false);
    ReferViewUtil.canvas?.classList.add('drawing');
    if (typeof window === 'undefined') return;
    const { signal } = this.listening;
    window.addEventListener('keydown', ({ key }) => key === 'Escape' && this.end(), { signal });
    const leave = ({ target }: Event): void => void (target === ReferViewUtil.canvas || this.end());
    if (steps.brief) window.addEventListener('pointerdown', leave, { signal, capture: true });
  }

  /** Sizes and numbers lie over the openings that tools point at. */
  private static letLabelsTake(presses: boolean): void {
    const { sketch } = ReferViews.instance;
    if (sketch) sketch.asist.mouseChildren = sketch.bale.mouseChildren = presses;
  }

  get active(): boolean {
    return CanvasMode.running === this;
  }

  end(): void {
    if (!this.active) return;
    CanvasMode.running = null;
    this.listening.abort();
    for (const [type, handler] of Object.entries(this.handlers)) this.stage?.off(type, handler);
    CanvasMode.letLabelsTake(true);
    ReferViewUtil.canvas?.classList.remove('drawing');
    this.steps.end?.();
  }
}
