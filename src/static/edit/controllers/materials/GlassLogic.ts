import { ProfileUtil } from '@edit/calculation/profiles/ProfileUtil';
import type { ProfileGlassData } from '@edit/catalog/resources/ProfileGlassData';
import type { SchemeGlassData } from '@edit/catalog/resources/SchemeGlassData';
import type { TechnicsData } from '@edit/catalog/resources/TechnicsData';
import type { TemplateLayerData } from '@edit/catalog/templates/TemplateLayerData';
import { ChangeAllGlassesCommand } from '@edit/details/ChangeAllGlassesCommand';
import { ChangeAllTechnicsCommand } from '@edit/details/ChangeAllTechnicsCommand';
import { ChangeFillRailFillsCommand, type RailFill } from '@edit/details/ChangeFillRailFillsCommand';
import { ChangeFillRailGlassCommand } from '@edit/details/ChangeFillRailGlassCommand';
import { ChangeFillRailGlassSchemeCommand } from '@edit/details/ChangeFillRailGlassSchemeCommand';
import { ChangeFillRailTechnicsCommand } from '@edit/details/ChangeFillRailTechnicsCommand';
import { ChangeGlassFillsCommand, type GlassFill } from '@edit/details/ChangeGlassFillsCommand';
import { GlassChangeCommand } from '@edit/details/GlassChangeCommand';
import { GlassSchemeChangeCommand } from '@edit/details/GlassSchemeChangeCommand';
import { TechnicsChangeCommand } from '@edit/details/TechnicsChangeCommand';
import type { FillRail } from '@edit/document/parts/FillRail';
import type { LayerData } from '@edit/document/parts/LayerData';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { Command } from '@edit/framework/commands/Command';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { FillLoadBitmapCommand } from '@edit/server/loaders/FillLoadBitmapCommand';
import { GlassListLoadDataCommand } from '@edit/server/loaders/GlassListLoadDataCommand';
import { runLoads } from '@edit/server/loaders/runLoads';
import { TechnicsLoadBitmapCommand } from '@edit/server/loaders/TechnicsLoadBitmapCommand';
import { TechnicsTypeLoadDataCommand } from '@edit/server/loaders/TechnicsTypeLoadDataCommand';
import { ChoiceLogic } from './ChoiceLogic';

/** Panes, make-ups and processing of glass. */
export class GlassLogic extends ChoiceLogic {
  private readonly chooser = new Refresh(RefreshStage.PANELS, () => this.views.resFills?.updateLayers());

  /** @param layerIndex of the pane to begin with, from 1; -1 for the processing */
  displayView(show: boolean, data: object | null = null, layerIndex = 1): void {
    this.logics.design.displayView(this.views.resFills, show);
    this.views.resFills?.setData(show ? data : null, layerIndex);
  }

  /** The chooser follows a glass that has got another make-up. */
  updateLayers(): void {
    this.chooser.ask();
  }

  // --- what is offered ---

  /** Whether all glass that a pane may be made of is loaded. */
  hasPanes({ optionIDs }: TemplateLayerData): boolean {
    return optionIDs.every((id) => ProfileUtil.retrieveGlass(id));
  }

  loadPanes({ optionIDs }: TemplateLayerData): Promise<void> {
    const missing = optionIDs.filter((id) => !ProfileUtil.retrieveGlass(id));
    return runLoads(missing.length ? [new GlassListLoadDataCommand(null, missing)] : []);
  }

  /** By which processing is looked for. */
  loadTechnicsTypes(): Promise<void> {
    return runLoads(this.config.technics.typeListLoaded ? [] : [new TechnicsTypeLoadDataCommand()]);
  }

  // --- changes ---

  /** @param fills what was chosen in one go, one step of the history */
  changeGlassFills(fills: readonly GlassFill[]): void {
    this.chooseLoaded(picturesOf(fills), () => new ChangeGlassFillsCommand(fills));
  }

  /** The same for a piece of a divided glass. */
  changeRailFills(fills: readonly RailFill[]): void {
    this.chooseLoaded(picturesOf(fills), () => new ChangeFillRailFillsCommand(fills));
  }

  /** @param useAll for all glass that is offered it */
  changeGlassScheme(part: PartGlassData, scheme: SchemeGlassData, useAll: boolean): void {
    this.choose(new GlassSchemeChangeCommand(part, scheme, useAll), () => this.updateLayers());
  }

  changeFillRailGlassScheme(rail: FillRail, scheme: SchemeGlassData): void {
    this.choose(new ChangeFillRailGlassSchemeCommand(rail, scheme), () => this.updateLayers());
  }

  changeGlass(layer: LayerData, profile: ProfileGlassData): void {
    this.choose(new GlassChangeCommand(layer, profile));
  }

  /** @param layerIndex of the pane, from 1 */
  changeAllGlasses(profile: ProfileGlassData, layerIndex: number): void {
    this.choose(new ChangeAllGlassesCommand(profile, layerIndex));
  }

  changeTechnics(part: PartGlassData, technics: TechnicsData): void {
    this.choose(new TechnicsChangeCommand(part, technics));
  }

  changeAllTechnics(technics: TechnicsData): void {
    this.choose(new ChangeAllTechnicsCommand(technics));
  }

  /**
   * @param layerIndex of the pane, from 1
   * @param railIndex of the piece, from 1
   */
  changeFillRailGlass(leaf: PartLeafData, profile: ProfileGlassData, layerIndex: number, railIndex: number): void {
    this.choose(new ChangeFillRailGlassCommand(leaf, profile, layerIndex, railIndex));
  }

  changeFillRailTechnics(leaf: PartLeafData, technics: TechnicsData, railIndex: number): void {
    this.choose(new ChangeFillRailTechnicsCommand(leaf, technics, railIndex));
  }
}

const picturesOf = (fills: readonly (GlassFill | RailFill)[]): Command[] =>
  fills.map((fill) =>
    fill.type === 'technics' ? new TechnicsLoadBitmapCommand(fill.technics) : new FillLoadBitmapCommand(fill.profile),
  );
