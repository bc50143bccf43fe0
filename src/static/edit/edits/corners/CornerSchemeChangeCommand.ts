import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { asPart, childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';
import { SchemeSwapUtil } from '../parts/SchemeSwapUtil';
import { CornerPlacement } from './CornerPlacement';

/** Makes another kind of post of a corner post, at its place between its neighbours. */
export class CornerSchemeChangeCommand extends DWCommand {
  constructor(
    readonly corner: PartCornerData,
    readonly schemeNew: SchemeBomCornerData,
  ) {
    super();
  }

  override get available(): boolean {
    return this.schemeNew.part !== null && this.corner.edge !== null;
  }

  override processExecute(): void {
    const { corner, logics, schemeNew } = this;
    const { edge, section } = corner;
    const fresh = asPart(PartUtil.createData(schemeNew.part!), PartCode.CORNER);
    const bars = childrenOf(fresh, PartUtil.SECTIONS);
    for (const old of childrenOf(corner)) PartUtil.removeData(old);
    SchemeSwapUtil.redesign(corner, fresh);
    const { angle, length, lock, multiColor, width } = fresh;
    assign(corner, { angle, length, lock, multiColor, width });
    this.askAnew();
    for (const bar of bars) {
      assign(bar, { parent: corner, edge, colorHost: corner, bale: section?.bale ?? corner.bale });
      PartUtil.createView(bar);
      PartUtil.registData(bar);
    }
    CornerPlacement.fit(corner);
    logics.select.select(false, corner);
    logics.project.updateDesign({ placeTexts: true });
  }

  /** Another kind of post comes with questions of its own. An answer that it offers, too, stays. */
  private askAnew(): void {
    const { corner, schemeNew } = this;
    const answers = new Map(corner.orderOptions?.map(({ value, variable }) => [variable, value]));
    OrderOptionUtil.createOptions(schemeNew, corner);
    for (const option of corner.orderOptions ?? []) {
      const answer = answers.get(option.variable);
      if (answer !== undefined && (option.options?.includes(answer) ?? true)) option.value = answer;
    }
  }
}
