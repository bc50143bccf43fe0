import type { PartGlassHoleData } from '@edit/document/parts/PartGlassHoleData';
import { GlassHoleChangeCommand } from './GlassHoleChangeCommand';

/** Moves a hole that is measured from the upper left, in mm. */
export class GlassHoleMoveCommand extends GlassHoleChangeCommand {
  /** The old place counts, also when whoever has dragged the hole left it at its end. */
  constructor(
    private readonly moved: PartGlassHoleData,
    private readonly oldLeft: number,
    private readonly oldTop: number,
    newLeft: number,
    newTop: number,
  ) {
    super(moved, { left: newLeft, top: newTop });
  }

  override processUndo(): void {
    super.processUndo();
    Object.assign(this.moved, { left: this.oldLeft, top: this.oldTop });
  }
}
