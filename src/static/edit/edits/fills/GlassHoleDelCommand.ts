import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Takes a hole out of its glass. */
export class GlassHoleDelCommand extends DWCommand {
  /** @param all with all others of the glass */
  constructor(
    private readonly hole: PartGlassHoleData,
    private readonly all = false,
  ) {
    super();
  }

  override get available(): boolean {
    return this.hole.part !== null;
  }

  override processExecute(): void {
    const { all, hole, logics } = this;
    const glass = hole.part!;
    glass.holeInfo = all ? [] : glass.holeInfo.filter((each) => each !== hole);
    logics.sketch.updateGlassHoles();
    logics.glassHole.updateList();
  }
}
