import { DWSprite } from '../canvas/DWSprite';
import { LabelLayer } from '../sketch/LabelLayer';

/** Texts beside the parts, by what they belong to. */
export class TextView2D extends DWSprite {
  readonly cornerTexts = new LabelLayer();
  readonly glassText = new LabelLayer();
  readonly glassCancleText = new LabelLayer();
  readonly leafText = new LabelLayer();
  readonly text = new LabelLayer();
  readonly arcText = new LabelLayer();
  readonly fillRaillText = new LabelLayer();
  readonly stickText = new LabelLayer();
  readonly angulerText = new LabelLayer();

  private readonly layers = [
    this.cornerTexts,
    this.glassText,
    this.glassCancleText,
    this.leafText,
    this.text,
    this.arcText,
    this.fillRaillText,
    this.stickText,
    this.angulerText,
  ];

  constructor() {
    super();
    this.mouseEnabled = true;
    this.addChild(...this.layers);
    this.on('pointerdown', (event) => this.logics.text.mouseDown(event));
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.text.inverseScale;
  }

  set inverseScale(value: number) {
    for (const layer of this.layers) layer.inverseScale = value;
  }
}
