import { DWUIComponent } from '@edit/views/canvas/DWUIComponent';
import { Scaler } from '@edit/views/pointer/Scaler';
import { SketchView2D } from '@edit/views/sketch/SketchView2D';

/** A sketch of its own with pan and zoom. */
export class Designer2D extends DWUIComponent {
  readonly scaler = new Scaler();
  readonly sketch = new SketchView2D();

  constructor() {
    super();
    this.scaler.content = this.sketch;
    this.addChild(this.scaler);
    this.sketch.parts.on('click', ({ target }) => this.logics.select.click(target));
  }

  get touchMode(): boolean {
    return this.scaler.touchMode;
  }

  set touchMode(value: boolean) {
    this.scaler.touchMode = value;
  }

  updateDisplayList(width: number, height: number): void {
    this.scaler.width = width;
    this.scaler.height = height;
  }
}
