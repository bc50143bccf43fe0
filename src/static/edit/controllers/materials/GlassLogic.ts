import type { ProfileGlassData } from '@edit/catalog/resources/ProfileGlassData';
import type { SchemeGlassData } from '@edit/catalog/resources/SchemeGlassData';
import type { TechnicsData } from '@edit/catalog/resources/TechnicsData';
import type { FillRail } from '@edit/document/parts/FillRail';
import type { LayerData } from '@edit/document/parts/LayerData';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Panes and their technics. */
export class GlassLogic extends DWLogic {
  displayView(show: boolean, data: object | null = null, layerIndex = 0): void {
    this.notBuilt('displayView');
  }

  changeGlass(layer: LayerData, profile: ProfileGlassData): void {
    this.notBuilt('changeGlass');
  }

  changeAllGlasses(profile: ProfileGlassData, layerIndex: number): void {
    this.notBuilt('changeAllGlasses');
  }

  changeTechnics(part: PartGlassData, technics: TechnicsData): void {
    this.notBuilt('changeTechnics');
  }

  changeAllTechnics(technics: TechnicsData): void {
    this.notBuilt('changeAllTechnics');
  }

  changeGlassScheme(
    part: PartGlassData,
    scheme: SchemeGlassData,
    useAll: boolean,
    propertyItem: object | null = null,
    resFills: object | null = null,
  ): void {
    this.notBuilt('changeGlassScheme');
  }

  changeFillRailGlassScheme(rail: FillRail, scheme: SchemeGlassData): void {
    this.notBuilt('changeFillRailGlassScheme');
  }

  changeFillRailGlass(leaf: PartLeafData, profile: ProfileGlassData, layerIndex: number, railIndex: number): void {
    this.notBuilt('changeFillRailGlass');
  }

  changeFillRailTechnics(leaf: PartLeafData, technics: TechnicsData, railIndex: number): void {
    this.notBuilt('changeFillRailTechnics');
  }

  /** @param fills the chosen glass or processing of each item */
  changeGlassFills(fills: readonly object[]): void {
    this.notBuilt('changeGlassFills');
  }

  changeRailFills(fills: readonly object[]): void {
    this.notBuilt('changeRailFills');
  }
}
