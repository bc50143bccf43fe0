import type { PartMetalFrameData } from '../hardware/PartMetalFrameData';

/** Levels of an edge's main bars: those of frames, mullions and corner posts, ... */
export const FRAME_BARS = 1;
/** ... and those of sashes. */
export const SASH_BARS = 2;

/** The level of the bar that hardware is fitted on. */
export function levelOfMetal({ discriminator }: PartMetalFrameData): number {
  return discriminator.includes('IFan') ? SASH_BARS : FRAME_BARS;
}
