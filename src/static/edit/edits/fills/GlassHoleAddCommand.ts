import { GlassHoleUtil } from '@edit/calculation/follow/GlassHoleUtil';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import type { JsonMap } from '@edit/framework/records/VO';

/** Drills a hole through a glass: `{ type: 0 }` a round one, `{ type: 1 }` a rectangular one. */
export class GlassHoleAddCommand extends DWCommand {
  readonly hole: PartGlassHoleData;

  constructor(
    private readonly glass: PartGlassData,
    values: JsonMap,
  ) {
    super();
    this.hole = new PartGlassHoleData(glass);
    this.hole.init({ ...GlassHoleUtil.firstPlace(glass), ...values });
  }

  override processExecute(): void {
    const { glass, hole, logics } = this;
    glass.holeInfo = [...glass.holeInfo, hole];
    GlassHoleUtil.keepInside(glass); // the first place may lie beside an arch or a slanting side
    logics.sketch.updateGlassHoles();
    logics.glassHole.updateList();
  }
}
