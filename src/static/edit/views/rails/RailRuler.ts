/*
 * Shows a height as an upright ruler and passes presses on to the ruler logic, which drags it. The
 * record lists this view from its construction until destroy.
 */
import type { DestroyOptions, FederatedPointerEvent } from 'pixi.js';
import type { RailRulerData } from '@edit/document/rulers/RailRulerData';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { PALE } from '../canvas/PALE';
import { sizeText } from '../rulers/EdgeSpan';
import { RulerRail } from '../rulers/RulerRail';

/** The height of a pane or of a whole sash, on its left. It can be dragged sideways. */
export class RailRuler extends RulerRail {
  constructor(private readonly record: RailRulerData) {
    super();
    this.data = record;
    record.views.push(this);
    this.on('pointerdown', (event: FederatedPointerEvent) => {
      ReferLogics.instance.ruler.startDragRail(record, event);
    });
  }

  draw({ left, top, bottom }: Pick<Rectangle, 'left' | 'top' | 'bottom'>, shift: number): void {
    const x = left + this.record.offset + shift;
    // A hidden ruler is only paled here.
    this.alpha = this.record.visible ? 1 : PALE;
    // Runs upwards: with bottom 1500 and top 300 it reads 1200.
    this.update(new Vector2D(x, bottom, x, top), sizeText(bottom - top));
  }

  override destroy(options?: DestroyOptions): void {
    // Makes a new list, so a loop over the old one isn't disturbed.
    this.record.views = this.record.views.filter((view) => view !== this);
    super.destroy(options);
  }
}
