/*
 * Turns a calculated plan into the plain JSON tree that the 3D preview reads, from frames and
 * free-standing posts' counterparts down to single bars, panes and hardware. Control descends by
 * part code, and each writer returns null for what must not appear, which the list helpers drop,
 * so a hidden part takes its whole subtree with it. Two things are collected on the way down and
 * used only afterwards: the series that leave out fills, kept on the instance, and the bars that
 * stay behind when a sash opens, handed along as a list. Colouring comes last, on the profile's
 * preview already in the entry.
 */
import type { BomData } from '@edit/catalog/products/BomData';
import type { ColorData } from '@edit/catalog/resources/ColorData';
import type { MaterialData } from '@edit/catalog/resources/MaterialData';
import { PartCode } from '@edit/document/codes/PartCode';
import { ValidateStateConsts } from '@edit/document/codes/ValidateStateConsts';
import type { LayoutData } from '@edit/document/graph/LayoutData';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartFanData } from '@edit/document/parts/PartFanData';
import type { PartFillData } from '@edit/document/parts/PartFillData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { PartMetalFrameData } from '@edit/document/parts/PartMetalFrameData';
import type { PartSectionCornerData } from '@edit/document/parts/PartSectionCornerData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { PartSectionFanData } from '@edit/document/parts/PartSectionFanData';
import { SectionUtil } from '@edit/document/parts/SectionUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import type { JsonMap } from '@edit/framework/records/VO';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { AreaUtil } from '../graph/AreaUtil';
import { ProfileUtil } from '../profiles/ProfileUtil';
import { SapwoodUtil } from '../profiles/SapwoodUtil';
import { AnimationUtil } from './AnimationUtil';

/** What the 3D preview builds its meshes from. */
export interface CalculatedModel {
  /**
   * Generated anew by each export, so it can't serve to recognise the same plan again.
   */
  id: string;
  length: number;
  height: number;
  /** Closed outlines of the plan. */
  outline: readonly object[][];
  parts: JsonMap[];
  /** Some series leave fills out of their cut lists; `bomTips` says which. */
  isFillNoBudget: boolean;
  /**
   * Present only when `isFillNoBudget` is true.
   */
  bomTips?: string;
}

/** A part in the model; of a hidden one there is none, nor of anything below it. */
type Entry = JsonMap & { parts?: JsonMap[] };

/** How a member of a combined profile is written. */
type Member = JsonMap & { color?: unknown; material?: object };

/**
 * Layout keys that are copied and rounded to two digits; a numeric key missing here doesn't reach
 * the `layout` of an entry.
 */
const NUMBERS = [
  ...(['x', 'y', 'z', 'length', 'width', 'height', 'rotationX', 'rotationY', 'rotationZ'] as const),
  ...(['meshRotation', 'meshScaleX', 'meshScaleY', 'arcHeight'] as const),
] as const;

/** Value of a series' `isFillBudget` that leaves all fills out. */
const NO_FILLS = 1;
/** Colour of profiles that bring their own. */
const OWN_COLOR = 'd';

/** Writes the calculated model of a plan, which is in its 3D mode. */
export class ModelExport {
  /**
   * Keyed by the id of the series, so that one used by several leaves is named once in the
   * message.
   */
  private readonly withoutFills = new Map<string, BomData>();

  constructor(private readonly plan: ProjectData) {}

