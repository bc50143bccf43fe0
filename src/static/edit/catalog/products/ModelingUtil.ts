import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ModelingData } from './ModelingData';
import { ModelingTypeData } from './ModelingTypeData';

/** Categories of the window library, and the records that stand for no choice. */
export class ModelingUtil extends NoInstance {
  private static empty: ModelingData | null = null;

  static createEmptyModelingType(level = 0): ModelingTypeData {
    return new ModelingTypeData({ id: '0', label: '全部', level });
  }

  static retrieveModelingType(id: string): ModelingTypeData | null {
    return DWConfig.instance.modeling.typeMap.get(id) ?? null;
  }

  /** Always the same record, so that it can be compared with. */
  static createEmptyModeling(): ModelingData {
    return (ModelingUtil.empty ??= new ModelingData({ id: '0' }));
  }
}
