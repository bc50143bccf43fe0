import { BaseLabel } from '@edit/codes/BaseLabel';
import { isPart } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { PartCode } from '@edit/codes/PartCode';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { LapData } from '@edit/document/parts/LapData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { type BarEdge, FrameBarUtil } from './FrameBarUtil';

/**
 * Joins a frame bar again that a mullion's end cuts through, in the form in which earlier editors stored it: the bar
 * stays whole, and its pieces lie on stretches below its edge.
 */
export class OldCutCloseCommand extends DWCommand {
  /** @param update false when the caller has the design drawn anew */
  constructor(
    readonly lap: LapData,
    readonly update = true,
  ) {
    super();
  }

  override get available(): boolean {
    return isPart(this.lap.part, PartCode.SECTION_FRAME) && this.lap.host?.edge != null;
  }

  override processExecute(): void {
    const { lap } = this;
    const met = lap.part;
    const whole = isPart(met, PartCode.SECTION_FRAME) && isPart(met.parent, PartCode.SECTION_FRAME) ? met.parent : met;
    const through = isPart(whole, PartCode.SECTION_FRAME) ? whole.edge : null;
    const joined = through && this.joinStretches(through);
    lap.type = LapTypeStick.DIRECT_T;
    lap.line = BaseLabel.XCR;
    lap.part = joined ? FrameBarUtil.mainOf(joined) : whole;
    if (this.update) this.logics.project.updateDesign();
  }

  /** @returns the stretch that takes the place of the two beside the mullion's end, or the whole edge */
  private joinStretches(through: EdgeData): BarEdge {
    const { host, start } = this.lap;
    const end = start ? host!.edge!.p1 : host!.edge!.p2;
    const stretches = through.splitsSecFra ?? [];
    const left = stretches.find(({ p2 }) => p2 === end);
    const right = stretches.find(({ p1 }) => p1 === end);
    const whole = FrameBarUtil.of(through);
    if (!left || !right) return whole;
    const [before, after] = [FrameBarUtil.of(left), FrameBarUtil.of(right)];
    const joined = stretches.length === 2 ? whole : this.createStretch(whole, before, after);
    for (const { bars, edge } of [before, after]) {
      for (const bar of bars) PartUtil.removeData(bar);
      EdgeUtil.removeData(edge);
    }
    FrameBarUtil.rejoin(this.plan!, [...before.bars, ...after.bars], [joined]);
    return joined;
  }

  private createStretch(whole: BarEdge, before: BarEdge, after: BarEdge): BarEdge {
    const { edge: through } = whole;
    const edge = FrameBarUtil.createStretch(through, before.edge.p1, after.edge.p2, { index: through.index, split: 0 });
    edge.parent = through;
    EdgeUtil.registData(edge);
    const joined = FrameBarUtil.createBars(whole.bars, edge, (bar) => bar);
    joined.bars.forEach((bar, i) => {
      FrameBarUtil.copyLap(before.bars[i]?.lapA, bar.lapA);
      FrameBarUtil.copyLap(after.bars[i]?.lapB, bar.lapB);
      PartUtil.createView(bar);
      PartUtil.registData(bar);
    });
    return joined;
  }
}
