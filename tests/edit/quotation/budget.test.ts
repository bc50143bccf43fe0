/*
 * Covers the stored budget of a plan, its lists of bars, panes and fittings: how raw lines are
 * read, hidden, sorted and written back, and what a formula makes of them. Each test starts from a
 * freshly opened design, so changes to `plan` do not reach the next one. `written` ties a budget
 * to that plan before turning it into JSON, which is where the expected project id comes from.
 */
import type { JsonMap } from '@edit/framework/records/VO';
import { BudgetAccessLenData } from '@edit/quotation/budget/BudgetAccessLenData';
import { BudgetData } from '@edit/quotation/budget/BudgetData';
import { BudgetFillData } from '@edit/quotation/budget/BudgetFillData';
import { BudgetItemData } from '@edit/quotation/budget/BudgetItemData';
import { BudgetSectionData } from '@edit/quotation/budget/BudgetSectionData';
import { VariableUtil } from '@edit/quotation/formula/VariableUtil';
import { beforeEach, expect, test } from 'vitest';
import { openDesign } from './demoWindow';

type Plan = ReturnType<typeof openDesign>['plan'];
let plan: Plan;
beforeEach(() => ({ plan } = openDesign()));

const written = (budget: BudgetData): JsonMap => Object.assign(budget, { project: plan }).toJSONObject();
const lists = ['sections', 'fills', 'metals', 'lenAccesses'] as const;

test('a stored list reads and writes back what it held, also a single line and lines that are not shown', () => {
  const bar = { id: 'a', profileID: '101', finalSize: 1200, own: 'kept' };
  const file = {
    id: 'b',
    num: 1,
    sections: bar,
    sectionsHeavySum: 'abc',
    glassHeavySum: 12.345,
    fills: [
      { type: 91, finalWidth: 1200, finalHeight: 800 },
      { type: 99, finalWidth: 9, finalHeight: 9, visible: false },
      { type: 91, finalHeight: 9 },
    ],
    metals: [{ finalNum: 2, deleted: true }, { finalNum: 0 }],
  };
  const budget = new BudgetData(file);
  // 'abc' is no number and becomes 0. One pane is in view: the second is marked invisible and the
  // third has no width.
  expect([budget.sectionsHeavySum, budget.glassHeavySum, budget.fillsInView.length]).toEqual([0, 12.345, 1]);
  expect([budget.fillsInView[0]!.finalAcreage, budget.accessNumsInView]).toEqual([0.96, []]);
  // Writing back must not lose what the views leave out: all 3 panes and both fittings return, and
  // the lone bar has become a list of one.
  const json = written(budget);
  expect(lists.map((name) => (json[name] as unknown[]).length)).toEqual([1, 3, 2, 0]);
  expect(json).toMatchObject({ num: 1, projectID: plan.id, sections: [{ ...bar, number: 'LA70-K', kgmp: 1.62 }] });
  expect(written(new BudgetData(json))).toEqual(json);
});

test('places, cuts, weights and colours of a line', () => {
  // A place is a letter, a number and, after an underscore, an optional part; an empty one gives
  // '' and 0.
  const places = ['K12', 'H3_A1', ''].map((bale) => new BudgetItemData({ bale }));
  expect(places.map(({ baleLabel, baleIndex, baleSub }) => [baleLabel, baleIndex, baleSub])).toEqual([
    ['K', 12, undefined],
    ['H', 3, 'A1'],
    ['', 0, undefined],
  ]);
  const line = new BudgetItemData({ originate: 4 });
  expect([line.belongLabel, line.belongIndex, line.originateLabel]).toEqual(['Q', 1, undefined]);
  const cuts = [{ lapA: '45/', lapB: '45\\' }, { lapB: '90' }, {}].map((raw) => new BudgetAccessLenData(raw).cut);
  expect(cuts).toEqual(['45/-45\\', '90', '']);

  // Weight is per metre and for all pieces together: 1.62 * 1.5 * 2 = 4.86.
  const bar = new BudgetSectionData({ profileID: '101', materialAID: '31', finalSize: 1500, count: 2 });
  expect([bar.heavy, bar.color]).toEqual([4.86, '哑光白-光身料']); // 1.62 kg a metre; a profile of two faces
  // Clearing the profile clears its stored id as well, and weight and colour go with it.
  bar.profile = null;
  expect([bar.heavy, bar.color, bar.data.profileID]).toEqual([0, '', undefined]);
  expect(new BudgetSectionData({ profileID: '121' }).color).toBe('光身料');
  expect(new BudgetFillData({ type: 99, profileID: '432' }).label).toBe('钢化');
});

test('members of a combined profile stay one or many, as they were stored', () => {
  const child = { id: 'c', profileID: '161', finalSize: 5 };
  const shapes = [child, [child], [child, { ...child, id: 'd' }], []].map((children) => {
    const line = new BudgetSectionData({ profileID: '101', children });
    // Puts count and kind into one number: 1 for a lone object, 10 for a list of one, 20 for a
    // list of two. An absent field gives 1 too, because `[undefined]` has one entry.
    return [line.toJSONObject(), line.clone().toJSONObject()].map(
      (json) => [json.children].flat().length * (Array.isArray(json.children) ? 10 : 1),
    );
  });
  expect(shapes).toEqual([
    [1, 1],
    [10, 10],
    [20, 20],
    [1, 1],
  ]);
  // A count of 1 cannot tell a lone member from none, so this looks for the field itself: an empty
  // list is not written.
  expect('children' in new BudgetSectionData({ children: [] }).toJSONObject()).toBe(false);
});

test('lines are sorted by origin, frame, kind of bar, part and place', () => {
  const line = (belongBale: string, order: number, bale: string, position: string, originate = 1): JsonMap => ({
    belongBale,
    order,
    bale,
    position,
    originate,
    finalSize: 1,
  });
  const sections = [
    line('K1', 1, 'K1', 'K_0', 3),
    line('K10', 1, 'K10', 'K_0'),
    line('K2', 3, 'G10_A', 'S_0'),
    line('K2', 3, 'G9', 'S_1'),
    line('K2', 3, 'G9', 'S_0'),
    line('K2', 1, 'K2', 'K_0'),
  ];
  const { sectionsInView, fillsInView } = new BudgetData({
    sections,
    fills: [92, 91].flatMap((type) =>
      [2, 1].map((layerIndex) => ({ type, layerIndex, finalWidth: 1e3, finalHeight: 1e3 })),
    ),
  });
  // Origin 3 puts K1 last although its frame has the lowest number. Numbers within places are
  // compared as numbers, so K2 precedes K10 and G9 precedes G10_A.
  expect(sectionsInView.map(({ bale, position }) => `${bale} ${position}`)).toEqual([
    'K2 K_0',
    'G9 S_0',
    'G9 S_1',
    'G10_A S_0',
    'K10 K_0',
    'K1 K_0',
  ]);
  // Sums of type and layer, such as 91 + 1 = 92; the panes went in as 94, 93, 93, 92.
  expect(fillsInView.map(({ type, layerIndex }) => type + layerIndex)).toEqual([92, 93, 93, 94]);
});

test('formulas read the weight of the bars', () => {
  const bars = [1000, 500].map((finalSize) => ({ profileID: '101', finalSize }));
  Object.assign(plan, {
    needBudget: false,
    budget: new BudgetData({ sections: [...bars, { ...bars[0], deleted: true }] }),
  });
  // (1 + 0.5) * 1.62 = 2.43; the deleted bar would add another 1.62 and does not count.
  expect(VariableUtil.value('型材总重量', plan.mainFrame, plan).data).toBe(2.43);
});