  export(): CalculatedModel {
    const { length, height, points: outline } = this.plan.contour;
    const parts = this.plan.parts
      .find('code', PartCode.FRAME, PartCode.CORNER)
      .map((part) => {
        // Free corner posts and frames that failed validation become null here and are filtered
        // out below, with everything they hold.
        if (part.code === PartCode.CORNER) return (part as PartCornerData).isFree ? null : this.exportParent(part);
        const failed = (part as PartFrameData).passValidate === ValidateStateConsts.FAILED;
        return failed ? null : this.exportFrame(part as PartFrameData);
      })
      .filter((entry) => entry !== null);
    const model = { id: UIDUtil.generate(), length, height, outline, parts };
    // Must come after the parts are built: `exportLeaf` fills the map during that walk, and before
    // it the map has nothing to tell of this plan.
    if (!this.withoutFills.size) return { ...model, isFillNoBudget: false };
    // Compared as numbers, since ids are strings: 9 comes before 10, where a text sort would put
    // 10 first.
    const series = [...this.withoutFills.values()].sort((a, b) => Number(a.id) - Number(b.id));
    const names = series.map(({ label }) => `“${label}”`).join('，');
    const bomTips = `名称为：${names}的系列未开启玻纱CAD算料，模型显示可能不完整！`;
    return { ...model, isFillNoBudget: true, bomTips };
  }

  private exportFrame(frame: PartFrameData): Entry | null {
    const entry = commonOf(frame);
    if (!entry) return null;
    // Sash bars that stay behind when their sash opens come first.
    const still: JsonMap[] = [];
    // A leaf gives at most one entry, any other child as many as it has pieces, hence the
    // flattening.
    const parts = frame.children.flatMap((child): JsonMap[] =>
      child.code === PartCode.LEAF
        ? present([child as PartLeafData], (leaf) => this.exportLeaf(leaf, still))
        : this.exportPieces(child),
    );
    const contour = frame.area && AreaUtil.calculateContour(frame.area);
    // `still` may be spread only now: the walk above has filled it from the sashes, two levels
    // further down.
    return { ...entry, parts: [...still, ...parts], main: frame.main, arcInfo: frame.arcInfo, contour };
  }

  private exportLeaf(leaf: PartLeafData, still: JsonMap[]): Entry | null {
    const { bom } = leaf;
    // Noted before the visibility check, so a hidden leaf counts for the message as long as its
    // frame is exported.
    if (bom?.isFillBudget === NO_FILLS) this.withoutFills.set(bom.id, bom);
    const entry = commonOf(leaf);
    if (!entry) return null;
    const parts = present(leaf.children, (child) =>
      child.code === PartCode.FAN ? this.exportFan(child as PartFanData, still) : this.exportOne(child),
    );
    return { ...entry, parts };
  }

  private exportFan(fan: PartFanData, still: JsonMap[]): Entry | null {
    // A hidden sash ends here, so its staying bars don't reach the frame's list either.
    const entry = commonOf(fan);
    if (!entry) return null;
    const parts: JsonMap[] = [];
    for (const child of fan.children ?? []) {
      // A sash bar without `moveFollow` goes to the frame's list, outside the entry that carries
      // the animation; all other children remain in the sash.
      const stays = PartUtil.CODE_SECTION_FAN.has(child.code) && !(child as PartSectionFanData).moveFollow;
      (stays ? still : parts).push(...this.exportPieces(child));
    }
    const animation = AnimationUtil.retrieveAnimation(fan);
    return { ...entry, openMode: fan.actionMode, parts, ...(animation && { animation }) };
  }

  /** Of a divided part, its pieces. */
  private exportPieces(part: PartData): JsonMap[] {
    // The cast serves only to reach `children`; the part can be of any kind. A divided part gets
    // no entry of its own: with three pieces, one of them hidden, the result is two entries.
    const { children } = part as PartFanData;
    const pieces = SectionUtil.breaked(part) ? children! : [part];
    return present(pieces, (piece) => this.exportOne(piece));
  }

