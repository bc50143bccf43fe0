import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';

/** One side of a mullion inside a sash. */
export interface StickFanSideData {
  /** It runs as the outline of the pane on that side does. */
  readonly edge: EdgeData;
  /** Accessory bars of the mullion that lie there. */
  readonly secStiFanAccs: PartPositionData[];
}
