import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { FillChoices } from '../fills/FillChoices';
import { MetalChoices, placedMetalsOf } from '../hardware/MetalChoices';
import { LeafOpeningUtil } from './LeafOpeningUtil';

/** Takes a leaf out of its opening, with all that is there because of it. */
export class LeafDelCommand extends DWCommand {
  /** What was chosen for its glass, screens and meshes, for the leaf that follows it. */
  fills: readonly FillChoices[] = [];
  /** What was chosen for the hardware on its bars. */
  metals: readonly MetalChoices[] = [];

  /** @param update false when the caller has the design drawn anew */
  constructor(
    readonly leaf: PartLeafData,
    readonly update = true,
  ) {
    super();
  }

  override get available(): boolean {
    return this.leaf.area !== null;
  }

  override processExecute(): void {
    const { leaf, logics } = this;
    const { area, frame } = leaf;
    const fans = childrenOf(leaf, PartCode.FAN);
    this.fills = fans
      .flatMap((fan) => PartUtil.retrieveFillInFan(fan) ?? [])
      .map((fill) => new FillChoices(fill, false));
    this.metals = placedMetalsOf(fans).map((metal) => new MetalChoices(metal, false));
    this.removeTexts(fans);
    for (const fan of fans) LeafOpeningUtil.removeStickFanArea(fan);
    PartUtil.removeData(leaf);
    LeafOpeningUtil.join(area!);
    frame?.rulerLeafH.delete(leaf.id);
    frame?.rulerLeafV.delete(leaf.id);

    logics.select.disselect();
    if (this.update) logics.project.updateDesign();
  }

  private removeTexts(fans: readonly PartFanData[]): void {
    const fills = fans.flatMap((fan) => childrenOf(fan, PartUtil.FILLS));
    PartTextUtil.remove(
      PartTextUtil.getLeaf(this.leaf),
      ...fills.map((fill) => PartTextUtil.getGlasses(fill)),
      ...PartTextUtil.getFillRails(fans.flatMap((fan) => fan.fillRails ?? [])),
    );
  }
}
