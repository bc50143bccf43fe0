import { PartCode } from '@edit/document/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { VariableStickFanUtil } from './VariableStickFanUtil';

/** Variables of sashes. */
export class VariableFanUtil extends NoInstance {
  /** 2 for the part itself, 1 for what belongs to it. */
  static readonly VAILDATE_PARTS: Readonly<Record<string, 1 | 2>> = {
    [PartCode.FAN]: 2,
    [PartCode.SECTION_FAN]: 1,
    [PartCode.SECTION_BATTEN]: 1,
    [PartCode.SECTION_FAN_ACCESS]: 1,
    [PartCode.GLASS]: 1,
    [PartCode.GAUZE]: 1,
    [PartCode.YARN]: 1,
  };

  /** Whether formulas about the part may ask for a sash's values: 2 its own, 1 that of the part it belongs to. */
  static validate(part: PartData): 1 | 2 | undefined {
    return VariableStickFanUtil.validate(part) ? 1 : VariableFanUtil.VAILDATE_PARTS[part.code];
  }
}
