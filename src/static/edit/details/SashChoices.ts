import type { ProfileGlassData } from '@edit/catalog/resources/ProfileGlassData';
import type { ProfileMetalPackData } from '@edit/catalog/resources/ProfileMetalPackData';
import type { SchemeGlassData } from '@edit/catalog/resources/SchemeGlassData';
import type { TechnicsData } from '@edit/catalog/resources/TechnicsData';
import type { TemplateYarnData } from '@edit/catalog/templates/TemplateYarnData';
import { PartCode } from '@edit/document/codes/PartCode';
import type { PartFanData } from '@edit/document/parts/PartFanData';
import type { PartGauzeData } from '@edit/document/parts/PartGauzeData';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import { PartGlassHoleData } from '@edit/document/parts/PartGlassHoleData';
import type { PartMetalFanData } from '@edit/document/parts/PartMetalFanData';
import type { PartYarnData } from '@edit/document/parts/PartYarnData';
import { childrenOf, isPart } from '@edit/document/parts/kinds';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { GlassSchemeUtil } from './GlassSchemeUtil';
import { hasOption } from './OfferedChangeCommand';

const PACK = 2;
/** Place of hardware that stands on no bar. */
const UNPLACED = '-1';

/**
 * What the user has chosen for a sash, taken over by the one that replaces it. What was the default of the old design
 * gives way to that of the new one.
 */
export class SashChoices {
  private readonly takeOvers: ((fan: PartFanData) => void)[] = [];

  /**
   * @param all defaults, too, and also what is no longer offered: for the same design after the catalog has changed it
   * @param divided several sashes take its place: rails across it end with it
   */
  constructor(
    readonly fan: PartFanData,
    private readonly all: boolean,
    divided = false,
  ) {
    const fill = PartUtil.retrieveFillInFan(fan);
    if (isPart(fill, PartCode.GLASS)) this.noteGlass(fill);
    else if (isPart(fill, PartCode.YARN)) this.noteYarn(fill);
    else if (isPart(fill, PartCode.GAUZE)) this.noteGauze(fill);
    for (const metal of childrenOf(fan, PartCode.METAL_FAN)) this.noteMetal(metal);
    if (!divided) this.noteRails();
  }

  giveTo(fan: PartFanData): void {
    for (const takeOver of this.takeOvers) takeOver(fan);
  }

  private noteGlass(old: PartGlassData): void {
    const { all } = this;
    const { glass, holeInfo, isDefaultGlass, isDefaultTechnics, layers, technics } = old;
    const scheme = all || !isDefaultGlass ? glass : null;
    const processing = all || !isDefaultTechnics ? technics : null;
    const panes = (layers ?? []).filter(({ profileID, template }) => all || profileID !== template?.defaultID);
    const profiles = new Map(panes.map(({ index, profile }) => [index, profile]));
    this.takeOvers.push((fan) => {
      const fill = PartUtil.retrieveFillInFan(fan);
      if (isPart(fill, PartCode.GLASS)) this.giveGlass(fill, scheme, processing, profiles, holeInfo);
    });
  }

  private giveGlass(
    fill: PartGlassData,
    scheme: SchemeGlassData | null,
    technics: TechnicsData | null,
    panes: ReadonlyMap<number, ProfileGlassData | null>,
    holes: readonly PartGlassHoleData[],
  ): void {
    const { all } = this;
    if (scheme && (all || hasOption(fill.temGlass?.optionGlasses, scheme))) GlassSchemeUtil.applyTo(fill, scheme);
    if (technics && (all || hasOption(fill.glass?.optionTechnicses, technics))) fill.technics = technics;
    for (const layer of fill.layers ?? []) {
      const pane = panes.get(layer.index);
      if (pane && (all || hasOption(layer.template?.options, pane))) layer.profile = pane;
    }
    fill.holeInfo = holes.map((hole) => {
      const moved = new PartGlassHoleData(fill);
      moved.init({ ...hole.toObject() });
      return moved;
    });
  }

  private noteYarn({ profile, profileID, template }: PartYarnData): void {
    const isDefault = profileID === (template as TemplateYarnData | null)?.defaultID;
    if (!profile || (isDefault && !this.all)) return;
    this.takeOvers.push((fan) => {
      const fill = PartUtil.retrieveFillInFan(fan);
      if (!isPart(fill, PartCode.YARN)) return;
      const { optionYarns } = (fill.template ?? {}) as Partial<TemplateYarnData>;
      if (this.all || hasOption(optionYarns, profile)) Object.assign(fill, { profile, label: profile.label });
    });
  }

  private noteGauze({ profile, profileID, temGauze }: PartGauzeData): void {
    if (!profile || (profileID === temGauze?.defaultID && !this.all)) return;
    this.takeOvers.push((fan) => {
      const fill = PartUtil.retrieveFillInFan(fan);
      if (isPart(fill, PartCode.GAUZE) && (this.all || hasOption(fill.temGauze?.optionGauzes, profile)))
        fill.profile = profile;
    });
  }

  private noteMetal(old: PartMetalFanData): void {
    const { all } = this;
    const { metalPackUpdateTime, number, offsetDefault, orient, position, temMetal, type } = old;
    const isDefault = position === UNPLACED || !temMetal || old.profileID === temMetal.defaultID;
    const profile = all || !isDefault ? old.profile : null;
    const height = offsetDefault ? null : old.offset;
    if (!profile && height === null) return;
    this.takeOvers.push((fan) => {
      const beside = childrenOf(fan, PartCode.METAL_FAN).filter(
        (each) => each.position === position && each.orient === orient && each.type === type,
      );
      // Products may number the same piece differently.
      const metal = beside.find((each) => each.number === number) ?? (beside.length === 1 ? beside[0] : undefined);
      if (!metal) return;
      if (height !== null) metal.offset = height;
      if (!profile || !(all || metal.temMetal?.optionIDs.includes(profile.id))) return;
      metal.profile = profile;
      if (metal.type === PACK)
        metal.metalPackUpdateTime = all ? metalPackUpdateTime : (profile as ProfileMetalPackData).updateTime;
    });
  }

  /** A divided fill stays divided, with what each piece is made of. */
  private noteRails(): void {
    const { fillRails, rail, strutRails, type } = this.fan;
    if (!fillRails?.length) return;
    this.takeOvers.push((fan) => {
      if (fan.type !== type) return;
      Object.assign(fan, { rail, strutRails, fillRails });
      for (const piece of [...fillRails, ...(strutRails ?? [])]) piece.fan = fan;
    });
  }
}
