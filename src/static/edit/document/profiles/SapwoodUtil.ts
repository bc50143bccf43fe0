import type { ProfileData } from '@edit/catalog/materials/ProfileData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { ProfilePlacement, SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { BomData } from '@edit/catalog/products/BomData';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { PartCode } from '@edit/codes/PartCode';
import { SapwoodType } from '@edit/codes/SapwoodType';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { EdgeData } from '../graph/EdgeData';
import type { PartData } from '../parts/PartData';
import type { PartEdgeData } from '../parts/PartEdgeData';
import { PartUtil } from '../parts/PartUtil';

/** Edge materials by the position they are made for. */
type ByPosition = Map<number, SapwoodData[]>;

const keyOf = (type: number, track: number, profileIDs: readonly string[]): string =>
  `${type} ${track} ${[...profileIDs].sort().join()}`;

function byPosition(sapwoods: readonly SapwoodData[]): ByPosition {
  const filed: ByPosition = new Map();
  for (const sapwood of sapwoods) {
    const position = Number(sapwood.position);
    const same = filed.get(position);
    if (same) same.push(sapwood);
    else filed.set(position, [sapwood]);
  }
  return filed;
}

/**
 * Finds the edge material of the profiles that stand on an edge, and reads from it how one of them is placed. Members
 * and placements are found by profile id; the component number tells apart two places of one profile.
 */
export class SapwoodUtil extends NoInstance {
  static readonly CODES_CORNER: ReadonlySet<string> = new Set([PartCode.SECTION_CORNER]);

  static readonly CODES_FRAME_OUTSIDE: ReadonlySet<string> = new Set([
    PartCode.SECTION_FRAME,
    PartCode.SECTION_FRAME_ACCESS,
    PartCode.SECTION_STICK,
    PartCode.SECTION_STICK_ACCESS,
  ]);

  static readonly CODES_FRAME_TRANSFER: ReadonlySet<string> = new Set([
    PartCode.SECTION_FRAME,
    PartCode.SECTION_STICK,
    PartCode.SECTION_TRANSFER,
    PartCode.SECTION_TRANSFER_ACCESS,
  ]);

  static readonly CODES_FRAME_FAN: ReadonlySet<string> = new Set([
    PartCode.SECTION_FRAME,
    PartCode.SECTION_STICK,
    PartCode.SECTION_STICK_FAN,
    PartCode.SECTION_BATTEN,
    PartCode.SECTION_FAN,
    PartCode.SECTION_FAN_ACCESS,
    PartCode.SECTION_STICK_FAN_ACCESS,
    PartCode.SECTION_STICK_FAN_BATTEN,
    PartCode.GLASS,
    PartCode.YARN,
    PartCode.GAUZE,
  ]);

  /** The edge materials of a series by kind, track and profiles; a list that changes is another list. */
  private static readonly indexes = new WeakMap<readonly SapwoodData[], Map<string, SapwoodData[]>>();

  /** Whether parts of the code count in edge materials of the kind, a SapwoodType; 0 asks for any. */
  static retrievePartFlag(code: string, type: number): boolean {
    const { CODES_CORNER, CODES_FRAME_OUTSIDE, CODES_FRAME_TRANSFER, CODES_FRAME_FAN } = SapwoodUtil;
    switch (type) {
      case 0:
        return [CODES_CORNER, CODES_FRAME_OUTSIDE, CODES_FRAME_TRANSFER, CODES_FRAME_FAN].some((codes) =>
          codes.has(code),
        );
      case SapwoodType.CORNER:
        return CODES_CORNER.has(code);
      case SapwoodType.FRAME_OUTSIDE:
        return CODES_FRAME_OUTSIDE.has(code);
      case SapwoodType.FRAME_TRANSFER:
        return CODES_FRAME_TRANSFER.has(code);
      case SapwoodType.FRAME_FAN:
        return CODES_FRAME_FAN.has(code);
      default:
        return false;
    }
  }

