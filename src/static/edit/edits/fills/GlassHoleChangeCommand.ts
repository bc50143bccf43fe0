import { GlassHoleUtil } from '@edit/calculation/follow/GlassHoleUtil';
import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';
import { checkNumbers, checkSizes } from '../parts/checkNumbers';

type HoleValues = Partial<
  Pick<PartGlassHoleData, 'position' | 'left' | 'right' | 'top' | 'bottom' | 'r' | 'width' | 'height'>
>;

/** Moves a hole, or gives it another size. */
export class GlassHoleChangeCommand extends DWCommand {
  constructor(
    private readonly hole: PartGlassHoleData,
    private readonly values: HoleValues,
  ) {
    super();
  }

  override processExecute(): void {
    const { hole, values } = this;
    assign(hole, values);
    checkNumbers(hole.left, hole.right, hole.top, hole.bottom);
    checkSizes(...(hole.type === 0 ? [hole.r] : [hole.width, hole.height]));
    if (hole.part) GlassHoleUtil.keepInside(hole.part);
    this.logics.sketch.updateGlassHoles();
  }
}
