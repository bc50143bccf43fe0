import type { ProfileGauzeData } from '@edit/catalog/materials/ProfileGauzeData';
import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import type { ProfileYarnData } from '@edit/catalog/materials/ProfileYarnData';
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import type { TemplateLayerData } from '@edit/catalog/templates/TemplateLayerData';
import type { TemplateYarnData } from '@edit/catalog/templates/TemplateYarnData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { LayerData } from '@edit/document/fills/LayerData';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { FillRail } from '@edit/document/rails/FillRail';
import type { GlassFill } from '@edit/edits/fills/ChangeGlassFillsCommand';
import type { RailFill } from '@edit/edits/rails/ChangeFillRailFillsCommand';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** What can be put into an opening: panes, processing, screens and meshes. */
export type Fill = ProfileGlassData | ProfileYarnData | ProfileGauzeData | TechnicsData;

/** One thing to be chosen, by the pictures below it. */
export interface FillTab {
  readonly kind: 'layer' | 'technics' | 'yarn' | 'gauze';
  readonly label: string;
  /** Of the pane, from 1; that of the processing is -1. */
  readonly index: number;
  readonly layer?: LayerData;
  readonly present: Fill | null;
  readonly chosen: Fill | null;
}

const TITLES = { layer: '请选择玻璃', technics: '请选择玻璃工艺', yarn: '请选择纱网', gauze: '请选择防盗网' };
const DIGITS = '一二三四五六七八九十';
/** Stands for every type of processing. */
const ALL = '-1';

const isRail = (part: PartFillData | FillRail | null): part is FillRail => part?.code === 'fillRail';

/** What goes into an opening, or into one piece of a fill that rails divide. Nothing is changed before it is confirmed. */
export class FillChoice {
  part: PartFillData | FillRail | null = null;
  tabs: readonly FillTab[] = [];
  /** The open tab. */
  place = 0;
  /** For all openings at once; it stays as it was for the next part. */
  useAll = false;
  /** All openings have just got the make-up. Those that had it before keep their panes, unless others are chosen. */
  private isSpread = false;
  /** The make-up that the glass was shown with. */
  private former: SchemeGlassData | null = null;
  /** The type of processing that is listed. */
  type = ALL;
  keyword = '';
  types: readonly { id: string; label: string }[] = [];
  /** Whether the list is still loading. */
  loading = false;

  /** @param layerIndex of the pane to begin with, -1 for the processing; by default the first one */
  setData(part: object | null, layerIndex = 1): void {
    this.part = part as FillChoice['part'];
    this.isSpread = false;
    this.former = this.scheme;
    this.tabs = this.createTabs();
    this.type = ALL;
    this.open(this.tabs.findIndex(({ index }) => index === layerIndex));
  }

  /** To be called when the glass has got another make-up. */
  updateLayers(): void {
    if (!this.isGlass) return;
    const index = this.tab?.index;
    this.tabs = this.createTabs();
    this.open(this.tabs.findIndex((tab) => tab.index === index));
  }

  get rail(): FillRail | null {
    return isRail(this.part) ? this.part : null;
  }

  /** The fill itself or, for a piece of a divided one, the fill of its sash. */
  private get fill(): PartFillData | null {
    return isRail(this.part) ? PartUtil.retrieveFillInFan(this.part.fan) : this.part;
  }

  /** What has panes: a glass, or a piece of a divided one. */
  private get glazed(): PartGlassData | FillRail | null {
    if (!this.isGlass) return null;
    return isPart(this.part, PartCode.GLASS) ? this.part : this.rail;
  }

  get isGlass(): boolean {
    return isPart(this.fill, PartCode.GLASS);
  }

  get tab(): FillTab | null {
    return this.tabs[this.place] ?? null;
  }

  get title(): string {
    return TITLES[this.tab?.kind ?? 'layer'];
  }

  /** Empty where a choice counts for one piece only. */
  get allLabel(): string {
    if (this.rail) return '';
    return this.tab?.kind === 'layer' ? '应用到同一层所有位置' : '应用到所有位置';
  }

  // --- what is offered ---

  private createTabs(): FillTab[] {
    const { fill, glazed, part } = this;
    if (isPart(fill, PartCode.YARN, PartCode.GAUZE) && !(this.rail && fill.code === PartCode.GAUZE)) {
      const present = part!.profile as Fill | null;
      return [{ kind: fill.code as 'yarn' | 'gauze', label: '', index: 0, present, chosen: present }];
    }
    if (!glazed) return [];
    const { layers, technics } = glazed;
    const panes = (layers ?? []).map((layer): FillTab => {
      const { index, profile } = layer;
      const label = `第${DIGITS[index - 1] ?? index}层`;
      return { kind: 'layer', label, index, layer, present: profile, chosen: profile };
    });
    return [...panes, { kind: 'technics', label: '玻璃工艺', index: -1, present: technics, chosen: technics }];
  }

