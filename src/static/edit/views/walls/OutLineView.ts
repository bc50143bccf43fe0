import type { OutLineData } from '@edit/document/walls/OutLineData';
import { DWSprite } from '../canvas/DWSprite';

/** The floor plan of a measured wall opening. */
export class OutLineView extends DWSprite {
  data: OutLineData | null = null;

  draw(): void {
    this.clear();
    const { index, shapePoints } = this.data ?? {};
    if (!shapePoints) return;
    // The main opening stands out.
    this.poly(shapePoints).fill({ color: 0xcccccc, alpha: index === 0 ? 1 : 0.7 });
    this.poly(shapePoints).hairline();
  }
}
