/*
 * Shows one leaf in a pan-and-zoom container: the drawing takes the leaf first, then the zoom is
 * limited to 0.2 to 2 and the view centered. Size and touch mode are passed straight to the
 * scaler.
 */
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { DWUIComponent } from '../canvas/DWUIComponent';
import { Scaler } from '../pointer/Scaler';
import { StickFanLeafContent } from './StickFanLeafContent';

/** A leaf whose sashes are shown apart, with pan and zoom. */
export class StickFanLeafView extends DWUIComponent {
  readonly scaler = new Scaler();
  readonly sketch = new StickFanLeafContent();

  createChildren(): void {
    this.scaler.content = this.sketch;
    this.addChild(this.scaler);
  }

  play(leaf: PartLeafData): void {
    this.sketch.play(leaf);
    this.scaler.update();
    this.scaler.maxScale = 2;
    this.scaler.minScale = 0.2;
    // Read after the sketch has taken the leaf; a reach of 1000 by 600 centers on (500, 300).
    const { width, height } = this.sketch.reached;
    this.scaler.centerTo(width / 2, height / 2);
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
