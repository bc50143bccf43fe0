/*
 * Writes machining operations into a bar's template and checks the production line that
 * CraftUtil.exportInfo fills from them: drills, chalks, a tenon and holes for hardware. Fields
 * that begin with "exp:" are computed for the bar, others are taken as they stand. Each test opens
 * its own design first, because the operations are stored on the template of the open design.
 */
import { expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { JsonMap } from '@edit/framework/records/VO';
import { CraftUtil } from '@edit/quotation/formula/CraftUtil';
import { openDesign, partOf } from '../demoWindow';

const { METAL_FAN, SECTION_FAN, SECTION_FRAME } = PartCode;

/** The machining of a bar whose template has these operations. */
function machine(bar: PartSectionData, ...crafts: JsonMap[]): JsonMap {
  // The new list takes the place of the former one: a second call with one operation gives one
  // drill, not two.
  bar.temSection!.parse({ crafts }, false);
  const line: JsonMap = {};
  CraftUtil.exportInfo(bar, line);
  return line;
}

test('a bar without machining has empty lists', () => {
  openDesign();
  // toEqual also rules out flags such as isDrill with the value false, so a line without machining
  // carries just the two empty lists.
  expect(machine(partOf(SECTION_FRAME))).toEqual({ drills: [], chalks: [] });
});

test('plain texts stand for themselves, formulas are computed; a bar has one tenon', () => {
  openDesign();
  // The offset text '12.345' comes out as the number 12.35, rounded to two decimals, while
  // is_reverse stays the text '1'.
  const plain = { name: '孔', type: 3, process_temp: 'D8', offset_x: '12.345', is_reverse: '1', process_position: 'A' };
  // With a bar 60 wide the name becomes 'M' + '60' = 'M60'. The reverse is computed, so it is the
  // number 2 and not a text.
  const tenon = { type: 4, process_temp: "exp:'M'+string(xcwth)", is_reverse: 'exp:1+1', process_position: '' };
  // The bar is 1500 long, so the condition picks "L" and the offset is 1500 / 2 = 750. The line
  // keeps the formula as well, in formulaOffsetX.
  const slot = { name: '槽', type: 6, process_temp: 'exp:xclen>1000?"L":"S"', offset_x: 'exp:xclen/2', is_reverse: '' };
  const bar = partOf<PartSectionData>(SECTION_FRAME, 1);
  // Of the two tenons the first wins: the module stays 'M60' and 'X' is dropped.
  const line = machine(bar, plain, tenon, { ...tenon, process_temp: 'X' }, slot);
  expect(line).toMatchObject({
    isDrill: true,
    isChalk: true,
    isTenon: true,
    drills: [{ name: '孔', type: 3, code: 'D8', offsetX: 12.35, reverse: '1', machiningSurface: 'A' }],
    chalks: [{ name: '槽', type: 6, formulaOffsetX: 'exp:xclen/2', code: 'L', offsetX: 750 }],
    tenon: { module: 'M60', reverse: 2, reverseA: 1, reverseB: 1 },
  });
});

test('holes for hardware follow the items that have a machine code', () => {
  openDesign();
  const [bar, handle] = [partOf<PartSectionData>(SECTION_FAN), partOf<PartMetalFanData>(METAL_FAN)];
  const craft = {
    type: 1,
    process_temp: 'exp:wjkm',
    offset_x: 'exp:wjx',
    process_position: 'exp:jgfx',
    is_reverse: '1',
  };
  // Before the handle has a machine code the operation makes no hole, yet the three trompil texts
  // are there, empty.
  expect(machine(bar, craft)).toEqual({
    drills: [],
    chalks: [],
    trompilMetalIDs: '',
    trompilOffsetBottoms: '',
    trompilOffsetFanBottoms: '',
  });
  // The code alone makes the difference: the same operation on the same bar now gives one hole at
  // 566, named after the handle's code.
  handle.profile!.setProperty('discernCode', 'ZS1');
  expect(machine(bar, craft)).toMatchObject({
    drills: [{ category: 1, code: 'ZS1', offsetX: 566, machiningSurface: 'A', metalRotation: handle.rotation }],
    trompilMetalIDs: '601',
    trompilOffsetBottoms: '566',
    trompilOffsetFanBottoms: '566',
  });
});

test('joints lie where a mullion meets the bar, on its inner side; frame bars make none', () => {
  openDesign();
  const craft = {
    type: 2,
    process_temp: 'exp:"T"+string(laprev)',
    offset_x: 'exp:djclx',
    process_position: 'exp:jgfx',
  };
  // The bars of sides 1 and 3 meet the mullion. They are 1500 long and their offsets, 600 and 900,
  // add up to that, so the two are measured from opposite ends.
  const places = [0, 1, 2, 3].map((side) => machine(partOf(SECTION_FRAME, side), craft).drills as JsonMap[]);
  const joint = { lapSection: 'LA70-T', code: 'T1', lapSectionRotate: 1, machiningSurface: 'B' };
  expect(places).toMatchObject([[], [{ ...joint, offsetX: 600 }], [], [{ ...joint, offsetX: 900 }]]);
});

test('the shop learns of a formula that the machine would get 0 for', () => {
  const { logics } = openDesign();
  const notices = vi.spyOn(logics.notice, 'tip');
  // The unknown name makes the offset 0 and the drill is still exported, which is why the notice
  // matters: nothing in the line itself shows the failure.
  const line = machine(partOf(SECTION_FRAME), { type: 3, process_temp: 'D8', offset_x: 'exp:nix/2' });
  expect(line.drills).toMatchObject([{ code: 'D8', offsetX: 0 }]);
  expect(notices.mock.calls.map(([{ message, originate }]) => [originate, message])).toEqual([
    ['K1加工工艺', '表达式nix/2中变量“nix”不可在构件使用！'],
  ]);
});
