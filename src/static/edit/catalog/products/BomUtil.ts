import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { BomData } from './BomData';

/** Finds the loaded series. */
export class BomUtil extends NoInstance {
  static retrieveData(id: string | number | null | undefined): BomData | null {
    return DWConfig.instance.bom.list.get(String(id)) ?? null;
  }

  /** Whether the series has the colours that its parts need. */
  static isMaterialsExit({ multicolor, materialsA, materialsB }: BomData): boolean {
    return Boolean(materialsA?.length) && (!multicolor || Boolean(materialsB?.length));
  }

  /** The same for a series or a list of ids; series that aren't loaded don't count. */
  static checkBomMaterials(series: BomData | readonly string[] | null): boolean {
    if (!series) return true;
    if (!Array.isArray(series)) return BomUtil.isMaterialsExit(series as BomData);
    return series.every((id: string) => {
      const bom = BomUtil.retrieveData(id);
      return !bom || BomUtil.isMaterialsExit(bom);
    });
  }
}
