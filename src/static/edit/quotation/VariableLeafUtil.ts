import { PartCode } from '@edit/document/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { VariableFanUtil } from './VariableFanUtil';
import { VariableTransferUtil } from './VariableTransferUtil';

/** Variables of leaves. */
export class VariableLeafUtil extends NoInstance {
  /** 2 for the part itself, 1 for what belongs to it. */
  static readonly VAILDATE_PARTS: Readonly<Record<string, 1 | 2>> = {
    [PartCode.LEAF]: 2,
  };

  /** What the bar beside a leaf is called; "无" stands for any other. */
  static readonly YF_KEYS: Readonly<Record<string, string>> = {
    [PartCode.SECTION_FRAME]: '框',
    [PartCode.SECTION_STICK]: '梃',
  };

  /** Whether formulas about the part may ask for a leaf's values: 2 its own, 1 that of the part it belongs to. */
  static validate(part: PartData): 1 | 2 | undefined {
    return VariableFanUtil.validate(part) || VariableTransferUtil.validate(part)
      ? 1
      : VariableLeafUtil.VAILDATE_PARTS[part.code];
  }
}
