import { positionIndex } from '@edit/catalog/templates/positionIndex';
import { childrenOf, isPart, type Kinds } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Geom2DUtil } from '@edit/geometry/plane/Geom2DUtil';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { PartFillData } from '../fills/PartFillData';
import type { AreaData } from '../graph/AreaData';
import type { EdgeData } from '../graph/EdgeData';
import type { PartMetalFrameData } from '../hardware/PartMetalFrameData';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartStickData } from '../mullions/PartStickData';
import { PlanMemo } from '../plan/PlanMemo';
import { SapwoodUtil } from '../profiles/SapwoodUtil';
import type { PartData } from './PartData';
import type { PartEdgeData } from './PartEdgeData';
import { PartOwnership } from './PartOwnership';
import type { PartPositionData } from './PartPositionData';
import type { PartSectionData } from './PartSectionData';

const {
  FRAME,
  LEAF,
  FAN,
  STICK,
  METAL_FRAME,
  METAL_FAN,
  SECTION_FRAME,
  SECTION_CORNER,
  SECTION_STICK,
  SECTION_FAN,
  SECTION_FAN_ACCESS,
  SECTION_BATTEN,
  SECTION_STICK_FAN,
  SECTION_STICK_FAN_ACCESS,
  SECTION_STICK_FAN_BATTEN,
} = PartCode;

/** Bars that can set an edge's geometry on the side of a sash. */
const SASH_BARS: Kinds<PartSectionData> = new Set([
  SECTION_FAN,
  SECTION_BATTEN,
  SECTION_FAN_ACCESS,
  SECTION_STICK_FAN,
  SECTION_STICK_FAN_BATTEN,
  SECTION_STICK_FAN_ACCESS,
]);

/** What an edge's parts have in common. */
type OnEdge = PartEdgeData & { track: number };
type OnEdgeOrFill = OnEdge | PartFillData;

const byPriority = (a: PartData, b: PartData): number => a.priority - b.priority;

/** 1 for the main bar of a frame, mullion or corner post, 2 for one of a sash; 0 for every other part. */
function mainLevel(part: PartData): number {
  if (part.code === SECTION_CORNER || part.code === SECTION_STICK) return 1;
  if (isPart(part, SECTION_FRAME)) return part.parent?.code === SECTION_FRAME ? 0 : 1;
  return isPart(part, SASH_BARS) && !part.isself ? 2 : 0;
}

const partsOn = new PlanMemo('structure', (edge: EdgeData): readonly OnEdge[] => {
  const parts = (edge.home?.plan.parts.find('edgeID', edge.id) ?? []) as readonly OnEdge[];
  return parts
    .filter(({ code }) => code === STICK || code === METAL_FRAME || code === METAL_FAN || PartUtil.SECTIONS.has(code))
    .sort((a, b) => byPriority(a, b) || a.track - b.track);
});
/** By what was asked for. */
const partsAlong = new PlanMemo('structure', (_edge: EdgeData) => new Map<string, readonly OnEdgeOrFill[]>());
const materialOn = new PlanMemo('structure', (_edge: EdgeData) => new Map<number, readonly PartData[]>());

/**
 * The part registry of the open plan: makes, enters and finds parts. Here stand the lookups along edges, of bars and of
 * hardware; the bases hold the vocabulary, the registry itself and the tree of owners.
 */
export class PartUtil extends PartOwnership {
  // --- edges ---

  /**
   * Bars and frame hardware on the edge, by priority, then track. Frame, mullion and corner bars lie on every track.
   * @param track 0 for any
   */
  static retrieveEdgeParts(edge: EdgeData | null, track = 0, withSticks = false): OnEdge[] {
    if (!edge) return [];
    return partsOn.get(edge).filter((part) => {
      if (part.code === STICK) return withSticks;
      return !track || part.track === track || part.discriminator.includes('IBaseline');
    });
  }

  /** The parts of all edges that the edge was cut from, the topmost first, its own, and the fills of its area. */
  static retrieveEdgeSuperParts(
    edge: EdgeData | null,
    track = 0,
    { withFills = true, withSticks = false }: { withFills?: boolean; withSticks?: boolean } = {},
  ): OnEdgeOrFill[] {
    if (!edge) return [];
    const key = `${track} ${withFills} ${withSticks}`;
    const found = partsAlong.get(edge);
    let parts = found.get(key);
    if (!parts) found.set(key, (parts = PartUtil.findEdgeSuperParts(edge, track, withFills, withSticks)));
    return [...parts];
  }

