import { WallType } from '@edit/codes/WallType';
import type { WallData } from '@edit/document/walls/WallData';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { H5Shape } from '../canvas/H5Shape';
import { Ruler, RULER_INK } from './Ruler';
import type { RulerShape } from './RulerShape';

/** The width or height of a wall. */
export class RulerWall extends Ruler {
  override color = RULER_INK;
  host: WallData | null = null;

  constructor(readonly direction: 'v' | 'h' = 'v') {
    super();
    this.background = false;
  }

  /** The caption of a sill is long: it is read across the upright line. */
  private get isAcross(): boolean {
    return this.direction === 'v' && this.host?.type === WallType.FRAME;
  }

  /** Without a sill there is no line, only the caption that takes its height. */
  private get isFlat(): boolean {
    return this.isAcross && !this.host?.realHeight;
  }

  protected override get look(): readonly unknown[] {
    return [this.drawColor, this.isFlat];
  }

  protected override drawGraph(shape: RulerShape): void {
    if (!this.isFlat) super.drawGraph(shape);
  }

  protected override drawText(text: string, middle: PointLike): void {
    super.drawText(text, middle);
    if (this.isAcross) this.layerText.angle = 0;
  }

  protected override drawBacking(shape: H5Shape, length: number): void {
    super.drawBacking(shape, this.isAcross ? this.layerText.height : length);
    if (this.isFlat) shape.clear();
  }
}
