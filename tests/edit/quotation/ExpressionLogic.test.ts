/*
 * Asks the expression logic which profile a bar should get and checks the variables, operators and
 * fallbacks that its statements may use. `choose` puts statements on a bar and lets the logic
 * judge it; `holds` wraps a bare condition so that the chosen profile tells whether it was true.
 * Each test opens a design first, because the bars to be judged are taken from it.
 */
import { expect, test } from 'vitest';
import { ExpressionData } from '@edit/catalog/quotation/ExpressionData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { MODELS } from '../../../backend/demo/definitions/plans';
import { openDesign, partOf } from './demoWindow';

const { SECTION_FAN, SECTION_FRAME, SECTION_STICK } = PartCode;
const [LEFT, TOP, RIGHT, BOTTOM] = [0, 1, 2, 3];

/** The profile that expressions choose; 101 and 102 exist, "DEF" is the usual one. */
function choose(bar: PartSectionData, ...statements: string[]): string {
  const expressions = statements.map((statement) => new ExpressionData({ statement }));
  // Shadows whatever expressions this one bar had. `configurable` lets the next call on the same
  // bar define the property again; without it the second condition of a loop would throw.
  Object.defineProperty(bar, 'expressions', { value: expressions, configurable: true });
  ReferLogics.instance.expression.judgeSection(bar);
  return bar.profileID;
}
/**
 * Anything but 102 counts as false, also the empty string.
 */
const holds = (bar: PartSectionData, condition: string): boolean => choose(bar, `(${condition})?102:101`) === '102';

test.each([
  // A window of 1500 x 1200: on the left a fixed light of 600, on the right a sash hung on its right.
  [
    SECTION_FRAME,
    LEFT,
    ['K_WAI=无', 'K_NEI=固定', 'K_MJ>=1.8', 'K_GAO=1200', 'K_KUAN<=1500', 'K_JXLX=直线', 'K_HGAO=0'],
  ],
  [SECTION_FRAME, TOP, ['K_NEI=固定+活动', 'K_ZSCODE=S12,S01', 'K_ZSCODE包含S12', 'K_ZSCODE不包含S11', 'CLCD=1500']],
  [
    SECTION_FRAME,
    BOTTOM,
    ['YFCL=101', 'YFJC=框', 'YFFA>K01,K02', 'TDK=不打断', 'HOLE_THICKNESS=0', 'djgd=0', 'azfs=干法'],
  ],
  [SECTION_STICK, 0, ['T_SX=固定/活动', 'TDK=不打断', 'LDDJ=框-框', 'YFJC=梃', 'CLCD<=1200', 'K_MJ>1']],
  [SECTION_FAN, LEFT, ['S_GAO=1200', 'S_KUAN=900', 'S_MJ=1.08', 'S_BLHD=22', 'ZH_SBLHD>20', 'FABH=ZK22', 'YFJC=梃']],
  [SECTION_FAN, RIGHT, ['S_ZSCODE>S12,S13', 'ZH_ZSCODE包含S12', 'S_KZSCODE包含S12', 'S_WCLX=活动/无', 'YFJC=框']],
])('%s %i: %j', (code, place, conditions) => {
  openDesign();
  const bar = partOf<PartSectionData>(code, place);
  for (const condition of conditions) expect(holds(bar, condition), condition).toBe(true);
});

test.each([
  ['K_ZSCODE=S12'],
  ['K_MJ包含1.8'], // no list
  ['K_MJ不包含1.8'],
  ['K_MJ>=viel'],
  ['FABH=ZK22'], // has no sash
  ['K_WAI'],
  ['constructor=1'],
  ['S_ZSCODE=S12'],
])('%s does not hold for a frame bar', (condition) => {
  // K_ZSCODE of this frame is the list S12,S01, so `=` with a single entry fails where 包含 holds.
  // `constructor` exists on ordinary objects, yet it must not pass for a variable.
  openDesign();
  expect(holds(partOf(SECTION_FRAME, TOP), condition)).toBe(false);
});

test('what is joined to a frame counts on its side', () => {
  openDesign(MODELS[3]!.design); // a window, a corner post with the profile 141, another window
  // The pairs expected below follow this order: the right side first, where the post is joined.
  const bars = [RIGHT, LEFT].map((side) => partOf<PartSectionData>(SECTION_FRAME, side));
  expect(bars.map((bar) => holds(bar, 'K_WAI=有'))).toEqual([true, false]);
  expect(bars.map((bar) => holds(bar, 'K_WCCL=141'))).toEqual([true, false]);
  const sash = [RIGHT, LEFT].map((side) => partOf<PartSectionData>(SECTION_FAN, side));
  expect(sash.map((bar) => holds(bar, 'S_WCCL=141'))).toEqual([true, false]);
  expect(sash.map((bar) => holds(bar, 'WCCL=141'))).toEqual([true, false]);
  const { plan } = ReferLogics.instance.expression;
  // The same side must be found in the other coordinate system too.
  plan!.coords = 'a3d';
  expect(sash.map((bar) => holds(bar, 'S_WCCL=141'))).toEqual([true, false]);
});

test('the first condition that holds decides, else the last one’s other profile', () => {
  openDesign();
  const bar = partOf<PartSectionData>(SECTION_FRAME);
  expect(choose(bar, '(K_MJ>1)?102:101', '(K_MJ>1)?103:101')).toBe('102');
  // Neither condition holds, so the first one's 102 is passed over for the 103 of the last.
  expect(choose(bar, '(K_MJ>9)?102:102', '(K_MJ>9)?102:103')).toBe('103');
  // Blanks round DEF are dropped, and the usual profile of this bar is 101.
  expect(choose(bar, '(K_MJ>9)?102: DEF ')).toBe('101');
  expect(choose(bar, '(K_MJ>1)? 102:DEF'), 'no profile has a blank in its id').toBe('');
});
