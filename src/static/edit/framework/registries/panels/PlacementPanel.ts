import type { Panel } from './Panel';

/** Asks beside which part, and on which side of it, something new goes. */
export interface PlacementPanel extends Panel {
  /** Left, top, right, bottom; for frames and corner posts also the places that are joined to nothing. */
  setEnables(flags: readonly boolean[]): void;
  /** What the new part can be joined to. */
  setProvinceList(parts: readonly { readonly bale: string }[]): void;
  setSelectedIndex(index: number): void;
}
