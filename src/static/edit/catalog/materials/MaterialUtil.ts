import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { MaterialData } from './MaterialData';

/** The loaded colours, and those that the current series starts with. */
export class MaterialUtil extends NoInstance {
  static retrieveDefaultA(): MaterialData | null {
    return DWConfig.instance.bom.data?.materialsA?.[0] ?? null;
  }

  static retrieveDefaultB(): MaterialData | null {
    return DWConfig.instance.bom.data?.materialsB?.[0] ?? null;
  }

  static retrieveDefaultZ(): MaterialData | null {
    return DWConfig.instance.bom.data?.materialsZ?.[0] ?? null;
  }

  static retrieveData(id: string | number): MaterialData | null {
    return DWConfig.instance.material.list.get(String(id)) ?? null;
  }
}