  static retrieveSapwood(id: string | number): SapwoodData | null {
    return DWConfig.instance.sapwood.list.get(String(id)) ?? null;
  }

  static containsProfile(sapwood: SapwoodData, profile: ProfileData): boolean {
    return sapwood.profiles.some(({ id }) => id === profile.id);
  }

  // --- finding ---

  /**
   * The edge material made for exactly the profiles that stand on the edge. One that is tied to the part's product goes
   * first; those tied to other products don't count.
   * @param type a SapwoodType
   */
  static retrieveDataByEdge(
    edge: EdgeData,
    bom: BomData | null,
    product: ProductData | null,
    track = 1,
    type: number = SapwoodType.FRAME_FAN,
  ): SapwoodData | null {
    if (!bom) return null;
    const parts: PartData[] = [];
    const profiles: ProfileData[] = [];
    for (const part of PartUtil.retrieveSapwoodParts(edge, track, type)) {
      const profile = ProfileUtil.retrieveSapwoodProfileByPart(part);
      if (!profile) continue;
      parts.push(part);
      profiles.push(profile);
    }
    const ids = profiles.map(({ id }) => id);
    const candidates = SapwoodUtil.indexOf(bom, type).get(keyOf(type, track, ids)) ?? [];
    const tied = candidates.filter(({ productID }) => productID && productID === product?.id);
    const free = candidates.filter(({ productID }) => !productID);
    return (
      SapwoodUtil.findSapoodInList(byPosition(tied), edge, profiles, parts) ??
      SapwoodUtil.findSapoodInList(byPosition(free), edge, profiles, parts)
    );
  }

  private static listOf(bom: BomData, type: number): readonly SapwoodData[] {
    return (type === SapwoodType.CORNER ? bom.cornerSapwoods : bom.sapwoods)?.toArray() ?? [];
  }

  private static indexOf(bom: BomData, type: number): Map<string, SapwoodData[]> {
    const list = SapwoodUtil.listOf(bom, type);
    let index = SapwoodUtil.indexes.get(list);
    if (!index) {
      index = new Map();
      for (const sapwood of list) {
        const key = keyOf(sapwood.type, sapwood.track, sapwood.group.map(String));
        const same = index.get(key);
        if (same) same.push(sapwood);
        else index.set(key, [sapwood]);
      }
      SapwoodUtil.indexes.set(list, index);
    }
    return index;
  }

  /**
   * The one made for the edge's position, else for position 0, else for the first. Of several there, the one that
   * places the profiles of the edge by their own numbers, those in front counting most.
   */
  static findSapoodInList(
    filed: ByPosition,
    edge: EdgeData,
    profiles: readonly ProfileData[],
    parts: readonly PartData[],
  ): SapwoodData | null {
    const place = filed.has(edge.index) ? edge.index : filed.has(0) ? 0 : Math.min(...filed.keys());
    const candidates = filed.get(place) ?? [];
    let [best = null] = candidates;
    let bestScore = 0;
    for (const sapwood of candidates.length > 1 ? candidates : []) {
      const score = profiles.reduce((sum, profile, i) => {
        const placed = SapwoodUtil.retrieveProfileData(sapwood, profile, parts[i]!.number, true);
        return placed ? sum + 0.5 ** i : sum;
      }, 0);
      if (score > bestScore) [best, bestScore] = [sapwood, score];
    }
    return best;
  }

  /** Any edge material of the series with the profile of the last such part on the part's edge. */
  static retrieveDataByPartLax(
    part: PartEdgeData,
    bom: BomData | null,
    track: number,
    type: number,
  ): SapwoodData | null {
    const filed = SapwoodUtil.filedByLastProfile(part, bom, track, type, SapwoodType.FRAME_FAN);
    return filed.get(part.edge?.index ?? 0)?.[0] ?? filed.get(Math.min(...filed.keys()))?.[0] ?? null;
  }

