import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';

/** What lies where a mullion inside a sash ends. */
export interface StickFanLapSplitData {
  /** "A" for the start of the mullion, "B" for its end. */
  readonly lap: 'A' | 'B';
  readonly center: VertexData;
  /** The side of the sash, or of another mullion in it, that the end lies on. */
  readonly superEdge: EdgeData;
  /** The sash's or the other mullion's own bar there; none in a fixed light. */
  readonly secMain: PartPositionData | null;
  /** The bar that the mullion's own ends on. */
  readonly secSuper: PartSectionData | null;
  /** Beads and accessories, which the mullion cuts. */
  readonly secAccs: readonly PartPositionData[];
  /** Whether it cuts the sash's own bar, too. */
  readonly splitMain: boolean;
}
