import type { ColorData } from '@edit/catalog/resources/ColorData';
import type { MaterialData } from '@edit/catalog/resources/MaterialData';
import type { PartData } from '@edit/document/parts/PartData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Colours. */
export class MaterialLogic extends DWLogic {
  /**
   * @param multi whether the part has a colour of its own inside and outside
   * @param side "a" inside, "b" outside, "z" for the contrast colour
   */
  changeMaterial(
    part: PartData,
    colors: ColorData,
    multi: boolean,
    side: string,
    material: MaterialData,
    sideB: string | null = null,
    materialB: MaterialData | null = null,
  ): void {
    this.notBuilt('changeMaterial');
  }

  /** @param partCode the kind of parts */
  changeAllMaterial(
    partCode: string,
    multi: boolean,
    side: string,
    material: MaterialData,
    sideB: string | null = null,
    materialB: MaterialData | null = null,
    sourceType = 0,
  ): void {
    this.notBuilt('changeAllMaterial');
  }
}
