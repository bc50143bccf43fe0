import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import type { TemplateYarnData } from '@edit/catalog/templates/TemplateYarnData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { LayerUtil } from '@edit/document/fills/LayerUtil';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartGauzeData } from '@edit/document/fills/PartGauzeData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import { assign } from '@edit/framework/records/assign';
import { hasOption } from '../parts/OfferedChangeCommand';
import { GlassSchemeUtil } from './GlassSchemeUtil';

/** Keeps glass that the shop no longer has, for the check to name. Another one would be made without a word. */
function withdrawnGlass({ glassID, label, layers, numLayers, thickness }: PartGlassData) {
  const panes = layers?.map((layer) => layer.toJSONObject());
  return (heir: PartGlassData): void => {
    if (!glassID) return;
    heir.layers = LayerUtil.createDatas(panes, heir);
    assign(heir, { glassID, label, numLayers, thickness });
  };
}

/**
 * Keeps what the user has chosen for a fill, for the one that replaces it. A default of the old design gives way to
 * that of the new one.
 */
export class FillChoices {
  private readonly takeOver: ((fill: PartFillData) => void) | null = null;

  /** @param all defaults, too, and also what is no longer offered: for the same design after the catalog has changed it */
  constructor(
    private readonly fill: PartFillData,
    private readonly all: boolean,
  ) {
    if (isPart(fill, PartCode.GLASS)) this.takeOver = this.noteGlass(fill);
    else if (isPart(fill, PartCode.YARN)) this.takeOver = this.noteYarn(fill);
    else if (isPart(fill, PartCode.GAUZE)) this.takeOver = this.noteGauze(fill);
  }

  get code(): string {
    return this.fill.code;
  }

  /** Fills of another kind have choices of their own. */
  giveTo(heir: PartFillData): void {
    if (heir.code !== this.code) return;
    heir.cancle = this.fill.cancle;
    if (this.all) heir.visible = this.fill.visible;
    this.takeOver?.(heir);
  }

  private noteGlass(old: PartGlassData): (fill: PartFillData) => void {
    const { all } = this;
    const { glass, holeInfo, isDefaultGlass, isDefaultTechnics, layers, technics } = old;
    const scheme = all || !isDefaultGlass ? glass : null;
    const processing = all || !isDefaultTechnics ? technics : null;
    const panes = (layers ?? []).filter(({ profileID, template }) => all || profileID !== template?.defaultID);
    const profiles = new Map(panes.map(({ index, profile }) => [index, profile]));
    const withdrawn = all && !glass ? withdrawnGlass(old) : null;
    return (fill) => {
      withdrawn?.(fill as PartGlassData);
      this.giveGlass(fill as PartGlassData, scheme, processing, profiles, holeInfo);
    };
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

  private noteYarn({ label, profile, profileID, template }: PartYarnData): ((fill: PartFillData) => void) | null {
    const isDefault = profileID === (template as TemplateYarnData | null)?.defaultID;
    if (!profile && profileID && this.all) return (fill) => assign(fill, { profileID, label });
    if (!profile || (isDefault && !this.all)) return null;
    return (fill) => {
      const { optionYarns } = (fill.template ?? {}) as Partial<TemplateYarnData>;
      if (this.all || hasOption(optionYarns, profile)) assign(fill, { profile, label: profile.label });
    };
  }

  private noteGauze({ profile, profileID, temGauze }: PartGauzeData): ((fill: PartFillData) => void) | null {
    if (!profile && profileID && this.all) return (fill) => assign(fill, { profileID });
    if (!profile || (profileID === temGauze?.defaultID && !this.all)) return null;
    return (fill) => {
      const mesh = fill as PartGauzeData;
      if (this.all || hasOption(mesh.temGauze?.optionGauzes, profile)) mesh.profile = profile;
    };
  }
}
