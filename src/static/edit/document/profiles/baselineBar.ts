import type { PartData } from '../parts/PartData';
import type { PartSectionData } from '../parts/PartSectionData';

/** A bar that can carry the design line of its edge: those of frames, mullions and corner posts. */
export type BaselineBar = PartSectionData & {
  /** Where the design line lies across the profile: 0 at its start line, 1 at its end line. */
  baseline: number;
  /** The same across the drawn bar: 0, 0.5 or 1. */
  readonly baselineView: number;
};

export function isBaselineBar(part: PartData | null): part is BaselineBar {
  return part?.discriminator.includes('IBaseline') ?? false;
}
