import { expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import { PartData } from '@edit/document/parts/PartData';
import { VariableCornerUtil } from '@edit/quotation/formula/VariableCornerUtil';
import { VariableFanUtil } from '@edit/quotation/formula/VariableFanUtil';
import { VariableLeafUtil } from '@edit/quotation/formula/VariableLeafUtil';
import { VariableStickUtil } from '@edit/quotation/formula/VariableStickUtil';
import { VariableTransferUtil } from '@edit/quotation/formula/VariableTransferUtil';

const { FRAME, LEAF, FAN, GLASS, STICK, STICK_FAN, SECTION_STICK, SECTION_STICK_FAN, TRANSFER, CORNER } = PartCode;
const no = undefined;

test.each([
  [FRAME, [no, no, no, no, no]],
  [STICK, [no, no, 2, no, no]],
  [SECTION_STICK, [no, no, 1, no, no]],
  [LEAF, [2, no, no, no, no]],
  [TRANSFER, [1, no, no, 2, no]],
  [FAN, [1, 2, no, no, no]],
  [GLASS, [1, 1, no, no, no]],
  [STICK_FAN, [1, 1, no, no, no]],
  [SECTION_STICK_FAN, [1, 1, no, no, no]],
  [CORNER, [no, no, no, no, 2]],
  [PartCode.METAL_FAN, [no, no, no, no, no]],
])('a formula about a "%s" may read leaf, sash, mullion, transfer frame, corner post: %o', (code, levels) => {
  const part = new PartData({ code });
  const rules = [VariableLeafUtil, VariableFanUtil, VariableStickUtil, VariableTransferUtil, VariableCornerUtil];
  expect(rules.map((rule) => rule.validate(part))).toEqual(levels);
});
