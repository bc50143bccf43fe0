import type { ColorData } from '@edit/catalog/materials/ColorData';
import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import type { Module } from '@edit/codes/kinds';
import { ChangeAllMaterialCommand } from '@edit/edits/colours/ChangeAllMaterialCommand';
import type { ColorSide } from '@edit/edits/colours/ColorPaint';
import { MaterialChangeCommand } from '@edit/edits/colours/MaterialChangeCommand';
import { MaterialLoadBitmapCommand } from '@edit/server/materials/MaterialLoadBitmapCommand';
import { ChoiceLogic } from './ChoiceLogic';

/** Colours of profiles. */
export class MaterialLogic extends ChoiceLogic {
  /**
   * @param multi whether the part has a colour of its own indoors and outdoors
   * @param sideB a second side, if both change
   */
  changeMaterial(
    part: Module,
    colors: ColorData,
    multi: boolean,
    side: ColorSide,
    material: MaterialData,
    sideB: ColorSide | null = null,
    materialB: MaterialData | null = null,
  ): void {
    const loads = MaterialLoadBitmapCommand.forMissing([material, materialB]);
    this.chooseLoaded(loads, () => new MaterialChangeCommand(part, colors, multi, side, material, sideB, materialB));
  }

  /**
   * Gives what was chosen for one part to all.
   * @param partCode the kind of that part
   * @param sourceType 0 only for parts whose series offers the colour
   */
  changeAllMaterial(
    partCode: string,
    multi: boolean,
    side: ColorSide,
    material: MaterialData,
    sideB: ColorSide | null = null,
    materialB: MaterialData | null = null,
    sourceType = 0,
  ): void {
    const loads = MaterialLoadBitmapCommand.forMissing([material, materialB]);
    this.chooseLoaded(
      loads,
      () => new ChangeAllMaterialCommand(partCode, multi, side, material, sideB, materialB, sourceType),
    );
  }
}
