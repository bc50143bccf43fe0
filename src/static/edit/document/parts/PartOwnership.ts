import { AreaCode } from '@edit/codes/AreaCode';
import { FanType } from '@edit/codes/FanType';
import { childrenOf, isPart, type Kind, type Module, type PartOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { PartCornerData } from '../corners/PartCornerData';
import type { PartFillData } from '../fills/PartFillData';
import type { PartGauzeData } from '../fills/PartGauzeData';
import type { PartGlassData } from '../fills/PartGlassData';
import type { PartYarnData } from '../fills/PartYarnData';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartSectionFrameData } from '../frames/PartSectionFrameData';
import type { AreaData } from '../graph/AreaData';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartLeafData } from '../leaves/PartLeafData';
import type { PartStickData } from '../mullions/PartStickData';
import { PlanMemo } from '../plan/PlanMemo';
import type { WallData } from '../walls/WallData';
import type { PartAreaData } from './PartAreaData';
import type { PartData } from './PartData';
import { PartRegistry } from './PartRegistry';

const { FRAME, CORNER, STICK, LEAF, FAN, GLASS, YARN, GAUZE, SECTION_CORNER, SECTION_CORNER_ACCESS, SECTION_FRAME } =
  PartCode;

/** A part as the tree of parts has it; which of the members a part has, its kind says. */
type Node = PartData & { parent?: PartData | null; children?: readonly PartData[] | null; track?: number };

/** Leaves stand left to right, then top to bottom, by the centres of their areas in whole millimetres. */
const byCentre = (a: PartLeafData, b: PartLeafData): number => {
  const p = a.area?.center;
  const q = b.area?.center;
  return p && q ? Math.round(p.x) - Math.round(q.x) || Math.round(p.y) - Math.round(q.y) : 0;
};

const leafsIn = new PlanMemo('places', (frame: PartData): readonly PartLeafData[] =>
  childrenOf(frame, LEAF).sort(byCentre),
);
const partsIn = new PlanMemo('structure', (area: AreaData): KeyedCollection<PartAreaData> | null => {
  const found = area.home?.plan.parts.find('areaID', area.id).filter((part) => isPart(part, PartRegistry.AREA_PARTS));
  return found?.length ? KeyedCollection.of(found) : null;
});
const childrenIn = new PlanMemo('structure', (part: PartData): readonly PartData[] | null => {
  const found = part.home?.find('parentID', part.id) as readonly PartData[] | undefined;
  const children = found?.filter((child) => child.discriminator.includes('IPartChild'));
  return children?.length ? children.sort((a, b) => a.priority - b.priority) : null;
});
const childrenInLeaf = new PlanMemo('structure', (leaf: PartData): readonly PartData[] | null => {
  const children = childrenIn.get(leaf);
  if (!children) return null;
  const track = (part: Node): number => part.track || 0;
  const fans = children.filter((part) => isPart(part, FAN)).sort((a, b) => b.track - a.track || a.split - b.split);
  const others = children.filter((part) => part.code !== FAN).sort((a, b) => track(b) - track(a));
  return [...fans, ...others];
});
const childrenInFrame = new PlanMemo('structure', (frame: PartData): readonly PartData[] => {
  const children = childrenIn.get(frame) ?? [];
  const last = [LEAF, STICK, SECTION_FRAME];
  return [
    ...children.filter((part) => !last.includes(part.code)),
    ...last.flatMap((code) => children.filter((part) => part.code === code)),
  ];
});
const frameOf = new PlanMemo('structure', (part: PartData) => climb(part, FRAME));
const leafOf = new PlanMemo('structure', (part: PartData) => climb(part, LEAF, PartRegistry.LEAF_PARTS));
const fanOf = new PlanMemo('structure', (part: PartData) => climb(part, FAN, PartRegistry.FAN_PARTS));

/** Finds the parts of the open plan by their owners. Lookups answer none, or an empty list, when there is nothing. */
export abstract class PartOwnership extends PartRegistry {
  /** @param kinds the part must be of, else there is none */
  static retrieveData(id: string): PartData | null;
  static retrieveData<K extends Kind>(id: string, ...kinds: readonly K[]): PartOf<K> | null;
  static retrieveData(id: string, ...kinds: readonly Kind[]): PartData | null {
    const part = PartRegistry.project?.parts.get(id) ?? null;
    return !kinds.length || isPart(part, ...kinds) ? part : null;
  }

  static retrieveParent(id: string): PartData | null {
    return PartOwnership.retrieveData(id);
  }

  static retrieveDatas(...ids: string[]): PartData[] {
    return ids.map((id) => PartOwnership.retrieveData(id)).filter((part) => part !== null);
  }

  static retrieveWall(id: string): WallData | null {
    return PartRegistry.project?.walls.get(id) ?? null;
  }

  // --- up and down the tree ---

