import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** Mullions inside a sash have no variables of their own, but may use those of the sash. */
export class VariableStickFanUtil extends NoInstance {
  /** 2 for the part itself, 1 for what belongs to it. */
  static readonly VAILDATE_PARTS: Readonly<Record<string, 1 | 2>> = {
    [PartCode.STICK_FAN]: 2,
    [PartCode.SECTION_STICK_FAN]: 1,
    [PartCode.SECTION_STICK_FAN_ACCESS]: 1,
    [PartCode.SECTION_STICK_FAN_BATTEN]: 1,
  };

  /** Whether formulas about the part may ask for those of a mullion inside a sash: 2 its own, 1 that of the part it belongs to. */
  static validate(part: PartData): 1 | 2 | undefined {
    return VariableStickFanUtil.VAILDATE_PARTS[part.code];
  }
}
