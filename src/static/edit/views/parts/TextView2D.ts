/*
 * Keeps texts in separate layers and passes presses on them to the text logic. The order in which
 * the layers are added is their stacking order: `cornerTexts` lies lowest, `angulerText` on top.
 */
import type { CanvasInput } from '../base/CanvasInput';
import { DWSprite } from '../base/DWSprite';
import { H5Sprite } from '../base/H5Sprite';

/** Texts beside the parts, by what they belong to. */
export class TextView2D extends DWSprite {
  readonly cornerTexts = new H5Sprite();
  readonly glassText = new H5Sprite();
  readonly glassCancleText = new H5Sprite();
  readonly leafText = new H5Sprite();
  readonly text = new H5Sprite();
  readonly arcText = new H5Sprite();
  readonly fillRaillText = new H5Sprite();
  readonly stickText = new H5Sprite();
  readonly angulerText = new H5Sprite();

  constructor() {
    super();
    this.mouseEnabled = true;
    this.addChild(
      this.cornerTexts,
      this.glassText,
      this.glassCancleText,
      this.leafText,
      this.text,
      this.arcText,
      this.fillRaillText,
      this.stickText,
      this.angulerText,
    );
    // The handler is looked up at each press, so one that is set later still counts.
    this.on('pointerdown', (event) => (this.logics as CanvasInput).text.mouseDown?.(event));
  }

  /** Texts have a size in the design, whatever the zoom. */
  get inverseScale(): number {
    return 1;
  }

  /**
   * Does nothing, but has to exist: assigning to a property with only a getter throws in a module.
   */
  set inverseScale(_value: number) {}
}
