/*
 * Swaps the designs of a frame, its sticks and its leaves for their counterparts in another
 * product. Each part's present scheme is the key by which ProductUtil looks up the replacement,
 * and a nested command then applies it: frame first, then sticks, then leaves. Undo and redo also
 * switch the product chosen in modeling, which the first execution leaves alone.
 */
import type { ProductData } from '@edit/catalog/products/ProductData';
import { ProductUtil } from '@edit/catalog/products/ProductUtil';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { LeafApplySchemeCommand } from '../leaves/LeafApplySchemeCommand';
import { LeafDelCommand } from '../leaves/LeafDelCommand';
import { StickApplySchemeCommand } from '../mullions/StickApplySchemeCommand';
import { FrameApplySchemeCommand } from './FrameApplySchemeCommand';

/** Builds a frame with all that is in it of another product. Leaves that it has no design for go. */
export class FrameSwitchProductCommand extends DWCommand {
  /**
   * Read in the constructor, before execution gives the frame another design, so that undo can
   * choose this product again. With null, undo leaves the choice as it is.
   */
  readonly productOld: ProductData | null;

  constructor(
    readonly frame: PartFrameData,
    readonly productNew: ProductData,
  ) {
    super();
    this.productOld = frame.product;
  }

  override get available(): boolean {
    return FrameUtil.canSwitchProduct(this.frame, this.productNew);
  }

  override processExecute(): void {
    const { frame, logics, productNew } = this;
    const sticks = childrenOf(frame, PartCode.STICK);
    const leaves = childrenOf(frame, PartCode.LEAF);
    logics.select.disselect();
    // The frame and every stick need a counterpart in the new product, as their results are used
    // without a check; only leaves have a fallback.
    const scheme = ProductUtil.findReplacableFrame(productNew, frame.scheme as SchemeFrameData);
    new FrameApplySchemeCommand(frame, scheme!).execute();
    for (const stick of sticks) {
      const design = ProductUtil.findReplacableStick(productNew, stick.scheme as SchemeStickData);
      new StickApplySchemeCommand(stick, design!).execute();
    }
    for (const leaf of leaves) {
      const design = ProductUtil.findReplacableLeaf(productNew, leaf.scheme as SchemeLeafData | null);
      if (design) new LeafApplySchemeCommand(leaf, design).execute();
      else new LeafDelCommand(leaf, false).execute();
    }
    // Comes last, when each leaf has either its new design or been deleted.
    logics.project.updateDesign();
  }

  /** The user goes on with the product that the frame has now. */
  override processRedo(): void {
    super.processRedo();
    this.logics.modeling.chooseProduct(this.productNew);
  }

  override processUndo(): void {
    super.processUndo();
    if (this.productOld) this.logics.modeling.chooseProduct(this.productOld);
  }
}
