import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { MetalUtil } from '@edit/document/hardware/MetalUtil';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { checkNumbers } from '../parts/checkNumbers';
import { MetalHeightCommand } from './MetalHeightCommand';

/** Moves a piece of hardware up or down. */
export class MetalOffsetChangeCommand extends MetalHeightCommand {
  /** Those that had the height which the product gives. */
  private defaults: readonly PartMetalFrameData[] = [];

  /**
   * @param newOffset above the bottom of the frame, in mm
   * @param sameHeight takes along what stands as high in the same leaf
   */
  constructor(
    readonly metal: PartMetalFrameData,
    readonly newOffset: number,
    readonly sameHeight = false,
  ) {
    super();
  }

  override processExecute(): void {
    const { metal, newOffset, sameHeight } = this;
    checkNumbers(newOffset);
    const { offset: old } = metal;
    const leaf = sameHeight && isPart(metal, PartCode.METAL_FAN) ? metal.leaf : null;
    const others = leaf
      ? PartUtil.retrieveMetalsByPart(leaf).filter((each) => each !== metal && each.offset === old)
      : [];
    const metals = [metal, ...others];
    this.defaults = metals.filter(({ offsetDefault }) => offsetDefault);
    const height = MetalUtil.calculateLimitedSillOffset(metal, newOffset);
    for (const each of metals) each.offset = height;
    this.show(metals, metal.frame);
  }

  /** Hardware that had no height of its own goes back to the one that the plan was opened with. */
  override processUndo(): void {
    super.processUndo();
    for (const metal of this.defaults) metal.resetProperty('offset');
  }
}
