import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import { childrenOf, isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { AreaData } from '@edit/document/graph/AreaData';
import { LeafBuildUtil } from '@edit/document/leaves/LeafBuildUtil';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import { StickUtil } from '@edit/document/mullions/StickUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { placedMetalsOf } from '../hardware/MetalChoices';
import { LeafDelCommand } from './LeafDelCommand';
import { LeafOpeningUtil } from './LeafOpeningUtil';
import { LightChoices } from './LightChoices';

/** Puts the edge on the middle of a mullion's profile. */
const CENTRE = 2;

/**
 * Fills an opening with a fixed light or with sashes; a leaf that is there makes room, and the glass chosen for a fixed
 * light stays. The caller makes sure that the design fits the opening: sashes that open need a rectangle.
 */
export class LeafAddCommand extends DWCommand {
  /** The new leaf, once the command has run. */
  leaf: PartLeafData | null = null;

  /**
   * @param updateView false when the caller has the design drawn anew
   * @param removal has emptied the opening: what was chosen for its glass, screens and handles stays
   */
  constructor(
    readonly scheme: SchemeLeafData,
    readonly area: AreaData,
    readonly updateView = true,
    private readonly removal: LeafDelCommand | null = null,
  ) {
    super();
  }

  override get available(): boolean {
    return this.scheme.part !== null && this.area.home !== undefined && this.area.frame !== null;
  }

  override processExecute(): void {
    const { area, config, logics, scheme } = this;
    const old = PartUtil.retrieveLeafByArea(area);
    const choices = old?.type === LeafType.BRIGHT ? new LightChoices(old) : null;
    if (old) new LeafDelCommand(old, false).execute();
    const template = scheme.part as TemplateLeafData;
    const leaf = (this.leaf = LeafBuildUtil.create(template, area, LeafOpeningUtil.divide(area, template)));
    PartUtil.createView(leaf);
    PartUtil.registData(leaf);
    for (const fan of childrenOf(leaf, PartCode.FAN)) LeafOpeningUtil.registStickFanArea(fan);
    choices?.giveTo(leaf);
    if (!old) this.keepFills(leaf);
    // A handle on the other side is the same piece.
    for (const [i, metal] of placedMetalsOf(childrenOf(leaf, PartCode.FAN)).entries())
      this.removal?.metals[i]?.giveTo(metal);
    this.addTexts(leaf);
    if (leaf.type === LeafType.ACTIVE) this.optimizeBaseLine();
    StaticsUtil.restoreNumber(config.project.data!);
    if (!this.updateView) return;
    logics.select.disselect(); // a selected frame would stand there with a leaf that isn't marked
    logics.project.updateDesign();
  }

  /** The first glass has what was chosen for the first one before, and so on. Holes went with it, and so did "玻璃取消". */
  private keepFills(leaf: PartLeafData): void {
    const fills = childrenOf(leaf, PartCode.FAN).flatMap((fan) => PartUtil.retrieveFillInFan(fan) ?? []);
    for (const fill of fills) {
      const place = fills.filter(({ code }) => code === fill.code).indexOf(fill);
      const former = this.removal?.fills.filter(({ code }) => code === fill.code) ?? [];
      const choices = former[place] ?? former[0];
      if (!choices) continue;
      choices.giveTo(fill);
      fill.cancle = false;
      if (isPart(fill, PartCode.GLASS)) fill.holeInfo = [];
    }
  }

  private addTexts(leaf: PartLeafData): void {
    const named = PartTextUtil.getFanGlasses(leaf).filter((glass) => GlassUtil.isNamedBySeries(glass));
    PartTextUtil.add(PartTextUtil.createLeaf(leaf), ...named.map((glass) => PartTextUtil.createGlass(glass)));
  }

  /** Moves the mullions around the leaf across their edges, to where the series wants them beside one that opens. */
  private optimizeBaseLine(): void {
    const { bom } = this.config;
    // Of a rectangle: left, top, right and bottom.
    for (const [side, edge] of this.area.edges.slice(0, 4).entries()) {
      if (!isPart(edge.superPart, PartCode.SECTION_STICK)) continue;
      const bar = edge.superPart;
      if (bar.manualModified) return;
      const site = bom.data && !StickUtil.isSameSideType(bar) ? Number(bom.data.baseSite) : CENTRE;
      for (const each of [bar, ...this.findInLine(bar)]) StickUtil.optimizeBaseLine(each, site, side < 2);
    }
  }

  /** The other mullions of the plan that run on the same line and have the like on both sides. */
  private findInLine(bar: PartSectionStickData): PartSectionStickData[] {
    const { direction, p1 } = bar.edge!;
    const axis = direction === 'horizontal' ? 'y' : 'x';
    return this.plan!.partsOf(PartCode.SECTION_STICK).filter(
      (other) =>
        other !== bar &&
        other.edge?.direction === direction &&
        other.edge.p1?.[axis] === p1?.[axis] &&
        StickUtil.isSameSideType(other),
    );
  }
}