  private exportOne(part: PartData): JsonMap | null {
    const { STICK, TRANSFER, STICK_FAN, SECTION_CORNER, GLASS, YARN, GAUZE, METAL_FRAME, METAL_FAN } = PartCode;
    switch (part.code) {
      case STICK:
      case TRANSFER:
      case STICK_FAN:
        return this.exportParent(part);
      case SECTION_CORNER:
        return exportCornerBar(part as PartSectionCornerData);
      case GLASS:
        return exportGlass(part as PartGlassData);
      case YARN:
      case GAUZE:
        return withProfile(part as PartFillData);
      case METAL_FRAME:
      case METAL_FAN:
        // Hardware without a profile has nothing to draw and is dropped by the caller.
        return (part as PartMetalFrameData).profile && withProfile(part as PartMetalFrameData);
      default:
        // Any other bar is written as a plain one. A code that is no bar at all yields null, so a
        // new kind of part stays out of the model until it gets a case here.
        return PartUtil.SECTIONS.has(part.code) ? exportBar(part as PartSectionData) : null;
    }
  }

  /** Mullions, transfer frames and corner posts with their bars. */
  private exportParent(part: PartData): Entry | null {
    const entry = commonOf(part);
    const { children } = part as PartFanData;
    // Only bars inside a sash are divided by others there.
    const parts =
      part.code === PartCode.STICK_FAN
        ? children?.flatMap((child) => this.exportPieces(child))
        : present(children, (child) => this.exportOne(child));
    return entry && { ...entry, parts: parts ?? [] };
  }
}

/** What comes of each part, leaving out those of which nothing does. */
function present<T extends PartData>(parts: readonly T[] | null, write: (part: T) => JsonMap | null): JsonMap[] {
  // A missing list counts as empty, and the order of the parts is kept.
  return (parts ?? []).map(write).filter((entry) => entry !== null);
}

/**
 * Adding 0 turns a negative zero, which rounding a tiny negative value can leave, into a plain 0.
 */
const round = (value: number): number => MathUtil.float(value, 2) + 0;

/**
 * The one place where visibility is decided. The layout is set after the part's own JSON, so it
 * replaces any `layout` found there.
 */
function commonOf(part: PartData): JsonMap | null {
  return part.layout.visible ? { ...part.toJSONObject(), layout: layoutOf(part.layout) } : null;
}

function layoutOf(layout: LayoutData): JsonMap {
  // A single point is written as the object itself, several as an array, and with none the key
  // `point` is absent.
  const { isArc, points, boundBox } = layout;
  return {
    ...Object.fromEntries(NUMBERS.map((key) => [key, round(layout[key])])),
    isArc,
    ...(points?.length && { point: points.length > 1 ? points : points[0] }),
    ...(boundBox && { boundBox: boundBox.toJSONObject() }),
  };
}

function withProfile(part: PartFillData | PartMetalFrameData): JsonMap | null {
  const entry = commonOf(part);
  const { profile } = part;
  return entry && { ...entry, ...(profile && { profile: profile.toPreview() }) };
}

function exportGlass(glass: PartGlassData): JsonMap | null {
  const entry = withProfile(glass);
  const technics = glass.technics?.toPreview();
  if (!entry) return null;
  // The entry is a fresh object, so this takes the layers out of the export and not out of the
  // glass.
  delete entry.layers;
  return technics ? { ...entry, technics } : entry;
}

function exportBar(section: PartSectionData): JsonMap | null {
  const { profile, colors, sapwood, number } = section;
  // The callback runs only for a bar that has a profile, which is why `profile!` holds inside it.
  return exportSection(section, (entry) => {
    if (profile!.group) return paintMembers(section, entry);
    const own = profile!.materialBDefaultEnabled;
    const color = own ? OWN_COLOR : SapwoodUtil.retrieveColor(sapwood, profile, number);
    // The letter 'd' has no entry in `colorOf`, so a profile with its own colour must hand over
    // its default material directly.
    paint(entry, color, own ? profile!.materialBDefault : colorOf(colors, color));
  });
}