  private static findEdgeSuperParts(
    edge: EdgeData,
    track: number,
    withFills: boolean,
    withSticks: boolean,
  ): OnEdgeOrFill[] {
    const parts: OnEdgeOrFill[] = [];
    for (let next: EdgeData | null = edge; next; next = next.parent)
      parts.unshift(...PartUtil.retrieveEdgeParts(next, track, withSticks));
    const area = withFills ? edge.area : null;
    if (!area?.hasLeafOrFan) return parts;
    const fills = track > 0 ? [PartUtil.retrieveFillInArea(area, track)] : PartUtil.retrieveFillsInArea(area);
    return [...parts, ...fills.filter((fill) => fill !== null)];
  }

  /**
   * The bar that sets the edge's geometry.
   * @param options.superParts also looks on the edges that this one was cut from
   * @param options.level 1 for bars of frames, mullions and corner posts, 2 for those of sashes, 0 for both
   */
  static retrieveSectionMainByEdge(
    edge: EdgeData | null,
    track = 0,
    {
      superParts = false,
      level = 0,
      needsProfile = false,
    }: { superParts?: boolean; level?: number; needsProfile?: boolean } = {},
  ): PartSectionData | null {
    const parts = superParts ? PartUtil.retrieveEdgeSuperParts(edge, track) : PartUtil.retrieveEdgeParts(edge, track);
    const bars = (parts as readonly PartData[]).filter((part) => isPart(part, PartUtil.SECTIONS));
    const main = bars.sort(byPriority).find((bar) => {
      const own = mainLevel(bar);
      return own && (!level || own === level) && (!needsProfile || bar.profile);
    });
    return main ?? null;
  }

  static retrieveSectionByCodeInEdge(edge: EdgeData | null, track: number, code: string): PartSectionData | null {
    const parts: readonly PartData[] = PartUtil.retrieveEdgeParts(edge, track);
    return parts.filter((part) => isPart(part, PartUtil.SECTIONS)).find((bar) => bar.code === code) ?? null;
  }

  static retrieveStickByEdge(edge: EdgeData | null): PartStickData | null {
    const parts: readonly PartData[] = PartUtil.retrieveEdgeSuperParts(edge, 0, { withFills: false, withSticks: true });
    return parts.find((part) => isPart(part, STICK)) ?? null;
  }

  /**
   * The parts on the edge that carry an edge material; of a divided part, the whole.
   * @param type of `SapwoodType`, 0 for any
   */
  static retrieveSapwoodParts(edge: EdgeData | null, track = 0, type = 0): PartData[] {
    if (!edge) return [];
    const found = materialOn.get(edge);
    const key = 100 * track + type;
    let parts = found.get(key);
    if (!parts) found.set(key, (parts = PartUtil.findSapwoodParts(edge, track, type)));
    return [...parts];
  }

  private static findSapwoodParts(edge: EdgeData, track: number, type: number): PartData[] {
    const parts = PartUtil.retrieveEdgeSuperParts(edge, track)
      .filter((part) => SapwoodUtil.retrievePartFlag(part.code, type))
      .map((part) => {
        const { isself, parent } = part as PartData as PartSectionData;
        return isself && parent ? parent : part;
      });
    return [...new Set<PartData>(parts)].sort(
      (a, b) => byPriority(a, b) || (a.number < b.number ? -1 : Number(a.number > b.number)),
    );
  }

  // --- bars ---

  /** The bar of a number at a place such as "K_2", else the main bar of the area's edge at that place. */
  static retrieveSection(
    parts: readonly PartData[],
    number: string,
    position = '',
    track = 0,
    area: AreaData | null = null,
  ): PartSectionData | null {
    if (!position) return null;
    const index = positionIndex(position);
    const found = (parts as readonly PartPositionData[]).find(
      (part) =>
        isPart(part, PartUtil.SECTIONS) &&
        part.number === number &&
        (!track || part.track === track || !isPart(part, PartUtil.CODE_SECTION_FAN)) &&
        part.discriminator.includes('IPosition') &&
        part.index === index,
    );
    if (found || !area) return found ?? null;
    return PartUtil.retrieveSectionMainByEdge(area.edges[index] ?? null, track, { superParts: true });
  }

