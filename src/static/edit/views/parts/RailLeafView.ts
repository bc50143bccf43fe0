/*
 * Shows one leaf on a canvas of its own, where it can be zoomed and clicked. The stage holds the
 * scaler, which holds the sketch; clicks and taps anywhere on the stage go to the sketch. `play`
 * gives the sketch a leaf before the scaler is updated, and `stop` ends the showing in the sketch
 * only, so the view can play again.
 */
import type { Container } from 'pixi.js';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import { CanvasHost } from '../base/CanvasHost';
import { Scaler } from '../base/Scaler';
import { RailLeafContent } from './RailLeafContent';

const LEAST_ZOOM = 0.2;
const LARGEST_ZOOM = 2;

/** A leaf on the canvas of the rail dialog. */
export class RailLeafView extends CanvasHost {
  readonly scaler: Scaler;
  readonly sketch = new RailLeafContent();

  constructor(canvas: HTMLCanvasElement) {
    super(canvas, { backgroundAlpha: 0 });
    this.scaler = new Scaler(canvas);
    this.scaler.content = this.sketch;
    this.stage.addChild(this.scaler);
    // Listeners on the stage itself are not called in Pixi's default passive mode.
    this.stage.eventMode = 'static';
    this.stage.on('click', this.sketch.part_clickHandler, this.sketch);
    this.stage.on('tap', this.sketch.part_clickHandler, this.sketch);
    // Gives the scaler a size from the start; later calls replace it.
    this.updateDisplayList(window.innerWidth, window.innerHeight);
  }

  /** Tells of clicks. */
  get stage(): Container {
    return this.app.stage;
  }

  play(leaf: PartLeafData): void {
    this.sketch.play(leaf);
    this.scaler.update();
    this.scaler.maxScale = LARGEST_ZOOM;
    this.scaler.minScale = LEAST_ZOOM;
  }

  stop(): void {
    this.sketch.stop();
  }

  updateDisplayList(width: number, height: number): void {
    this.scaler.width = width;
    this.scaler.height = height;
  }

  get touchMode(): boolean {
    return this.scaler.touchMode;
  }

  set touchMode(value: boolean) {
    this.scaler.touchMode = value;
  }
}