  /** By priority, then in the plan's order; none when there are none. */
  static retrieveChildren(part: PartData): readonly PartData[] | null {
    return childrenIn.get(part);
  }

  /** Sashes first, by track down and split up, then the rest by track down. */
  static retrieveChildrenByLeaf(leaf: PartData): readonly PartData[] | null {
    return childrenInLeaf.get(leaf);
  }

  /** Other kinds first, then leaves, mullions and frame bars. */
  static retrieveChildrenByFrame(frame: PartData): readonly PartData[] {
    return childrenInFrame.get(frame);
  }

  static retrieveFrameByChild(part: PartData): PartFrameData | null {
    return frameOf.get(part);
  }

  static retrieveCornerByChild(part: PartData): PartCornerData | null {
    return climb(part, CORNER);
  }

  static retrieveStickByChild(part: PartData): PartStickData | null {
    return climb(part, STICK);
  }

  static retrieveLeafByChild(part: PartData): PartLeafData | null {
    return leafOf.get(part);
  }

  static retrieveFanByChild(part: PartData): PartFanData | null {
    return fanOf.get(part);
  }

  /** The nearest part, itself included, that the user sees as a piece of its own. */
  static retrieveMain(part: PartData | null): PartData | null {
    let node: Node | null | undefined = part;
    while (node && (!node.discriminator.includes('IPartParent') || PartRegistry.PARENTS_NOT_MAIN.has(node.code)))
      node = node.parent;
    return node ?? null;
  }

  /** The frame or corner post that carries the part. */
  static getHost(part: PartData): Module | null {
    if (isPart(part, FRAME, CORNER)) return part;
    return part.code === SECTION_CORNER ? part.corner : part.frame;
  }

  /** Whether the part belongs to what a partial plan covers. */
  static inHost(part: PartData | null): boolean {
    if (!part) return false;
    const hosts = PartRegistry.project?.hosts ?? [];
    if (!hosts.length) return true;
    const host = [CORNER, SECTION_CORNER, SECTION_CORNER_ACCESS].includes(part.code) ? part.corner : part.frame;
    return host !== null && hosts.includes(host);
  }

  // --- areas ---

  /** The parts that own the area, by id; none when there are none. */
  static retrieveAreaParts(area: AreaData): KeyedCollection<PartAreaData> | null {
    return partsIn.get(area);
  }

  static retrieveFrameByArea(area: AreaData): PartFrameData | null {
    return partsOf(area.superArea, FRAME)[0] ?? null;
  }

  static retrieveLeafByArea(area: AreaData): PartLeafData | null {
    return partsOf(area, LEAF)[0] ?? null;
  }

  static retrieveFanByArea(area: AreaData): PartFanData | null {
    return partsOf(area, FAN)[0] ?? null;
  }

  static retrieveFansByArea(area: AreaData): PartFanData[] {
    return partsOf(area, FAN);
  }

  static retrieveFillInArea(area: AreaData, track: number): PartFillData | null {
    return PartOwnership.retrieveFillsInArea(area).find((fill) => fill.track === track) ?? null;
  }

  static retrieveFillsInArea(area: AreaData): PartFillData[] {
    return partsOf(area, PartRegistry.FILLS);
  }

  /** Whether some undivided opening still waits for a leaf, or some piece of an area for any part. */
  static areaEmpty(plan = PartRegistry.project): boolean {
    return (plan?.ownAreas ?? []).some((area) => {
      if (area.numChildren) return false;
      if (area.code === AreaCode.TOP) return !partsOf(area, LEAF).length;
      return area.code === AreaCode.SUB && !area.parts?.length;
    });
  }

  // --- the whole plan ---

  static retrieveFrames(plan = PartRegistry.project): PartFrameData[] {
    return [...(plan?.partsOf(FRAME) ?? [])];
  }

  static retrieveCorners(plan = PartRegistry.project, free = false): PartCornerData[] {
    return (plan?.partsOf(CORNER) ?? []).filter((corner) => !free || corner.isFree);
  }

  /** All frames and corner posts. */
  static retrieveModules(plan = PartRegistry.project): Module[] {
    return [...(plan?.partsOf(FRAME, CORNER) ?? [])];
  }

  static retrieveMainFrame(plan = PartRegistry.project): PartFrameData | null {
    return PartOwnership.retrieveFrames(plan).find((frame) => frame.main) ?? null;
  }

  static retrieveMainCorner(plan = PartRegistry.project): PartCornerData | null {
    return PartOwnership.retrieveCorners(plan).find((corner) => corner.main) ?? null;
  }

  static retrieveGauzes(plan = PartRegistry.project): PartGauzeData[] {
    return [...(plan?.partsOf(GAUZE) ?? [])];
  }

