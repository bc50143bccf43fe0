import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { FillProcessData } from '@edit/quotation/budget/FillProcessData';

/** Processing drawings of fills. */
export class FillProcessLogic extends DWLogic {
  /** @param record the drawing of one pane */
  displayView(show: boolean, record: FillProcessData | null = null): void {
    const { fillProcess } = this.views;
    this.logics.design.displayView(fillProcess, show);
    fillProcess?.setImg(show ? (record?.image ?? null) : null);
  }

  /** The drawing of a pane that is no plain rectangle. */
  addProcess({ fan, frame, holeInfo, layout }: PartGlassData): FillProcessData | null {
    if ((layout.edges?.length ?? 0) < 2) return null;
    const record = new FillProcessData({
      edges: layout.edges,
      coords: 'a3d',
      fanBale: fan?.bale ?? '',
      holeInfos: holeInfo.map((hole) => hole.toObject()),
    });
    record.force = Boolean(frame?.arcInfo);
    return record.image ? record : null;
  }
}