  get schemes(): readonly SchemeGlassData[] {
    return (isPart(this.fill, PartCode.GLASS) && this.fill.temGlass?.optionGlasses) || [];
  }

  /** The present make-up of the glass. */
  get scheme(): SchemeGlassData | null {
    return this.glazed?.glass ?? null;
  }

  /** What the make-up says of the open tab's pane. */
  private get pane(): TemplateLayerData | null {
    return this.scheme?.layers?.find(({ index }) => index === this.tab?.index) ?? null;
  }

  get items(): readonly Fill[] {
    const { fill, loading, tab } = this;
    if (!tab || loading) return [];
    if (isPart(fill, PartCode.YARN)) return (fill.template as TemplateYarnData | null)?.optionYarns ?? [];
    if (isPart(fill, PartCode.GAUZE)) return fill.temGauze?.optionGauzes ?? [];
    if (tab.kind === 'layer') return this.pane?.options ?? [];
    return (this.scheme?.optionTechnicses ?? []).filter(
      ({ basicType, label }) => (this.type === ALL || basicType === this.type) && label.includes(this.keyword),
    );
  }

  // --- choosing ---

  /** Shows a tab when its list is loaded. */
  open(place: number): void {
    this.place = Math.max(place, 0);
    const { glass } = ReferLogics.instance;
    const { pane, tab } = this;
    this.loading = false;
    if (tab?.kind === 'technics') {
      const { technics } = DWConfig.instance;
      this.types = technics.typeList;
      void glass.loadTechnicsTypes().then(() => (this.types = technics.typeList));
    }
    if (tab?.kind !== 'layer' || !pane || glass.hasPanes(pane)) return;
    this.loading = true;
    void glass.loadPanes(pane).then(() => {
      if (this.tab === tab) this.loading = false; // else another one is open by now
    });
  }

  choose(item: Fill): void {
    this.tabs = this.tabs.map((tab, place) => (place === this.place ? { ...tab, chosen: item } : tab));
  }

  /** Changes the make-up at once, since the panes to choose depend on it. */
  changeScheme(scheme: SchemeGlassData): void {
    const { glass } = ReferLogics.instance;
    const { part } = this;
    if (scheme === this.scheme) return;
    if (isPart(part, PartCode.GLASS)) {
      this.isSpread = this.useAll;
      glass.changeGlassScheme(part, scheme, this.useAll);
    } else if (isRail(part) && part.fan?.leaf) glass.changeFillRailGlassScheme(part, scheme);
  }

  /** Tells the user, on leaving without confirming, that the changed make-up stays. */
  get remains(): string {
    const { former, scheme } = this;
    return scheme && scheme !== former ? `玻璃方案已改为“${scheme.label}”，不需要时请撤销！` : '';
  }

  submit(): void {
    const { tab } = this;
    if (this.isGlass) this.submitGlass();
    else if (tab?.chosen && tab.kind === 'yarn') this.submitYarn(tab, tab.chosen as ProfileYarnData);
    else if (tab?.chosen && tab.kind === 'gauze') {
      const { gauze } = ReferLogics.instance;
      const profile = tab.chosen as ProfileGauzeData;
      if (this.useAll) gauze.changeAllGauzes(profile);
      else if (profile !== tab.present && isPart(this.part, PartCode.GAUZE)) gauze.changeGauze(this.part, profile);
    }
  }

  private submitYarn({ present }: FillTab, profile: ProfileYarnData): void {
    const { yarn } = ReferLogics.instance;
    const leaf = this.rail?.fan?.leaf;
    if (this.rail) {
      if (leaf && profile !== present) yarn.changeFillRailYarns(leaf, profile, this.rail.index);
    } else if (this.useAll) yarn.changeAllYarns(profile);
    else if (profile !== present && isPart(this.part, PartCode.YARN)) yarn.changeYarn(this.part, profile);
  }

  private submitGlass(): void {
    const { glass } = ReferLogics.instance;
    const { part, rail } = this;
    const useAll = this.useAll && !rail;
    const wanted = this.tabs.filter(
      ({ chosen, present }) => chosen && ((useAll && !this.isSpread) || chosen !== present),
    );
    if (!wanted.length) return;
    const leaf = rail?.fan?.leaf;
    if (isPart(part, PartCode.GLASS)) {
      const fills = wanted.map(({ chosen, index, layer }): GlassFill => {
        if (layer) return { type: 'layer', layer, profile: chosen as ProfileGlassData, index, useAll };
        return { type: 'technics', part, technics: chosen as TechnicsData, useAll };
      });
      glass.changeGlassFills(fills);
    } else if (leaf) {
      const railIndex = rail.index;
      const fills = wanted.map(({ chosen, index, layer }): RailFill => {
        if (layer) return { type: 'layer', leaf, profile: chosen as ProfileGlassData, layerIndex: index, railIndex };
        return { type: 'technics', leaf, technics: chosen as TechnicsData, railIndex };
      });
      glass.changeRailFills(fills);
    }
  }
}
