import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Moves the label of an arc. */
export class ArcRulerMoveCommand extends DWCommand {
  /**
   * @param newX from the middle of the chord, in mm
   * @param newY as newX
   */
  constructor(
    private readonly arc: EdgeArcData,
    private readonly newX: number,
    private readonly newY: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { arcInfoData } = this.arc;
    if (!arcInfoData) return;
    arcInfoData.x = this.newX;
    arcInfoData.y = this.newY;
    this.logics.ruler.updateRulers();
  }
}
