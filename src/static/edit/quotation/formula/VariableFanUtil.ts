/*
 * Works out the formula variables of a sash: its size, fill, holes and prices. Each one receives
 * the sash itself and either reads its fields or gathers its children by part code, so nothing is
 * stored and the order of calls doesn't matter. Where a sash lacks the piece asked for, most
 * variables answer 0 or false instead of failing.
 */
import type { ProfileGauzeData } from '@edit/catalog/materials/ProfileGauzeData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { isDropped } from '@edit/document/hardware/isDropped';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VariableStickFanUtil } from './VariableStickFanUtil';

const { float } = MathUtil;

const glassesOf = (fan: PartFanData): PartGlassData[] => childrenOf(fan, PartCode.GLASS);
/**
 * Sums first and passes only the sum to float, so that rounding differences of single prices don't
 * pile up. An empty list gives 0.
 */
const total = (prices: readonly number[]): number =>
  float(
    prices.reduce((sum, price) => sum + price, 0),
    2,
  );
/** @param type 0 round, 1 rectangular */
const holesIn = (fan: PartFanData, type: number): number =>
  glassesOf(fan)
    .filter(({ glass }) => glass)
    .flatMap(({ holeInfo }) => holeInfo)
    .filter((hole) => hole.type === type).length;

/** Variables of sashes. Each operation is named like its variable; lengths in mm, areas in m². */
export class VariableFanUtil extends NoInstance {
  /** 2 for the part itself, 1 for what belongs to it. */
  static readonly VAILDATE_PARTS: Readonly<Record<string, 1 | 2>> = {
    [PartCode.FAN]: 2,
    [PartCode.SECTION_FAN]: 1,
    [PartCode.SECTION_BATTEN]: 1,
    [PartCode.SECTION_FAN_ACCESS]: 1,
    [PartCode.GLASS]: 1,
    [PartCode.GAUZE]: 1,
    [PartCode.YARN]: 1,
  };

  /** Whether formulas about the part may ask for a sash's values: 2 its own, 1 that of the part it belongs to. */
  static validate(part: PartData): 1 | 2 | undefined {
    // Whatever VariableStickFanUtil accepts, even with a 2, counts as 1 here, and this is asked
    // before the table.
    return VariableStickFanUtil.validate(part) ? 1 : VariableFanUtil.VAILDATE_PARTS[part.code];
  }

  // --- size ---

  static swth(fan: PartFanData): number {
    return float(fan.width, 2);
  }

  static shigh(fan: PartFanData): number {
    return float(fan.height, 2);
  }

  static sarea(fan: PartFanData): number {
    // The factor turns mm² into m²: 1200 by 1500 is 1,800,000 mm², which gives 1.8.
    return float(fan.width * fan.height * 1e-6, 4);
  }

  /** As it is made, with its accessories. */
  static sjwth({ layout }: PartFanData): number {
    return float(layout.length, 2);
  }

  static sjhigh({ layout }: PartFanData): number {
    return float(layout.height, 2);
  }

  // --- fill ---

  static snwth(fan: PartFanData): number {
    // Handed out as stored, without going through float as the sash's own sizes do.
    return PartUtil.retrieveFillInFan(fan)?.layout.length ?? 0;
  }

  static snhigh(fan: PartFanData): number {
    return PartUtil.retrieveFillInFan(fan)?.layout.height ?? 0;
  }

  /** Of glass or screen. */
  static snarea(fan: PartFanData): number {
    // Only the first child found counts. PartCode.GAUZE isn't asked for, so a sash filled with
    // that alone has an area of 0.
    const layout = childrenOf(fan, PartCode.GLASS, PartCode.YARN)[0]?.layout;
    return layout ? float(layout.length * layout.height * 1e-6, 4) : 0;
  }

  static sth(fan: PartFanData): number {
    return glassesOf(fan)[0]?.thickness ?? 0;
  }

  static isqx(fan: PartFanData): boolean {
    return PartUtil.retrieveFillInFan(fan)?.cancle ?? false;
  }

  static sztcnt({ rail }: PartFanData): number {
    return rail?.numRails ?? 0;
  }

  /** Only security meshes have bars. */
  static sfjg(fan: PartFanData): number {
    // The cast allows `interval` to be read from whatever profile the fill has; one without it
    // ends in 0.
    const profile = PartUtil.retrieveFillInFan(fan)?.profile as Partial<ProfileGauzeData> | null | undefined;
    return float(profile?.interval ?? 0, 2);
  }

  static blyks(fan: PartFanData): number {
    // A glass whose `glass` isn't set is skipped by holesIn, along with its holes.
    return holesIn(fan, 0);
  }

  static blfks(fan: PartFanData): number {
    return holesIn(fan, 1);
  }

  // --- prices ---

  static sprc(fan: PartFanData): number {
    return float(fan.price, 2);
  }

  static wjsum(fan: PartFanData): number {
    // Dropped pieces are taken out before their prices are read. A missing price, or one that is
    // NaN, adds 0.
    const metals = childrenOf(fan, PartCode.METAL_FRAME, PartCode.METAL_FAN).filter((metal) => !isDropped(metal));
    return total(metals.map(({ profile }) => profile?.univalent || 0));
  }

  /** Fails for a pane without a glass. */
  static blsum(fan: PartFanData): number {
    // Deleted panes have to go before the profiles are read, otherwise a deleted one without a
    // glass would make the sum fail too.
    const panes = glassesOf(fan).flatMap(({ layers }) => (layers ?? []).filter(({ deleted }) => !deleted));
    return total(panes.map(({ profile }) => profile!.price));
  }

  static gysum(fan: PartFanData): number {
    return total(glassesOf(fan).map(({ technics }) => technics?.price ?? 0));
  }
}
