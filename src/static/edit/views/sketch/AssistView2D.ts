import { DWSprite } from '../canvas/DWSprite';
import { RulersView } from '../rulers/RulersView';
import { FreeCanvas } from './FreeCanvas';
import { GuideLines } from './GuideLines';

/** What helps with drawing: dimensions, guide lines and the board for free outlines. */
export class AssistView2D extends DWSprite {
  readonly rulers = new RulersView();
  /** What the drawing tools show while they are used. The sketch has it above its labels. */
  readonly lines = new GuideLines();
  readonly canvas = new FreeCanvas();
  private scaled = 1;

  constructor() {
    super();
    this.mouseEnabled = true;
    this.canvas.visible = false;
    this.addChild(this.rulers, this.canvas);
  }

  get inverseScale(): number {
    return this.scaled;
  }

  set inverseScale(value: number) {
    if (value === this.scaled) return;
    this.scaled = value;
    this.lines.inverseScale = value;
    this.rulers.inverseScale = value;
  }
}
