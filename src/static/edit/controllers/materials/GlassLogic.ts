/*
 * Turns choices made in the fill chooser into commands and sends them through `choose`, which asks
 * first if the user has changed the lists or prices by hand. Choices made in one go pass through
 * `chooseLoaded` instead, so that their pictures are there before the command is built. The
 * loaders fetch only what the catalogue lacks and are meant to be awaited before the chooser
 * offers it. Indices of panes and pieces count from 1 and are handed on unchanged.
 */
import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import type { TemplateLayerData } from '@edit/catalog/templates/TemplateLayerData';
import type { LayerData } from '@edit/document/fills/LayerData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { FillRail } from '@edit/document/rails/FillRail';
import { ChangeAllGlassesCommand } from '@edit/edits/fills/ChangeAllGlassesCommand';
import { ChangeAllTechnicsCommand } from '@edit/edits/fills/ChangeAllTechnicsCommand';
import { ChangeGlassFillsCommand, type GlassFill } from '@edit/edits/fills/ChangeGlassFillsCommand';
import { GlassChangeCommand } from '@edit/edits/fills/GlassChangeCommand';
import { GlassSchemeChangeCommand } from '@edit/edits/fills/GlassSchemeChangeCommand';
import { TechnicsChangeCommand } from '@edit/edits/fills/TechnicsChangeCommand';
import { ChangeFillRailFillsCommand, type RailFill } from '@edit/edits/rails/ChangeFillRailFillsCommand';
import { ChangeFillRailGlassCommand } from '@edit/edits/rails/ChangeFillRailGlassCommand';
import { ChangeFillRailGlassSchemeCommand } from '@edit/edits/rails/ChangeFillRailGlassSchemeCommand';
import { ChangeFillRailTechnicsCommand } from '@edit/edits/rails/ChangeFillRailTechnicsCommand';
import type { Command } from '@edit/framework/commands/Command';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { FillLoadBitmapCommand } from '@edit/server/materials/FillLoadBitmapCommand';
import { GlassListLoadDataCommand } from '@edit/server/materials/GlassListLoadDataCommand';
import { TechnicsLoadBitmapCommand } from '@edit/server/materials/TechnicsLoadBitmapCommand';
import { TechnicsTypeLoadDataCommand } from '@edit/server/materials/TechnicsTypeLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';
import { ChoiceLogic } from './ChoiceLogic';

/** Panes, make-ups and processing of glass. */
export class GlassLogic extends ChoiceLogic {
  /**
   * Redrawing is asked for through this one refresh, in the stage for panels, rather than done
   * inside the caller's change.
   */
  private readonly chooser = new Refresh(RefreshStage.PANELS, () => this.views.resFills?.updateLayers());

  /** @param layerIndex of the pane to begin with, from 1; -1 for the processing */
  displayView(show: boolean, data: object | null = null, layerIndex = 1): void {
    this.logics.design.displayView(this.views.resFills, show);
    // Hiding hands over null even if the caller gave data, so the panel doesn't keep a glass that
    // it no longer shows.
    this.views.resFills?.setData(show ? data : null, layerIndex);
  }

  /** The chooser follows a glass that has got another make-up. */
  updateLayers(): void {
    this.chooser.ask();
  }

  // --- what is offered ---

  /** Whether all glass that a pane may be made of is loaded. */
  hasPanes({ optionIDs }: TemplateLayerData): boolean {
    // A layer without options counts as loaded, as `every` is true for an empty list.
    return optionIDs.every((id) => ProfileUtil.retrieveGlass(id));
  }

  /**
   * Asks for the missing ones in a single request: of the options a, b and c with b loaded, one
   * command fetches a and c. With nothing missing, `runLoads` gets an empty list.
   */
  loadPanes({ optionIDs }: TemplateLayerData): Promise<void> {
    const missing = optionIDs.filter((id) => !ProfileUtil.retrieveGlass(id));
    return runLoads(missing.length ? [new GlassListLoadDataCommand(null, missing)] : []);
  }

  /** By which processing is looked for. */
  loadTechnicsTypes(): Promise<void> {
    // The list of types is fetched as a whole, so one flag in the configuration decides, not a
    // look at each type.
    return runLoads(this.config.technics.typeListLoaded ? [] : [new TechnicsTypeLoadDataCommand()]);
  }

  // --- changes ---

  /** @param fills what was chosen in one go, one step of the history */
  changeGlassFills(fills: readonly GlassFill[]): void {
    // The command is built in a callback, thus only after the loads have run. An empty list has
    // nothing to load and goes to `choose` at once.
    this.chooseLoaded(picturesOf(fills), () => new ChangeGlassFillsCommand(fills));
  }

  /** The same for a piece of a divided glass. */
  changeRailFills(fills: readonly RailFill[]): void {
    this.chooseLoaded(picturesOf(fills), () => new ChangeFillRailFillsCommand(fills));
  }

  /** @param useAll for all glass that is offered it */
  changeGlassScheme(part: PartGlassData, scheme: SchemeGlassData, useAll: boolean): void {
    // The second callback runs when the user answers no: the chooser may already show the new
    // make-up, so it is drawn again from the glass, which hasn't changed.
    this.choose(new GlassSchemeChangeCommand(part, scheme, useAll), () => this.updateLayers());
  }

  changeFillRailGlassScheme(rail: FillRail, scheme: SchemeGlassData): void {
    this.choose(new ChangeFillRailGlassSchemeCommand(rail, scheme), () => this.updateLayers());
  }

  /**
   * Takes the direct way through `choose`, without loading a picture first as `changeGlassFills`
   * does.
   */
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

/**
 * One load for each choice, in the same order; the same profile chosen for two panes gives two
 * commands. The check of `type` also tells the compiler which of `technics` and `profile` is
 * there.
 */
const picturesOf = (fills: readonly (GlassFill | RailFill)[]): Command[] =>
  fills.map((fill) =>
    fill.type === 'technics' ? new TechnicsLoadBitmapCommand(fill.technics) : new FillLoadBitmapCommand(fill.profile),
  );
