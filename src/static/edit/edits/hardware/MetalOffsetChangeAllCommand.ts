import { MetalUtil } from '@edit/document/hardware/MetalUtil';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { checkNumbers } from '../parts/checkNumbers';
import { MetalHeightCommand } from './MetalHeightCommand';

/** In mm. */
const SAME = 0.001;
/** Place of hardware that stands on no bar. */
const UNPLACED = '-1';

/** Brings hardware of the whole plan to one height. */
export class MetalOffsetChangeAllCommand extends MetalHeightCommand {
  /**
   * @param newOffset above the bottom of the frame, in mm; each piece goes as far as its bar reaches
   * @param aimMetal only what stands as high as this one, in sashes that begin as high as its own
   */
  constructor(
    readonly newOffset: number,
    readonly aimMetal: PartMetalFrameData | null = null,
  ) {
    super();
  }

  override processExecute(): void {
    const { aimMetal, newOffset, plan } = this;
    checkNumbers(newOffset);
    const all = plan!.frames.flatMap((frame) => PartUtil.retrieveMetalsByPart(frame));
    const movable = all.filter(
      ({ position, product }) => (product?.metalSillHeightEditable ?? true) && position !== UNPLACED,
    );
    const metals = aimMetal ? levelWith(aimMetal, movable) : movable;
    for (const metal of metals) metal.offset = MetalUtil.calculateLimitedSillOffset(metal, newOffset);
    this.show(metals);
  }
}

function levelWith(aim: PartMetalFrameData, metals: readonly PartMetalFrameData[]): PartMetalFrameData[] {
  const { offset } = aim;
  const foot = footOf(aim);
  return metals.filter((metal) => Math.abs(metal.offset - offset) < SAME && Math.abs(footOf(metal) - foot) <= SAME);
}

/** Where its sash begins; no number for hardware of a frame. */
const footOf = ({ fan }: PartMetalFrameData): number => fan?.area?.bounds.bottom ?? NaN;
