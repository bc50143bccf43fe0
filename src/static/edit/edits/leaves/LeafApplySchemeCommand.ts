import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import { asPart, childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { isSamePlace, LeafBuildUtil } from '@edit/document/leaves/LeafBuildUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { SchemeSwapUtil } from '../parts/SchemeSwapUtil';
import { SashDivision } from '../sashBars/SashDivision';
import { LeafOpeningUtil } from './LeafOpeningUtil';
import { SashChoices } from './SashChoices';

/** The series lets names stand on glass. */
const NAMED: readonly number[] = [2, 3];

/**
 * Builds the sashes of a leaf by another design, or by its own after the catalog has changed it. Each takes over what was
 * chosen for the one that it replaces. Part of a larger change, which has the design drawn anew.
 */
export class LeafApplySchemeCommand extends DWCommand {
  /** @param check for its own design: everything chosen stays, offered or not */
  constructor(
    readonly part: PartLeafData,
    readonly schemeNew: SchemeLeafData,
    readonly check = false,
  ) {
    super();
  }

  override get available(): boolean {
    return this.schemeNew.part !== null && this.part.area !== null;
  }

  override processExecute(): void {
    const { check, part: leaf, schemeNew } = this;
    const area = leaf.area!;
    const template = schemeNew.part as TemplateLeafData;
    const former = childrenOf(leaf, PartCode.TRANSFER, PartCode.FAN);
    const sashes = childrenOf(leaf, PartCode.FAN);
    const choices = sashes.map((fan) => new SashChoices(fan, { all: check }));
    const divisions = sashes.map((fan) => ({ fan, division: new SashDivision(fan, check) }));
    const fresh = asPart(PartUtil.createData(template, true, area.edges.length), PartCode.LEAF);

    for (const fan of sashes) LeafOpeningUtil.removeStickFanArea(fan);
    for (const each of former) PartUtil.removeData(each);
    SchemeSwapUtil.redesign(leaf, fresh);
    const parts = childrenOf(fresh, PartCode.TRANSFER, PartCode.FAN);
    for (const part of parts) part.parent = leaf;
    LeafBuildUtil.furnish(leaf, this.findOpenings(template), former);

    const fans = childrenOf(leaf, PartCode.FAN);
    for (const fan of fans) choices.find((each) => isSamePlace(each.fan, fan))?.giveTo(fan);
    for (const part of parts) {
      PartUtil.createView(part);
      PartUtil.registData(part);
    }
    for (const fan of fans) LeafOpeningUtil.registStickFanArea(fan);
    for (const fan of fans) divisions.find((each) => isSamePlace(each.fan, fan))?.division.giveTo(fan);
    this.moveTexts(sashes, fans);
  }

  /** Those that are there, unless the design now has another number of sashes side by side. */
  private findOpenings(template: TemplateLeafData) {
    const area = this.part.area!;
    const openings = area.children ?? [];
    if (openings.length === (template.numSplits > 1 ? template.numSplits : 0)) return openings;
    LeafOpeningUtil.join(area);
    return LeafOpeningUtil.divide(area, template);
  }

  /** Names stay where the user has put them, as far as the series still shows them. */
  private moveTexts(old: readonly PartFanData[], fans: readonly PartFanData[]): void {
    const heirOf = (fan: PartFanData): PartFanData | undefined => fans.find((each) => isSamePlace(each, fan));
    for (const fan of old) {
      const fill = PartUtil.retrieveFillInFan(fan);
      const name = fill && PartTextUtil.getGlasses(fill);
      if (!name) continue;
      const heir = PartUtil.retrieveFillInFan(heirOf(fan) ?? null);
      if (heir?.code === fill.code && NAMED.includes(heir.bom?.glassNameVisible ?? 0)) name.glass = heir;
      else PartTextUtil.remove(name);
    }
    const unnamed = PartTextUtil.getFanGlasses(this.part).filter(
      (glass) => NAMED.includes(glass.bom?.glassNameVisible ?? 0) && !PartTextUtil.getGlasses(glass),
    );
    PartTextUtil.add(...unnamed.map((glass) => PartTextUtil.createGlass(glass)));
    for (const label of PartTextUtil.getFillRails(old.flatMap(({ fillRails }) => fillRails ?? []))) {
      const heir = label.fan && heirOf(label.fan);
      if (heir?.fillRails?.length) label.fan = heir;
      else PartTextUtil.remove(label);
    }
  }
}
