import type { AreaStickFanData } from '@edit/document/graph/AreaStickFanData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartFillData } from '@edit/document/parts/PartFillData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';

/** What lies on one side of a mullion inside a sash. */
export class StickFanSideData {
  area: AreaStickFanData | null = null;
  /** The mullion's own edge on this side. */
  edge: EdgeData | null = null;
  fill: PartFillData | null = null;
  /** Accessory bars made for this side. */
  secStiFanAccs: PartPositionData[] = [];
}