/** A bar with its joints; `finish` colours its profile. */
function exportSection(section: PartSectionData, finish: (profile: Member) => void): JsonMap | null {
  const entry = commonOf(section);
  if (!entry) return null;
  const { profile, lapA, lapB } = section;
  // `finish` gets the very object that is stored in the entry, so what it paints shows up in the
  // export without being returned.
  if (profile) finish((entry.profile = profile.toPreview()) as Member);
  if (lapA) entry.lapA = lapA.toPreview();
  if (lapB) entry.lapB = lapB.toPreview();
  return entry;
}

/** The edge material says which face each member of a combined profile shows. */
function paintMembers({ profile, sapwood, number, colors }: PartSectionData, entry: Member): void {
  const placement = SapwoodUtil.retrieveProfileData(sapwood, profile, number);
  // Without a placement the members keep the preview as it is, uncoloured.
  if (!placement) return;
  const members = (entry.children ?? []) as Member[];
  if (!placement.reverse) {
    // Placement and preview are matched by position; the cut to the number of members keeps
    // `members[i]` from missing when the placement lists more.
    placement.children?.slice(0, members.length).forEach(({ color = '' }, i) => {
      const letter = color.toLowerCase();
      paint(members[i]!, letter, colorOf(colors, letter));
    });
    return;
  }
  const { materialADefaultEnabled, materialADefault, materialBDefaultEnabled, materialBDefault } = profile!;
  // When reversed, the faces come from the profile's own members and not from the placement's
  // children.
  profile!.members.forEach(({ place }, i) => {
    const face = (place.color ?? '').toLowerCase();
    const own = (face === 'a' && materialADefaultEnabled) || (face === 'b' && materialBDefaultEnabled);
    // For example, a member on face 'a' whose default is enabled goes in as 'd'. If 'd' comes
    // back, it gets `materialADefault`; if another letter does, the bar's colours decide.
    const letter = ProfileUtil.reverseChildColor(placement.reverse!, own ? OWN_COLOR : face);
    const material = face === 'a' ? materialADefault : materialBDefault;
    paint(members[i]!, letter, letter === OWN_COLOR ? material : colorOf(colors, letter));
  });
}

function exportCornerBar(section: PartSectionCornerData): JsonMap | null {
  const { profile, sapwood, colors, bale, number } = section;
  return exportSection(section, (entry) => {
    const placement = SapwoodUtil.retrieveProfileData(sapwood, profile, number);
    // Edge material that no longer knows this profile only raises a notice. The export goes on,
    // and with no places to read, the profile or its members fall back to 'a'.
    if (sapwood && !placement) {
      const message = `转角料${bale}的型材已被替换，导致转角料颜色丢失，请修改转角料边材！`;
      ProfileUtil.tip(new NoticeData(section, message, 'info', '导出模型'));
    }
    const paintAs = (member: Member, place: { color?: string } | null | undefined): void => {
      // `||` and not `??`, so an empty colour falls back to 'a' as well as a missing one.
      const letter = (place?.color || 'a').toLowerCase();
      paint(member, letter, colorOf(colors, letter));
    };
    // A combined profile with edge material is coloured through its members alone; in the other
    // cases the profile as a whole gets a colour too.
    if (!sapwood || !profile!.group) paintAs(entry, placement);
    // Without edge material the members' own places in the profile say which face they show.
    const places = sapwood ? placement?.children : profile!.members.map(({ place }) => place);
    ((entry.children ?? []) as Member[]).forEach((member, i) => paintAs(member, places?.[i]));
  });
}

/**
 * The letter is written even when no material is found for it; `material` is then left as the
 * preview had it.
 */
function paint(member: Member, color: string, material: MaterialData | null | undefined): void {
  member.color = color;
  if (material) member.material = material.toPreview();
}

/**
 * Expects a lower-case letter, which the callers that read one from a place see to. Any letter but
 * these three gives null, as does a bar without colours.
 */
function colorOf(colors: ColorData | null, letter: string): MaterialData | null {
  return letter === 'a' || letter === 'b' || letter === 'z' ? (colors?.[letter] ?? null) : null;
}
