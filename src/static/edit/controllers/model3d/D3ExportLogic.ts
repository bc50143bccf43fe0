import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { JsonMap } from '@edit/framework/records/VO';
import type { D3MatData } from '@edit/model3d/D3MatData';

/** The published 3D model. */
export class D3ExportLogic extends DWLogic {
  /** Every surface that was made since the present preview was built. */
  readonly collectMaterial: D3MatData[] = [];

  /** Packs the model for publishing; false when there is none. @param record takes the package */
  export4CVN(
    model: object,
    thumb: string | null,
    record: JsonMap,
    light = true,
    accessLen = true,
    sillOffsetY = 0,
    sectionOffsetY = 0,
    registX = 0,
    registY = 0,
    registZ = 0,
  ): Promise<boolean> {
    return this.notBuilt('export4CVN', Promise.resolve(false));
  }
}
