import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** Variables of mullions. */
export class VariableStickUtil extends NoInstance {
  /** 2 for the part itself, 1 for what belongs to it. */
  static readonly VAILDATE_PARTS: Readonly<Record<string, 1 | 2>> = {
    [PartCode.STICK]: 2,
    [PartCode.SECTION_STICK]: 1,
    [PartCode.SECTION_STICK_ACCESS]: 1,
  };

  /** Whether formulas about the part may ask for a mullion's values: 2 its own, 1 that of the part it belongs to. */
  static validate(part: PartData): 1 | 2 | undefined {
    return VariableStickUtil.VAILDATE_PARTS[part.code];
  }
}