  static retrieveSectionByNumber(parts: readonly PartData[], number: string, track: number): PartSectionData | null {
    const sections = parts.filter((part) => isPart(part, PartUtil.SECTIONS));
    return sections.find((part) => part.number === number && part.track === track) ?? null;
  }

  /** The first bar on one side of the sash; beads and accessory bars count too. */
  static retrieveSectionFanByFan(fan: PartFanData, index: number, needsProfile = false): PartPositionData | null {
    const bars = childrenOf(fan, PartUtil.CODE_SECTION_FAN);
    const onSide = bars.filter((bar) => bar.index === index).sort(byPriority);
    return onSide.find((bar) => !needsProfile || bar.profile) ?? null;
  }

  static retrieveSectionMainByFan(fan: PartFanData, index: number): PartSectionData | null {
    return PartUtil.retrieveSectionMainByEdge(fan.area?.edges[index] ?? null, fan.track, {
      level: 2,
      needsProfile: true,
    });
  }

  /** Every other bar that is joined to the part at one of its ends. */
  static retrieveLappingSections(part: PartData): PartSectionData[] {
    const sections = PartUtil.project?.partsOf(PartUtil.SECTIONS) ?? [];
    return sections.filter(
      (section) => section !== part && (section.lapA?.part === part || section.lapB?.part === part),
    );
  }

  /** How much room the bar's profile takes once its edge material has scaled and turned it. */
  static retrieveSectionsBounds(section: PartSectionData): Rectangle {
    const { profile, sapwood, number } = section;
    if (!profile) return new Rectangle();
    const { left, top, right, bottom } = profile.bounds;
    const polygon = new Polygon2D([
      { x: left, y: top },
      { x: left, y: bottom },
      { x: right, y: bottom },
      { x: right, y: top },
    ]);
    const reverse = SapwoodUtil.retrieveReverse(sapwood, section);
    const scaleX = SapwoodUtil.retrieveScale(sapwood, profile, 'x', number, reverse);
    const scaleY = SapwoodUtil.retrieveScale(sapwood, profile, 'y', number, reverse);
    const rotation = SapwoodUtil.retrieveRotation(sapwood, profile, number);
    Geom2DUtil.scale(polygon, scaleX, scaleY);
    Geom2DUtil.rotate(polygon, -MathUtil.angleToRadian(rotation));
    return Polygon2DUtil.bounds(polygon);
  }

  // --- hardware ---

  /** All hardware of a frame, leaf or sash; a piece of hardware is its own. */
  static retrieveMetalsByPart(part: PartData): PartMetalFrameData[] {
    if (isPart(part, METAL_FAN, METAL_FRAME)) return [part];
    if (part.code !== FRAME && part.code !== LEAF && part.code !== FAN) return [];
    return childrenOf(part).flatMap((child) => PartUtil.retrieveMetalsByPart(child));
  }

  /** @param strict only hardware that is marked as the main one */
  static retrieveMetalMainByFan(fan: PartFanData, strict = false): PartMetalFrameData | null {
    const placed = PartUtil.retrieveMetalsByPart(fan).filter((metal) => metal.position !== '-1');
    return placed.find((metal) => metal.partType === 1) ?? (strict ? null : (placed[0] ?? null));
  }

  /** Hardware that names the bar by its number, and for the main bar of its side also hardware that names none. */
  static retrieveBindingMetalsBySection(section: PartPositionData | null): PartMetalFrameData[] {
    if (!section?.fan) return [];
    const { code, edge, track, position, number } = section;
    const main =
      code === SECTION_FAN ||
      PartUtil.retrieveSectionMainByEdge(edge, track, { level: 2, needsProfile: true }) === (section as PartData);
    return PartUtil.retrieveMetalsByPart(section.fan).filter(
      (metal) => metal.position === position && (metal.bindNumber === number || (main && !metal.bindNumber)),
    );
  }
}
