import type { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import type { TemplateSectionData } from '@edit/catalog/templates/bars/TemplateSectionData';
import type { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import { asPart, childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { AreaData } from '../graph/AreaData';
import { AreaUtil } from '../graph/AreaUtil';
import type { PartData } from '../parts/PartData';
import type { PartPositionData } from '../parts/PartPositionData';
import { PartUtil } from '../parts/PartUtil';
import { StaticsUtil } from '../plan/StaticsUtil';
import type { PartFanData } from './PartFanData';
import type { PartLeafData } from './PartLeafData';
import type { PartTransferData } from './PartTransferData';

/** A sash or a transfer frame: both fill an opening of the leaf with bars of their own. */
type Vessel = PartFanData | PartTransferData;

/** Chosen as a pack, hardware notes the pack's age. */
const PACK = 2;

/** Makes leaves. Nothing is entered in the plan. */
export class LeafBuildUtil extends NoInstance {
  /**
   * A numbered leaf with its sashes in their places, each bar joined to its neighbours.
   * @param openings of a divided leaf, from left to right; none when all sashes share the area
   */
  static create(template: TemplateLeafData, area: AreaData, openings: readonly AreaData[] = []): PartLeafData {
    const leaf = asPart(PartUtil.createData(template, true, area.edges.length), PartCode.LEAF);
    leaf.bale = StaticsUtil.createNumber('L');
    leaf.optimizeEnabled = template.averageOptimize;
    leaf.parent = area.frame;
    leaf.area = area;
    LeafBuildUtil.furnish(leaf, openings);
    return leaf;
  }

  /**
   * Puts the sashes and transfer frames of a leaf into their places and joins their bars.
   * @param former what they replace: at the same place they keep its number
   */
  static furnish(leaf: PartLeafData, openings: readonly AreaData[], former: readonly Vessel[] = []): void {
    const area = leaf.area!;
    const numberOf = (part: Vessel): string => {
      const letter = StaticsUtil.retrieveBaleLabel(part)!;
      const old = former.find((each) => isSamePlace(each, part) && StaticsUtil.retrieveBaleLabel(each) === letter);
      return old?.bale || StaticsUtil.createNumber(letter);
    };
    // Transfer frames first: sashes hang in them.
    const transfers = childrenOf(leaf, PartCode.TRANSFER);
    const fans = childrenOf(leaf, PartCode.FAN);
    for (const transfer of transfers) {
      LeafBuildUtil.place(transfer, area);
      transfer.bale = numberOf(transfer);
      for (const bar of barsOf(transfer)) bar.bale = transfer.bale;
      joinBars(transfer, area);
    }
    for (const fan of fans) {
      const opening = openings[fan.split - 1] ?? area;
      LeafBuildUtil.place(fan, opening);
      fan.bale = numberOf(fan);
      LeafBuildUtil.addStickFanArea(fan);
      const inner = transfers.filter(({ track }) => track === fan.track).flatMap(barsOf);
      joinBars(fan, opening, inner);
      notePackTimes(fan);
    }
  }

  /** Puts a part with all that belongs to it onto an area: bars and hardware onto its edges, fills into it. */
  static place(part: Vessel, area: AreaData): void {
    part.area = area;
    for (const child of childrenOf(part))
      if (isPart(child, PartUtil.AREA_PARTS)) child.area = area;
      else if (isPart(child, PartUtil.PLACED_BARS, PartCode.METAL_FAN) && child.position)
        child.edge = area.edges[child.index] ?? null;
  }

  /** Gives a sash the area that mullions inside it would divide. */
  static addStickFanArea(fan: PartFanData): void {
    const area = AreaUtil.createStickFanArea(fan);
    area.parent = fan.area;
    area.fan = fan;
    fan.areaStickFan = area;
  }
}

/** Whether a part of a leaf stands where another stood. */
export const isSamePlace = (a: Vessel, b: Vessel): boolean =>
  a.code === b.code && a.track === b.track && (a as PartFanData).split === (b as PartFanData).split;

function barsOf(part: Vessel): PartPositionData[] {
  return childrenOf(part, PartUtil.PLACED_BARS);
}

/**
 * Lets each bar know what it meets at its ends: a bar of its own sash, one of the transfer frame around it, or the
 * frame's, mullion's or corner post's bar on that side.
 */
function joinBars(part: Vessel, area: AreaData, around: readonly PartData[] = []): void {
  const own = barsOf(part);
  const frame = part.frame;
  const main = area.edges.map((edge) => PartUtil.retrieveSectionMainByEdge(edge, 0, { superParts: true, level: 1 }));
  const bars = [...own, ...around, ...main.filter((bar) => bar !== null)];
  const free = (part.template as TemplateFanData | null)?.shape === 'free';
  const sides = area.edges.length;
  for (const bar of own) {
    bar.colorHost = frame;
    const template = bar.template as TemplateSectionData | null;
    for (const [key, step] of [
      ['lapA', -1],
      ['lapB', 1],
    ] as const) {
      const lap = bar[key];
      const named = template?.[key];
      if (!lap || !named?.number) continue;
      // All sides of a free shape share one template, so that only their order tells the neighbours.
      const place = free ? `S_${(bar.index + step + sides) % sides}` : named.position;
      lap.part = PartUtil.retrieveSection(bars, named.number, place, part.track, area);
    }
  }
}

function notePackTimes(fan: PartFanData): void {
  for (const metal of childrenOf(fan, PartCode.METAL_FAN))
    if (metal.type === PACK && metal.profile)
      metal.metalPackUpdateTime = (metal.profile as ProfileMetalPackData).updateTime;
}
