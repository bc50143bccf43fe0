import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { SapwoodType } from '@edit/codes/SapwoodType';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { Logger } from '@edit/framework/messages/Logger';

const { FRAME_OUTSIDE, FRAME_FAN, FRAME_TRANSFER } = SapwoodType;
const { SECTION_FRAME, SECTION_STICK, SECTION_CORNER, SECTION_CORNER_ACCESS, SECTION_SILL } = PartCode;

/** In which kind of edge material a bar has to stand. */
const KINDS: Readonly<Record<string, number>> = {
  [PartCode.SECTION_BATTEN]: FRAME_FAN,
  [PartCode.SECTION_FAN]: FRAME_FAN,
  [PartCode.SECTION_FAN_ACCESS]: FRAME_FAN,
  [PartCode.SECTION_STICK_FAN]: FRAME_FAN,
  [PartCode.SECTION_STICK_FAN_ACCESS]: FRAME_FAN,
  [PartCode.SECTION_STICK_FAN_BATTEN]: FRAME_FAN,
  [PartCode.SECTION_TRANSFER]: FRAME_TRANSFER,
  [PartCode.SECTION_TRANSFER_ACCESS]: FRAME_TRANSFER,
  [SECTION_FRAME]: FRAME_OUTSIDE,
  [PartCode.SECTION_FRAME_ACCESS]: FRAME_OUTSIDE,
  [SECTION_STICK]: FRAME_OUTSIDE,
  [PartCode.SECTION_STICK_ACCESS]: FRAME_OUTSIDE,
};

const MISSING: Readonly<Record<number, string>> = {
  [FRAME_OUTSIDE]: '没有找到框外边材',
  [FRAME_TRANSFER]: '没有找到转换框边材',
  [FRAME_FAN]: '没有找到框扇边材',
};

/** What an edge keeps for a kind: the material, or false for none. All kinds but the first keep it by track. */
type Found = SapwoodData | false;

/**
 * Gives every bar and fill the edge material of the profiles that it stands with, and marks the frames of those that
 * find none. The calculation places bars by it.
 */
export class ProjectVaildateSapwoodCommand extends DWCommand {
  /** Edges without an edge material: a part on each, and what it lacks. */
  readonly missing = new Map<string, { readonly part: PartData; readonly reason: string }>();
  private passed = false;
  /** Parts of groups that were found to have no edge material. */
  private readonly flagged = new Set<PartData>();

  constructor(readonly project: ProjectData) {
    super({ revokable: false });
  }

  get success(): boolean {
    return this.passed;
  }

  override processExecute(): void {
    for (const module of this.project.modules) module.passValidate = ValidateStateConsts.PASSED;
    this.passed = this.validateSapwoods();
  }

  validateSapwoods(): boolean {
    const { project } = this;
    this.missing.clear();
    this.flagged.clear();
    for (const edge of project.edges.toArray()) edge.sapwoods = {};
    const bars = project.partsOf(PartUtil.SECTIONS).filter((part) => part.code !== SECTION_SILL);
    const fills = project.partsOf(PartUtil.FILLS);
    for (const bar of bars) bar.sapwood = null;
    if (!bars.length && !fills.length) return false;

    const fillsPass = fills.map((fill) => this.validateFill(fill)).every(Boolean);
    // From the glass outward: a bar takes the material of the group that it was first found in.
    const barsPass = bars
      .filter((bar) => !bar.isself && bar.code !== SECTION_CORNER)
      .sort((a, b) => b.priority - a.priority || a.track - b.track)
      .map((bar) => this.validatePartSapwood(bar))
      .every(Boolean);
    return fillsPass && barsPass;
  }

  private validateFill(fill: PartFillData): boolean {
    const { bom, product, track } = fill;
    const ids: Record<string, string | null> = {};
    const edges = fill.area?.edges ?? [];
    edges.forEach((edge, i) => {
      const sapwood = SapwoodUtil.retrieveDataByEdge(edge, bom, product, track, FRAME_FAN);
      ids[i] = sapwood?.id ?? null;
      if (sapwood) slots(edge, FRAME_FAN)[track] = sapwood;
      else {
        this.emptyEdgeSapwood(edge, track, FRAME_FAN);
        this.logMissing(fill, edge, track, FRAME_FAN);
      }
    });
    fill.sapwoodIDs = ids;
    const bare = isPart(fill, PartCode.GAUZE) ? [] : edges.filter((_edge, i) => !ids[i]);
    for (const edge of bare) this.fail(fill, edge, FRAME_FAN);
    return !bare.length;
  }