  /** Glass and insect screens, frame by frame, leaf by leaf, sash by sash. */
  static retrieveGyParts(): (PartGlassData | PartYarnData)[] {
    const types: number[] = [FanType.GLASS, FanType.BRIGHT, FanType.YARN];
    return (PartRegistry.project?.frames ?? [])
      .flatMap((frame) => childrenOf(frame, LEAF))
      .flatMap((leaf) => childrenOf(leaf, FAN).filter((fan) => types.includes(fan.type)))
      .flatMap((fan) => childrenOf(fan, GLASS, YARN));
  }

  static retrievePartsByProperty(
    parts: readonly PartData[] | KeyedCollection<PartData>,
    ...conditions: { name: string; value: unknown }[]
  ): PartData[] {
    const list = parts instanceof KeyedCollection ? parts.toArray() : parts;
    return list.filter((part) =>
      conditions.every(
        ({ name, value }) => name in part && (part as unknown as Record<string, unknown>)[name] === value,
      ),
    );
  }

  // --- inside a frame ---

  static retrieveLeafsInFrame(frame: PartData): readonly PartLeafData[] {
    return leafsIn.get(frame);
  }

  static retrieveSticksInFrame(frame: PartData): PartStickData[] {
    return childrenOf(frame, STICK);
  }

  static retrieveFrameInFrame(frame: PartData): PartSectionFrameData[] {
    return childrenOf(frame, SECTION_FRAME);
  }

  static retrieveFrameSectionByPos(frame: PartData, index: number): PartSectionFrameData | null {
    return PartOwnership.retrieveFrameInFrame(frame).find((section) => section.index === index) ?? null;
  }

  /** What is joined to the frame on one of its sides, counted as its outline counts them. */
  static retrieveFrameSideHost(frame: PartFrameData, side: number): PartData | null {
    const { rigupLeft, rigupTop, rigupRight, rigupBottom } = frame;
    const shape = (frame.template as { shape?: string } | null)?.shape;
    if (shape === 'arc' || shape === 'circular') return [rigupTop, rigupBottom][side] ?? null;
    const sides = [rigupLeft, rigupTop, rigupRight, rigupBottom];
    if (shape === 'square' && side in sides) return sides[side] ?? null;
    return rigupLeft ?? rigupRight ?? rigupTop ?? rigupBottom;
  }

  // --- inside a leaf ---

  /**
   * The leaf's sashes by track up, then split down. 0 stands for any split, track or type, so fixed lights can't be
   * asked for alone.
   */
  static retrieveFansByLeaf(leaf: PartData, split = 0, track = 0, type = 0): PartFanData[] {
    return childrenOf(leaf, FAN)
      .filter(
        (fan) => (!split || fan.split === split) && (!track || fan.track === track) && (!type || fan.type === type),
      )
      .sort((a, b) => a.track - b.track || b.split - a.split);
  }

  static retrieveFanById(leaf: PartLeafData): PartFanData | null {
    return childrenOf(leaf, FAN).find((fan) => fan.fanID === leaf.fanID) ?? null;
  }

  /** Whether some opening of the leaf has no sash. */
  static isHangUpLeaf(leaf: PartLeafData): boolean {
    return (leaf.area?.children ?? []).some((area) => !PartOwnership.retrieveFanByArea(area));
  }

  static retrieveFillInFan(fan: PartData | null): PartFillData | null {
    return childrenOf(fan, PartRegistry.FILLS)[0] ?? null;
  }

  static retrieveGlassInLeaf(leaf: PartData): PartGlassData[] {
    return fillsInLeaf(leaf, GLASS);
  }

  static retrieveYarnInLeaf(leaf: PartData): PartYarnData[] {
    return fillsInLeaf(leaf, YARN);
  }

  static retrieveFanGlassInFans(fans: readonly PartFanData[]): PartFanData | null {
    return fans.find((fan) => fan.type === FanType.GLASS || fan.type === FanType.BRIGHT) ?? null;
  }

  static retrieveFanYarnInFans(fans: readonly PartFanData[]): PartFanData | null {
    return fans.find((fan) => fan.type === FanType.YARN) ?? null;
  }
}

function partsOf<K extends Kind>(area: AreaData | null, ...kinds: readonly K[]): PartOf<K>[] {
  return area?.parts?.toArray().filter((part) => isPart(part, ...kinds)) ?? [];
}

/** Follows the parents up to one of a kind. Only parts that can have a parent are climbed through, or only some kinds. */
function climb<K extends Kind>(part: PartData, kind: K, kinds?: ReadonlySet<string>): PartOf<K> | null {
  let node: Node | null | undefined = part;
  while (node && (kinds ? kinds.has(node.code) : node.discriminator.includes('IPartChild'))) {
    node = node.parent;
    if (isPart(node, kind)) return node;
  }
  return null;
}

function fillsInLeaf<K extends Kind>(leaf: PartData, kind: K): PartOf<K>[] {
  return PartOwnership.retrieveFansByLeaf(leaf)
    .map((fan) => PartOwnership.retrieveFillInFan(fan))
    .filter((fill) => isPart(fill, kind));
}
