import { beforeEach, expect, test } from 'vitest';
import { QuotationBudgetData } from '@edit/catalog/quotation/QuotationBudgetData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import type { BudgetData } from '@edit/quotation/budget/BudgetData';
import { ProjectExportBudgetCommand } from '@edit/quotation/budget/ProjectExportBudgetCommand';
import { VariableFanUtil } from '@edit/quotation/formula/VariableFanUtil';
import { VariableUtil } from '@edit/quotation/formula/VariableUtil';
import { addSashBar, loadSashBars, panesOf } from '@tests/fixtures/sashBars';
import type { Session } from '@tests/fixtures/session';
import { PLANS } from '../../../backend/demo/definitions/plans';
import { buildDemoStore } from '../../../backend/demo/DemoStore';
import { calculate } from '../calculation/layout/calculated';
import { addFormulas } from './addFormulas';
import { openDesign, partOf } from './demoWindow';

let plan: ProjectData;
let session: Session;
const open = (...design: Parameters<typeof openDesign>): void => {
  const opened = openDesign(...design);
  ({ plan } = opened);
  session = opened;
  addFormulas(plan);
};
beforeEach(() => open());

function exportLists(split = false): Promise<BudgetData> {
  const command = new ProjectExportBudgetCommand(plan, split);
  return new Promise((resolve) => {
    command.addEventListener(CommandEvent.COMMAND_END, () => resolve(plan.budget!));
    DWPresenter.instance.execute(command);
  });
}

/** Gives the design of a part a formula. */
function addFormula(code: string, formula: object): void {
  const template = partOf(code).template!;
  template.quotationBudgets = [...template.quotationBudgets!, new QuotationBudgetData(formula)];
}

const BARS = [
  'K_0 101 1200 45/-45\\',
  'K_1 101 1500 45/-45\\',
  'K_2 101 1200 45/-45\\',
  'K_3 101 1500 45/-45\\',
  'T_0 102 1116 90-90',
  'S_0 121 1116 90-90',
  'S_1 121 504 90-90',
  'S_2 121 1116 90-90',
  'S_3 121 504 90-90',
  'S_0 111 1132 45/-45\\',
  'S_0 121 1044 90-90',
  'S_1 111 856 45/-45\\',
  'S_1 121 732 90-90',
  'S_2 111 1132 45/-45\\',
  'S_2 121 1044 90-90',
  'S_3 111 856 45/-45\\',
  'S_3 121 732 90-90',
];

test.each([1, 3])('a window counted by hand, %d times', async (count) => {
  plan.count = count;
  const {
    accessLensInView: lengths,
    accessNumsInView: pieces,
    fillsInView: panes,
    sectionsInView: bars,
  } = await exportLists();
  expect(bars.map((line) => [line.position, line.profileID, line.finalSize, line.cut].join(' '))).toEqual(BARS);
  expect(new Set([...bars, ...lengths, ...panes].map((line) => line.count))).toEqual(new Set([count]));
  expect(lengths.map((line) => [line.profileID, line.finalSize])).toEqual([
    ['171', 1500],
    ['172', 3272],
    ['172', 3584],
  ]);
  const counted = Object.fromEntries(pieces.map((line) => [line.profileID, line.finalNum / count]));
  expect(counted).toEqual({ 601: 1, 602: 2, 603: 4, 605: 10, 606: 2 });
  expect(panes.map((line) => [line.profileID, line.layerIndex, line.finalWidth, line.finalHeight])).toEqual([
    ['411', 1, 530, 1106],
    ['411', 2, 530, 1106],
    ['411', 1, 758, 1034],
    ['411', 2, 758, 1034],
  ]);
  expect(panes.every(({ isIrregular, process }) => !isIrregular && !process)).toBe(true);
});

test('each window by itself: a line a piece, with ids that belong together', async () => {
  plan.count = 2;
  const budget = await exportLists(true);
  expect(budget.sectionsInView).toHaveLength(2 * BARS.length);
  expect(budget.accessNumsInView.filter(({ profileID }) => profileID === '605')).toHaveLength(20);
  expect(budget.sectionsInView.every(({ count }) => count === 1)).toBe(true);
  const ids = budget.sections.map(({ id }) => id.slice(0, id.lastIndexOf('-')));
  expect(new Set(ids).size).toBe(BARS.length);
});

test('what the catalog has dropped is neither listed nor paid for: the plan is stored without it', async () => {
  const fan = partOf<PartFanData>(PartCode.FAN, 1);
  const sums = (): unknown[] => [VariableFanUtil.wjsum(fan), VariableFanUtil.blsum(fan)];
  expect(sums()).toEqual([161, 60]);
  partOf<PartMetalFanData>(PartCode.METAL_FAN).deleted = true;
  partOf<PartGlassData>(PartCode.GLASS, 1).layers![1]!.deleted = true;
  expect(sums()).toEqual([116, 30]);
  const { accessNumsInView: pieces, fillsInView: panes } = await exportLists();
  expect(pieces.map(({ profileID }) => profileID)).not.toContain('601');
  expect(panes.map(({ bale, layerIndex }) => `${bale} ${layerIndex}`)).toEqual(['G1 1', 'G1 2', 'H1 1']);
});

