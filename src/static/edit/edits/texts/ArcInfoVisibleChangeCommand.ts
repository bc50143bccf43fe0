import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Hides the label of an arc, or shows it again. A hidden one stays faintly in sight, except in pictures. */
export class ArcInfoVisibleChangeCommand extends DWCommand {
  constructor(
    private readonly edge: EdgeArcData,
    private readonly visibleNew: boolean,
  ) {
    super();
  }

  override processExecute(): void {
    const { arcInfoData } = this.edge;
    if (!arcInfoData) return;
    arcInfoData.visible = this.visibleNew;
    this.logics.ruler.updateRulers();
  }
}