  /** Whether the bar has an edge material, or needs none. */
  validatePartSapwood(part: PartSectionData): boolean {
    const { edge, bom, track, code } = part;
    const kind = KINDS[code] ?? 0;
    const shared = this.findShared(part, kind);
    if (shared) {
      const takes = ({ profile }: PartSectionData): boolean => !profile || SapwoodUtil.containsProfile(shared, profile);
      const bars = PartUtil.retrieveSapwoodParts(edge, track, kind).filter((each) => isPart(each, PartUtil.SECTIONS));
      for (const bar of bars.filter(takes)) this.updatePartSapwood(track, kind, bar, shared, edge);
    } else if (!part.sapwood) {
      if (code === SECTION_CORNER_ACCESS) return true;
      const own = isMain(part) ? SapwoodUtil.retrieveDataByPartLax(part, bom, track, kind) : null;
      if (own) this.updatePartSapwood(track, kind, part, own, edge);
      else if (part.profile) this.markMissing(part, kind);
    }
    if (part.sapwood || !part.profile) {
      if (Logger.debug) Logger.log(`${part}，边材：${part.sapwood}`);
      return true;
    }
    this.fail(part, edge, kind);
    return false;
  }

  /** The material of all that stands on the bar's edge. Accessories of a corner post may go with the post. */
  private findShared(part: PartSectionData, kind: number): SapwoodData | null {
    const { edge, bom, product, track, code } = part;
    const sapwood = edge && SapwoodUtil.retrieveDataByEdge(edge, bom, product, track, kind);
    if (sapwood || part.sapwood || code !== SECTION_CORNER_ACCESS) return sapwood;
    return SapwoodUtil.retrieveCornerByPart(part, bom, track);
  }

  private markMissing(part: PartSectionData, kind: number): void {
    const { edge, track } = part;
    const group = PartUtil.retrieveSapwoodParts(edge, track, kind);
    const isKnown = isMain(part) && this.flagged.has(part) && group.filter(hasProfile).length === 1;
    if (!isKnown && edge) {
      this.emptyEdgeSapwood(edge, track, kind);
      for (const each of group) this.flagged.add(each);
    }
    this.logMissing(part, edge, track, kind);
  }

  /** @param edge whose record is kept too, for a part that lies on it; with force for any part */
  updatePartSapwood(
    track: number,
    kind: number,
    part: PartSectionData,
    sapwood: SapwoodData | null,
    edge: EdgeData | null = null,
    force = false,
  ): void {
    part.sapwood = sapwood;
    const own = part.edge;
    if (!own || !sapwood || (own !== edge && !force)) return;
    const type = sapwood.type || kind;
    if (type === FRAME_OUTSIDE) own.sapwoods[FRAME_OUTSIDE] = sapwood;
    else if (slots(own, type)[track] !== false) slots(own, type)[track] = sapwood;
  }

  emptyEdgeSapwood(edge: EdgeData, track: number, kind: number): void {
    edge.sapwoods.hasEmpty = true;
    if (kind === FRAME_OUTSIDE) edge.sapwoods[FRAME_OUTSIDE] = false;
    else slots(edge, kind)[track] = false;
  }

  private fail(part: PartFillData | PartSectionData, edge: EdgeData | null, kind: number): void {
    if (part.frame) part.frame.passValidate = ValidateStateConsts.FAILED;
    const place = `${edge?.id} ${kind}`;
    if (this.missing.has(place)) return;
    const profiles = edge ? SapwoodUtil.retrieveProfilesByEdge(edge, part.track, kind) : [];
    const names = [...new Set(profiles.map(({ label }) => label))].join('、');
    this.missing.set(place, { part, reason: `${MISSING[kind] ?? '没有找到边材'}，厂家没有这种型材组合：${names}` });
  }

  private logMissing(part: PartData, edge: EdgeData | null, track: number, kind: number): void {
    if (!Logger.debug) return;
    const profiles = edge ? SapwoodUtil.retrieveProfilesByEdge(edge, track, kind) : [];
    Logger.log(`${part}，${MISSING[kind] ?? ''}，所在型材组为：\n\t${profiles.join('\n\t')}`);
  }
}

/** It may have a material by itself, whatever else stands on its edge. */
const isMain = ({ code }: PartData): boolean => code === SECTION_FRAME || code === SECTION_STICK;

const hasProfile = (part: PartData): boolean => ProfileUtil.retrieveSapwoodProfileByPart(part) !== null;

function slots(edge: EdgeData, kind: number): Record<number, Found> {
  return (edge.sapwoods[kind] ??= {}) as Record<number, Found>;
}
