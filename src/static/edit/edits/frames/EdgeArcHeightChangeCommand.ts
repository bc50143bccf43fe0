import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc } from '@edit/document/graph/kinds';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { LapSlideUtil } from '../mullions/LapSlideUtil';
import { ModuleMoveUtil } from './ModuleMoveUtil';

/** Raises or flattens an arc. */
export class EdgeArcHeightChangeCommand extends DWCommand {
  /** @param newHeight over the chord, in mm; with the other sign the arc bulges to the other side */
  constructor(
    private readonly arc: EdgeArcData,
    private readonly newHeight: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { arc, logics, newHeight } = this;
    const frame = arc.superPart?.frame;
    const before = frame?.bounds?.clone();
    const clockwise = newHeight * arc.arcHeight < 0 ? !arc.clockwise : arc.clockwise;
    // The pieces of a divided arc find their own heights by its centre, and need to know only which way they run.
    for (const piece of arcsOf(arc)) piece.clockwise = EdgeUtil.samedir(piece, arc) ? clockwise : !clockwise;
    arc.arcHeight = newHeight;
    arc.clockwise = clockwise;
    EdgeUtil.updateArcsCenter(this.plan);
    // Beyond its own chord, or an arch over it, the arc would cross nothing and turn the opening inside out.
    if (frame?.area && !LapSlideUtil.isClosed(frame.area)) throw new RefusedError('弧高超出了可设置范围！');
    if (frame && before) ModuleMoveUtil.followSides(frame, before);
    logics.project.updateDesign();
  }
}

function arcsOf(arc: EdgeArcData): EdgeArcData[] {
  const pieces = (arc.children?.toArray() ?? []).filter(isArc);
  return pieces.flatMap((piece) => [piece, ...arcsOf(piece)]);
}
