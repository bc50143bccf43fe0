import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { asPart, childrenOf, isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { StickUtil } from '@edit/document/mullions/StickUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';
import { SchemeSwapUtil } from '../parts/SchemeSwapUtil';
import { MullionCutUtil } from './MullionCutUtil';
import { StickBuildUtil } from './StickBuildUtil';

const BARS = [PartCode.SECTION_STICK, PartCode.SECTION_STICK_ACCESS] as const;

/**
 * Builds a mullion of another design, or of its own after the catalog has changed it. Its ends are joined as the design
 * wants it. Part of a larger change, which has the design drawn anew.
 */
export class StickApplySchemeCommand extends DWCommand {
  constructor(
    readonly part: PartStickData,
    readonly schemeNew: SchemeStickData,
  ) {
    super();
  }

  override get available(): boolean {
    return this.schemeNew.part !== null && this.part.edge !== null;
  }

  override processExecute(): void {
    const { part: stick, schemeNew } = this;
    const edge = stick.edge!;
    const own = stick.scheme === schemeNew;
    const cutAgain = MullionCutUtil.close([stick], own ? 'all' : 'bent');
    const old = childrenOf(stick, ...BARS);
    const segments = StickBuildUtil.segmentsOf(edge);
    const sameSite = stick.scheme?.bom?.baseSite === schemeNew.bom?.baseSite;

    const fresh = asPart(PartUtil.createData(schemeNew.part!, true, segments.length), PartCode.STICK);
    const bars = childrenOf(fresh, ...BARS);
    SchemeSwapUtil.redesign(stick, fresh);
    for (const bar of bars) bar.edge = segments[bar.index] ?? null;
    for (const bar of bars) {
      if (!isPart(bar, PartCode.SECTION_STICK)) continue;
      const former = old.find((each) => isPart(each, PartCode.SECTION_STICK) && each.index === bar.index);
      if (sameSite && isPart(former, PartCode.SECTION_STICK)) {
        const { baselabel, baseline, manualModified } = former;
        assign(bar, { baselabel, baseline, manualModified });
      } else this.placeBar(bar);
    }
    SchemeSwapUtil.replaceBars(stick, old, bars);
    StickBuildUtil.joinBars(stick, { segments }, edge.p1?.lapEdge ?? null, edge.p2?.lapEdge ?? null);
    cutAgain();
  }

  /** Across its edge, as the new series wants it beside sashes that open. */
  private placeBar(bar: PartSectionStickData): void {
    const edge = bar.edge?.superEdge;
    const [first, second]: [AreaData[], AreaData[]] = [[], []];
    if (edge) AreaUtil.getEdgeSideArea(edge, first, second, edge);
    const opens = first.some(hasActiveLeaf);
    if (opens || second.some(hasActiveLeaf))
      StickUtil.optimizeBaseLine(bar, Number(this.schemeNew.bom?.baseSite), opens);
    else assign(bar, { baseline: 0.5, baselabel: BaseLabel.XZJ });
  }
}

const hasActiveLeaf = (area: AreaData): boolean => PartUtil.retrieveLeafByArea(area)?.type === LeafType.ACTIVE;
