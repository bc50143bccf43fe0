import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import type { RulerData } from '@edit/document/rulers/RulerData';
import type { Ruler } from './Ruler';

export type Side = 'left' | 'top' | 'right' | 'bottom';
export type RulerGroup = 'entire' | 'frame' | 'stick' | 'leaf';

/** In the order in which sizes are typed one after the other. */
const SIDES: readonly Side[] = ['top', 'left', 'bottom', 'right'];
const GROUPS: readonly RulerGroup[] = ['entire', 'frame', 'stick', 'leaf'];

/** The rulers of a frame that take a typed size. */
export class HostRulers implements Record<RulerGroup, Partial<Record<Side, readonly Ruler[]>>> {
  readonly entire: Partial<Record<Side, readonly Ruler[]>> = {};
  readonly frame: Partial<Record<Side, readonly Ruler[]>> = {};
  readonly stick: Partial<Record<Side, readonly Ruler[]>> = {};
  readonly leaf: Partial<Record<Side, readonly Ruler[]>> = {};

  /** Sides of the frame at which others stand, as `RulerNeighbours` finds them. */
  taken = '';

  /** Hardware whose heights are shown. */
  metals: readonly PartMetalFrameData[] = [];

  /** All that are drawn for the frame. */
  readonly records = new Set<RulerData>();
  /** How many levels stand above the frame, and left of it. */
  levels = { levelH: 1, levelV: 1 };

  get rulers(): readonly Ruler[] {
    return SIDES.flatMap((side) => GROUPS.flatMap((group) => this[group][side] ?? []));
  }
}
