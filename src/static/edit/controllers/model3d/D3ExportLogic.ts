import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { JsonMap } from '@edit/framework/records/VO';

/** The published 3D model. */
export class D3ExportLogic extends DWLogic {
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
