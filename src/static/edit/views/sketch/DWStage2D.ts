import type { Application, FederatedPointerEvent } from 'pixi.js';
import { EventBus } from '@edit/framework/messages/EventBus';
import { EventHub } from '@edit/framework/messages/EventHub';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferRegistry } from '@edit/framework/registries/ReferRegistry';
import { ReferViewUtil } from '@edit/framework/registries/ReferViewUtil';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { CanvasHost, DOUBLE } from '../canvas/CanvasHost';
import { H5Sprite } from '../canvas/H5Sprite';
import { CanvasMode } from '../pointer/CanvasMode';
import { hitOf } from '../pointer/hitOf';
import { designNow, isSameDesign } from './designNow';
import { SketchScaler } from './SketchScaler';
import { SketchView2D } from './SketchView2D';

/** The sketch on its canvas, as large as the window. It tells the controllers what is clicked. */
export class DWStage2D extends CanvasHost {
  /** Pixels of the stage in one of the page. */
  static dpr = globalThis.devicePixelRatio ?? 1;

  readonly container = new H5Sprite();
  readonly scaler: SketchScaler;
  readonly sketch = new SketchView2D();
  width = 0;
  height = 0;
  private clicking: ReturnType<typeof setTimeout> | undefined;

  /** @param app with a renderer on the canvas, if it has one already */
  constructor(canvas: HTMLCanvasElement, app?: Application) {
    super(canvas, {}, app);
    DWStage2D.dpr = 1;
    DWConfig.instance.main = this.app;
    DWConfig.instance.stage = this.container;
    this.container.mouseEnabled = true;
    this.scaler = new SketchScaler(canvas);
    this.container.addChild(this.scaler);
    this.app.stage.addChild(this.container);
    H5Sprite.stageView = this.sketch;
    ReferViewUtil.canvas = canvas;
    const views = { scaler: this.scaler, sketch: this.sketch, assist: this.sketch.asist };
    for (const name of ['scaler', 'sketch', 'assist'] as const) ReferViewUtil.setView(name, views[name]);
    this.scaler.content = this.sketch;
    this.container.on('click', this.decideClick, this);
    this.container.on('tap', this.decideClick, this);
    // A press beside the handles of a picture lets go of it.
    this.container.on('pointerdowncapture', (event: FederatedPointerEvent) => {
      const { imageTrans } = this.sketch;
      if (imageTrans.target && !event.composedPath().includes(imageTrans)) imageTrans.select(null);
    });
    const fix = EventBus.on('fix', () => this.scaler.fixToCenter(true));
    this.closing.signal.addEventListener('abort', () => {
      fix.destory();
      for (const name of ['scaler', 'sketch', 'assist'] as const) ReferViewUtil.removeView(name, views[name]);
      clearTimeout(this.clicking);
      this.scaler.pauseTween();
    });
  }

  protected override opened(): void {
    this.resize();
    const follow = (): void => void (this.isUncovered && this.resize());
    window.addEventListener('resize', follow, { signal: this.closing.signal });
  }

  /** Not while a tablet's keyboard lies over it: what is typed may belong to a place on the sketch. */
  private get isUncovered(): boolean {
    const { innerHeight, innerWidth } = window;
    if (innerWidth * DWStage2D.dpr !== this.width) return true;
    const isLower = innerHeight * DWStage2D.dpr < this.height;
    const isTyping = navigator.maxTouchPoints > 0 && document.activeElement?.matches('input, textarea');
    return isLower ? !isTyping : innerHeight * DWStage2D.dpr > this.height;
  }

  /** Follows the window. The sketch is fitted anew. */
  resize(): void {
    this.width = window.innerWidth * DWStage2D.dpr;
    this.height = window.innerHeight * DWStage2D.dpr;
    this.app.renderer.resize(this.width, this.height, this.getResolution());
    this.scaler.width = this.width;
    this.scaler.height = this.height;
    this.scaler.fixToCenter(false);
  }

  // --- clicks ---

  get select(): ReferLogics['select'] {
    return ReferLogics.instance.select;
  }

  /** A click counts once it is certain that no second one follows. */
  private decideClick(event: FederatedPointerEvent): void {
    const { global } = event;
    const target = hitOf(event);
    const place = { x: global.x, y: global.y }; // the event itself is used again
    ReferLogics.instance.shortcut.hideMenu(event);
    clearTimeout(this.clicking);
    if (this.isSecond(event)) this.part_doubleClickHandler(event, target);
    else {
      const design = designNow();
      this.clicking = setTimeout(() => {
        // The clicked part may be gone by now, and a tool has the canvas to itself.
        if (isSameDesign(design) && !CanvasMode.isRunning) this.part_clickHandler({ global: place }, target);
      }, DOUBLE);
    }
  }

  part_clickHandler({ global }: { readonly global: { x: number; y: number } }, target: object): void {
    ReferRegistry.stagePoisiton = { x: global.x, y: global.y };
    this.select.click(target);
    EventHub.emit('hideSub');
  }

  part_doubleClickHandler(_event: object, target: object): void {
    this.select.doubleClick(target);
  }
}
