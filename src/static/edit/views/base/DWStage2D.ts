import { Application, type FederatedPointerEvent } from 'pixi.js';
import { EventBus } from '@edit/framework/messages/EventBus';
import { EventHub } from '@edit/framework/messages/EventHub';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferRegistry } from '@edit/framework/registries/ReferRegistry';
import { ReferViewUtil } from '@edit/framework/registries/ReferViewUtil';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { CanvasInput } from './CanvasInput';
import { H5Sprite } from './H5Sprite';
import { PressGuard } from './PressGuard';
import { Repainter } from './Repainter';
import { Scaler } from './Scaler';
import { SketchView2D } from './SketchView2D';
import { snapHairlines } from './snapHairlines';

const GROUND = 0xf5f5f5;
/** Within which a second click makes a double click, in ms. */
const DOUBLE = 300;
const SHARPEST = 2;

/** Puts the sketch on a canvas as large as the window, and tells the controllers what is clicked. */
export class DWStage2D {
  /** Pixels of the stage in one of the page. */
  static dpr = globalThis.devicePixelRatio ?? 1;

  readonly app = new Application();
  readonly container = new H5Sprite();
  readonly scaler: Scaler;
  readonly sketch = new SketchView2D();
  /** Settles once the canvas can be drawn on. */
  readonly ready: Promise<void>;
  width = 0;
  height = 0;
  private lastClick = 0;
  private clicking: ReturnType<typeof setTimeout> | undefined;
  private readonly closing = new AbortController();

  constructor(readonly canvas: HTMLCanvasElement) {
    DWStage2D.dpr = 1;
    DWConfig.instance.stage = this.container;
    this.container.mouseEnabled = true;
    this.scaler = new Scaler(canvas);
    this.container.addChild(this.scaler);
    this.app.stage.addChild(this.container);
    H5Sprite.stageView = this.sketch;
    ReferViewUtil.canvas = canvas;
    ReferViewUtil.setView('scaler', this.scaler);
    ReferViewUtil.setView('sketch', this.sketch);
    ReferViewUtil.setView('assist', this.sketch.asist);
    this.scaler.content = this.sketch;
    this.container.on('click', this.decideClick, this);
    this.container.on('tap', this.decideClick, this);
    const fix = EventBus.on('fix', () => this.scaler.fixToCenter(true));
    this.closing.signal.addEventListener('abort', () => fix.destory());
    this.ready = this.open();
  }

  private async open(): Promise<void> {
    const { app, canvas } = this;
    await app.init({
      canvas,
      width: window.innerWidth,
      height: window.innerHeight,
      resolution: this.getResolution(),
      autoDensity: true,
      antialias: true,
      backgroundColor: GROUND,
      preference: 'webgl',
      autoStart: false,
    });
    snapHairlines(app.renderer);
    const painter = new Repainter(app);
    const guard = new PressGuard(canvas);
    const { signal } = this.closing;
    signal.addEventListener('abort', () => {
      painter.stop();
      guard.stop();
    });
    this.resize();
    window.addEventListener('resize', () => this.resize(), { signal });
  }

  /** Takes everything off the canvas. */
  destroy(): void {
    this.closing.abort();
    clearTimeout(this.clicking);
    this.app.destroy(false, { children: true });
  }

  /** Canvas pixels in one of the page. */
  getResolution(): number {
    return Math.min(window.devicePixelRatio, SHARPEST);
  }

  /** Follows the window. The sketch is fitted anew. */
  resize(): void {
    this.width = window.innerWidth * DWStage2D.dpr;
    this.height = window.innerHeight * DWStage2D.dpr;
    this.app.renderer.resize(this.width, this.height, this.getResolution());
    this.scaler.width = this.width;
    this.scaler.height = this.height;
  }

  // --- clicks ---

  get select(): CanvasInput['select'] {
    return (ReferLogics.instance as CanvasInput).select;
  }

  /** A click counts once it is certain that no second one follows. */
  private decideClick(event: FederatedPointerEvent): void {
    const { target, global } = event;
    const place = { x: global.x, y: global.y }; // the event itself is used again
    clearTimeout(this.clicking);
    const now = performance.now();
    if (now - this.lastClick < DOUBLE) this.part_doubleClickHandler(event, target);
    else this.clicking = setTimeout(() => this.part_clickHandler({ global: place }, target), DOUBLE);
    this.lastClick = now;
  }

  part_clickHandler({ global }: { readonly global: { x: number; y: number } }, target: object): void {
    ReferRegistry.stagePoisiton = { x: global.x, y: global.y };
    this.select.click?.(target);
    EventHub.emit('hideSub');
  }

  part_doubleClickHandler(_event: object, target: object): void {
    this.select.doubleClick?.(target);
  }
}
