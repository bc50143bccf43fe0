import type { ProfileGlassData } from '@edit/catalog/resources/ProfileGlassData';
import type { SchemeGlassData } from '@edit/catalog/resources/SchemeGlassData';
import type { TechnicsData } from '@edit/catalog/resources/TechnicsData';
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
import { FillLoadBitmapCommand } from '@edit/server/loaders/FillLoadBitmapCommand';
import { TechnicsLoadBitmapCommand } from '@edit/server/loaders/TechnicsLoadBitmapCommand';
import { ChoiceLogic } from './ChoiceLogic';

/** A list of make-ups that shows which one is chosen. */
interface SchemeList {
  readonly glassScheme: { selectedItem: SchemeGlassData | null };
}

/** Panes, make-ups and processing of glass. */
export class GlassLogic extends ChoiceLogic {
  displayView(show: boolean, data: object | null = null, layerIndex = 0): void {
    this.notBuilt('displayView');
  }

  /** @param fills what was chosen in one go, one step of the history */
  changeGlassFills(fills: readonly GlassFill[]): void {
    this.chooseLoaded(picturesOf(fills), () => new ChangeGlassFillsCommand(fills));
  }

  /** The same for a piece of a divided glass. */
  changeRailFills(fills: readonly RailFill[]): void {
    this.chooseLoaded(picturesOf(fills), () => new ChangeFillRailFillsCommand(fills));
  }

  /**
   * @param useAll for all glass that is offered it
   * @param propertyItem of the property panel, or the list of the chooser: shows the present make-up again after a no
   */
  changeGlassScheme(
    part: PartGlassData,
    scheme: SchemeGlassData,
    useAll: boolean,
    propertyItem: { value: unknown } | null = null,
    resFills: SchemeList | null = null,
  ): void {
    this.choose(new GlassSchemeChangeCommand(part, scheme, useAll), () => {
      if (propertyItem) propertyItem.value = part.glass;
      else if (resFills) resFills.glassScheme.selectedItem = part.glass;
    });
  }

  changeFillRailGlassScheme(rail: FillRail, scheme: SchemeGlassData, resFills: SchemeList | null = null): void {
    this.choose(new ChangeFillRailGlassSchemeCommand(rail, scheme), () => {
      if (resFills) resFills.glassScheme.selectedItem = rail.glass;
    });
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
