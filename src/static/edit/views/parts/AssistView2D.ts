import { CTTextField } from '../base/CTTextField';
import { DWSprite } from '../base/DWSprite';
import { FreeCanvas } from '../base/FreeCanvas';
import { H5Sprite } from '../base/H5Sprite';
import { RulersView } from '../rulers/RulersView';

/** What helps with drawing: dimensions, guide lines and the board for free outlines. */
export class AssistView2D extends DWSprite {
  readonly rulers = new RulersView();
  /** Lines that the drawing tools snap to. */
  readonly lines = new H5Sprite();
  /** Where the pointer has snapped to. */
  readonly coord = new CTTextField();
  readonly canvas = new FreeCanvas();
  private scaled = 1;

  constructor() {
    super();
    this.mouseEnabled = true;
    this.lines.eventMode = 'none';
    this.lines.addChild(this.coord);
    Object.assign(this.coord, { visible: false, horizontalAlign: 'left', verticalAlign: 'bottom', size: 70 });
    this.canvas.visible = false;
    this.addChild(this.rulers);
    this.addChild(this.lines, this.canvas);
  }

  get inverseScale(): number {
    return this.scaled;
  }

  set inverseScale(value: number) {
    if (value === this.scaled) return;
    this.scaled = value;
    this.canvas.inverseScale = value;
    this.rulers.inverseScale = value;
  }
}
