import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { StickUtil } from '@edit/document/mullions/StickUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import type { Line2D } from '@edit/geometry/plane/Line2D';
import type { PointLike } from '@edit/geometry/plane/Point';
import { StickAddCommand } from './StickAddCommand';

/** Adds a mullion to every opening that a drawn line crosses. */
export class StickAddAllCommand extends DWCommand {
  /** @param drawn the ends of the drawn segment, in rising order */
  constructor(
    private readonly line: Line2D,
    private readonly drawn: readonly [PointLike, PointLike],
    private readonly scheme: SchemeStickData,
  ) {
    super();
  }

  /** Whether it crosses anything that can be divided. */
  override get available(): boolean {
    return !StickUtil.findCrossings(this.line, this.drawn, this.scheme).next().done;
  }

  override processExecute(): void {
    const { drawn, line, scheme } = this;
    for (const { area, ep, sp } of StickUtil.findCrossings(line, drawn, scheme))
      new StickAddCommand(scheme, area, [sp, ep]).execute();
  }
}