  /** The same among the edge materials of corner posts, for the part's position only. */
  static retrieveCornerByPart(part: PartEdgeData, bom: BomData | null, track: number): SapwoodData | null {
    const { CORNER } = SapwoodType;
    return SapwoodUtil.filedByLastProfile(part, bom, track, CORNER, CORNER).get(part.edge?.index ?? 0)?.[0] ?? null;
  }

  private static filedByLastProfile(
    part: PartEdgeData,
    bom: BomData | null,
    track: number,
    type: number,
    listType: number,
  ): ByPosition {
    const profile = PartUtil.retrieveSapwoodParts(part.edge, track, type)
      .map((each) => ProfileUtil.retrieveSapwoodProfileByPart(each))
      .findLast((each) => each !== null);
    if (!bom || !profile) return new Map();
    return byPosition(
      SapwoodUtil.listOf(bom, listType).filter((sapwood) => SapwoodUtil.containsProfile(sapwood, profile)),
    );
  }

  // --- reading ---

  /** The profiles of all parts on the edge, ordered by id. */
  static retrieveProfilesByEdge(edge: EdgeData, track: number, type = 2): ProfileData[] {
    return PartUtil.retrieveSapwoodParts(edge, track, type)
      .map((part) => ProfileUtil.retrieveSapwoodProfileByPart(part))
      .filter((profile) => profile !== null)
      .sort(ProfileUtil.compareIDs);
  }

  /** @param exact only a placement with the component number counts */
  static retrieveProfileData(
    sapwood: SapwoodData | null,
    profile: ProfileData | null,
    partNo = '',
    exact = false,
  ): ProfilePlacement | null {
    const placements = (profile && sapwood?.info?.filter(({ id }) => String(id) === profile.id)) ?? [];
    const numbered =
      exact || placements.length > 1 ? placements.find((placement) => String(placement.partNo ?? '') === partNo) : null;
    return numbered ?? (exact ? null : (placements[0] ?? null));
  }

  static retrieveOffset(
    sapwood: SapwoodData | null,
    profile: ProfileData | null,
    axis: 'x' | 'y' = 'x',
    partNo = '',
    factor = 1,
  ): number {
    return Number(SapwoodUtil.retrieveProfileData(sapwood, profile, partNo)?.[axis] ?? 0) * factor;
  }

  static retrieveScale(
    sapwood: SapwoodData | null,
    profile: ProfileData | null,
    axis: 'x' | 'y',
    partNo = '',
    factor = 1,
  ): number {
    return Number(SapwoodUtil.retrieveProfileData(sapwood, profile, partNo)?.[`${axis}s`] ?? 1) * factor;
  }

  /** In degrees. */
  static retrieveRotation(sapwood: SapwoodData | null, profile: ProfileData | null, partNo = '', factor = 1): number {
    return Number(SapwoodUtil.retrieveProfileData(sapwood, profile, partNo)?.ro ?? 0) * factor;
  }

  /** The face whose colour the profile takes, in lower case. */
  static retrieveColor(sapwood: SapwoodData | null, profile: ProfileData | null, partNo = ''): string {
    return (SapwoodUtil.retrieveProfileData(sapwood, profile, partNo)?.color || 'a').toLowerCase();
  }

  /** -1 where the edge material is drawn mirrored: past position 1, except for mullions. */
  static retrieveReverse(sapwood: SapwoodData | null, part: PartData | null = null): 1 | -1 {
    if (!sapwood || part?.code === PartCode.SECTION_STICK) return 1;
    return sapwood.position === '0' || sapwood.position === '1' ? 1 : -1;
  }

  /** Which colours a corner post shows: "A", "B" or "AB". */
  static retrieveCornerColorType(sapwood: SapwoodData | null): string {
    const placements = sapwood?.info ?? [];
    const single = placements.find(({ children }) => !children?.length);
    if (!placements.length) return 'AB';
    if (single) return single.color ?? 'A';
    const colors = placements.flatMap(({ children }) => children!.map(({ color }) => color));
    return ['A', 'B'].filter((color) => colors.includes(color)).join('') || 'AB';
  }
}
