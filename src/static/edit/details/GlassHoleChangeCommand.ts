import type { PartGlassHoleData } from '@edit/document/parts/PartGlassHoleData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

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
    Object.assign(this.hole, this.values);
    this.logics.sketch.updateGlassHoles();
    this.logics.project.invalidateDesign();
  }
}
