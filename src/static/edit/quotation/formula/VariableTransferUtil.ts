import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** Variables of transfer frames. */
export class VariableTransferUtil extends NoInstance {
  /** 2 for the part itself, 1 for what belongs to it. */
  static readonly VAILDATE_PARTS: Readonly<Record<string, 1 | 2>> = {
    [PartCode.TRANSFER]: 2,
    [PartCode.SECTION_TRANSFER]: 1,
    [PartCode.SECTION_TRANSFER_ACCESS]: 1,
  };

  /** Whether formulas about the part may ask for a transfer frame's values: 2 its own, 1 that of the part it belongs to. */
  static validate(part: PartData): 1 | 2 | undefined {
    return VariableTransferUtil.VAILDATE_PARTS[part.code];
  }
}
