import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import { GlassHoleChangeCommand } from '@edit/edits/fills/GlassHoleChangeCommand';
import { Journal } from '@edit/framework/records/Journal';

/** Moves a hole that is measured from the upper left, in mm. */
export class GlassHoleMoveCommand extends GlassHoleChangeCommand {
  /** The old place counts, also when a drag has already moved the hole to the new one. */
  constructor(
    private readonly moved: PartGlassHoleData,
    private readonly oldLeft: number,
    private readonly oldTop: number,
    newLeft: number,
    newTop: number,
  ) {
    super(moved, { left: newLeft, top: newTop });
  }

  override processExecute(): void {
    const { moved, oldLeft, oldTop } = this;
    Journal.aside(() => {
      moved.left = oldLeft;
      moved.top = oldTop;
    });
    super.processExecute();
  }
}
