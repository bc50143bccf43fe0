import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { StickShape } from '@edit/codes/StickShape';
import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { StickAddCommand } from './StickAddCommand';

/** Divides a rectangular opening into equal ones. The calculation then keeps them equal. */
export class StickEquipartitionAddCommand extends DWCommand {
  /** @param num how many mullions */
  constructor(
    readonly scheme: SchemeStickData,
    readonly area: AreaData,
    readonly num = 0,
  ) {
    super();
  }

  override get available(): boolean {
    return this.scheme.part !== null && StickAddCommand.isDivisible(this.area);
  }

  override processExecute(): void {
    const { left, top, right, bottom, width, height } = this.area.bounds;
    const level = this.scheme.part!.shape === StickShape.HORIZONTAL;
    const spacing = (level ? height : width) / (this.num + 1);
    const group = StaticsUtil.retrieveGroupLabel();
    let rest: AreaData | undefined = this.area;
    for (let n = 1; n <= this.num && rest; n++) {
      const [x, y] = [left + spacing * n, top + spacing * n];
      const ends = level
        ? [
            { x: left, y },
            { x: right, y },
          ]
        : [
            { x, y: bottom },
            { x, y: top },
          ];
      const command: StickAddCommand = new StickAddCommand(this.scheme, rest, ends, EdgeCode.LINE, false, 0, group);
      command.execute();
      // The next one divides what is left on the far side.
      rest = AreaUtil.findSideAreasByStickEdge(command.stick!.edge!).find(({ center }) =>
        level ? center.y > y : center.x > x,
      );
    }
    this.logics.project.updateDesign();
  }
}