test('what a formula or a pack names in vain is told', async () => {
  addFormula(PartCode.FRAME, { formula_materialtype: 5, materiel_id: '404', number_formula: '1' });
  session.config.profile.metals.delete('603');
  await exportLists();
  expect(session.config.notices.map(({ message }) => message)).toEqual([
    'ID：404的配件已停用，料单中缺少该项！',
    '平开五金包中ID：603的五金已停用，料单中缺少该项！',
  ]);
});

test('what a window takes by its weight is the same in every list', async () => {
  addFormula(PartCode.FRAME, { formula_materialtype: 5, materiel_id: '604', number_formula: 'xczlhz>15?4:2' });
  for (let i = 0; i < 2; i++)
    expect((await exportLists()).accessNums.find(({ profileID }) => profileID === '604')!.finalNum).toBe(4);
});

test('a second export begins anew', async () => {
  const first = (await exportLists()).toJSONObject();
  const again = (await exportLists()).toJSONObject();
  for (const list of ['sections', 'fills', 'metals', 'lenAccesses'])
    expect((again[list] as unknown[]).length, list).toBe((first[list] as unknown[]).length);
});

test.each(PLANS.filter(({ state }) => state !== 2))(
  'demo plan $id: bars are as long as calculated',
  async ({ design }) => {
    open(design);
    const { sections } = await exportLists();
    expect(sections.length).toBeGreaterThan(3);
    for (const line of sections.filter(({ originate, position }) => originate === 1 && !position.startsWith('Z'))) {
      const { isArc, arcLength, length } = (plan.parts.get(line.partID) as PartSectionData).layout;
      expect(line.finalSize).toBeCloseTo(isArc ? arcLength : length, 0);
    }
    expect(session.prompts).toEqual([]);
  },
);

test('a drilled pane comes with its drawing, also after it was stored', async () => {
  const glass = partOf<PartGlassData>(PartCode.GLASS);
  const hole = new PartGlassHoleData(glass);
  hole.init({ r: 30, left: 200, top: 300 });
  glass.holeInfo = [hole];
  const line = (await exportLists()).fillsInView.find(({ partID }) => partID === glass.id)!;
  expect([line.isIrregular, line.process?.holeInfos.length]).toEqual([1, 1]);
  expect(line.process!.image).toContain('data:image/svg');
  const stored = JSON.parse(JSON.stringify(line.toJSONObject())) as { process: { edges: unknown[] } };
  expect(stored.process.edges).toHaveLength(4);
});

test('a pane under a bent frame comes with its drawing, though it is a rectangle', async () => {
  partOf<PartFrameData>(PartCode.FRAME).arcInfo = { angle: 1, arcLength: 0, chordHeight: 0, chordLength: 0, radius: 0 };
  const { fillsInView } = await exportLists();
  expect(fillsInView.map(({ process }) => Boolean(process?.image))).toEqual([true, true, true, true]);
});

test.each([
  ['a length with an offset', { length_formula: '1000-5.04', angle_formula: '45/-90' }, ['995 45/-90']],
  ['a part of a piece is a whole one', { length_formula: '100', number_formula: '2.3' }, ['100 ', '100 ', '100 ']],
  ['a length of nothing', { length_formula: '0' }, []],
  ['an endless number', { length_formula: '100', number_formula: '1/0' }, []],
])('by formula: %s', async (_name, formula, lines) => {
  const { length } = (await exportLists()).sections;
  addFormula(PartCode.FRAME, { formula_materialtype: 1, materiel_id: '101', ...formula });
  const { sections } = await exportLists();
  expect(
    sections
      .slice(0)
      .filter(({ originate }) => originate === 2)
      .map((line) => `${line.finalSize} ${line.cut}`),
  ).toEqual(lines);
  expect(sections).toHaveLength(length + lines.length);
});

test('of what a mullion inside a sash divides, the pieces are sawn and ordered, not the whole', async () => {
  loadSashBars(buildDemoStore());
  const fan = partOf<PartFanData>(PartCode.FAN, -1);
  const beadLength = (): unknown => VariableUtil.value("clcd('YX','0')", fan, plan).data;
  expect(beadLength()).toBe(1044);
  addSashBar(panesOf(fan)[0]!, 'line_h', 500);
  calculate(plan);
  expect(beadLength()).toBe(0);
  const { fillsInView: panes, sectionsInView: bars } = await exportLists();
  const own = bars.filter(({ bale }) => bale === fan.bale).map((line) => `${line.profileID} ${line.finalSize}`);
  // prettier-ignore
  expect(own.sort()).toEqual([
    '111 1132', '111 1132', '111 856', '111 856', '113 768', // from rebate to rebate
    '121 414', '121 414', '121 614', '121 614', '121 732', '121 732', '121 732', '121 732',
  ]);
  const sizes = panes.filter(({ bale }) => bale === fan.bale).map((line) => `${line.finalWidth} x ${line.finalHeight}`);
  expect(sizes.sort()).toEqual(['758 x 404', '758 x 404', '758 x 604', '758 x 604']);
});
