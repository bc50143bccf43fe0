/*
 * Checks how order options arise from the questions of a series, how their choices are worked out
 * and how a casing follows from them. ask enters the question templates in the configuration,
 * hands them to a series and lets createOptions put the answers on the frame, where the
 * expectations read them. The plan, the frame, the notice and the formula language are shared and
 * set up again before each test, the last two through static fields.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { BomData } from '@edit/catalog/products/BomData';
import { TemplateOrderOptionData } from '@edit/catalog/templates/TemplateOrderOptionData';
import { BordureData } from '@edit/document/casing/BordureData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { OrderOptionUtil, type FormulaLanguage } from '@edit/document/parts/OrderOptionUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { addArea, addPart, openPlan } from './openPlan';

let plan: ProjectData;
let frame: PartFrameData;
const tip = vi.fn();

beforeEach(() => {
  plan = openPlan();
  addArea('a', 1000, 1500).main = true;
  frame = addPart({ id: 'f', code: 'frame', label: '窗', bale: 'K1', areaID: 'a' });
  // Calls are forgotten between tests, or lastCall could show a warning from an earlier one.
  tip.mockClear();
  ReferLogics.instance = { notice: { tip } } as never;
  // Formulas here are names joined by "+", each standing for its value.
  OrderOptionUtil.formulas = {
    curr1: null,
    list: (formula) => formula.match(/[a-z]+/g) ?? [],
    // The whole formula is looked up as one answer. If "a" was answered with 7, the result is
    // "71,72", which shows in an expectation whose answer was read; a name without an answer fails
    // with 400.
    value: (formula) => {
      const value = frame.orderOptionMap.get(formula)?.value;
      return value === undefined ? { code: 400, data: 0 } : { code: 200, data: `${value}1,${value}2` };
    },
    debug: (formula) => ({ code: formula ? 200 : 400, data: formula.length }),
  } satisfies FormulaLanguage;
});

/** Lets the series ask, and the frame answer with what comes first. */
function ask(...questions: JsonMap[]): void {
  const templates = questions.map((question, i) => new TemplateOrderOptionData({ id: i + 1, ...question }));
  for (const template of templates) DWConfig.instance.order.foptions.set(template.id, template);
  const series = new BomData({ coveringNum: 2 });
  series.orderOptions = templates;
  OrderOptionUtil.createOptions(series, frame);
}

const answers = (): unknown[] => frame.orderOptions!.map((option) => option.value);

test('each question starts with its first choice, which later ones may read', () => {
  ask(
    { param_code: 'a', param_list: '7,8' },
    { param_code: 'b', formula: 'a' },
    { param_code: 'c', formula: '5, 6' },
    { param_code: 'd', param_def: ' 012 ' },
    { param_code: 'e', is_use: 0 },
  );
  // b reads the 7 of a and starts with 71. The formula of c names no variable, and value would
  // refuse it, so its 5 shows that it is read as a plain list. " 012 " is trimmed and becomes the
  // number 12, and the question with is_use 0 gets no option.
  expect(answers()).toEqual([7, 71, 5, 12]);
  expect(frame.orderOptions![1]!.options).toEqual([71, 72]);
  expect(frame.orderOptions![1]!.toJSONObject()).toMatchObject({ hostID: 'f', hostBale: 'K1', templateID: '2' });
});

test.each([['a'], ['b']])('a question that reads itself or a later one has no choices: %s', (name) => {
  ask({ param_code: 'a', param_list: '1', param_def: '1', formula: name }, { param_code: 'b', param_def: '1' });
  // The fixed list "1" does not step in here, unlike for a formula that merely fails: a forbidden
  // reference leaves no choices at all.
  expect(frame.orderOptions![0]!.options).toBeNull();
  expect(tip.mock.lastCall![0]).toMatchObject({ message: `下单选项中引用了不支持的变量：${name}！`, type: 'warning' });
});

test('a formula that fails, or no formula language, leaves the fixed choices', () => {
  ask({ param_code: 'a', param_list: '1,2', formula: 'unknown' });
  expect(frame.orderOptions![0]!.options).toEqual([1, 2]);
  OrderOptionUtil.formulas = null;
  expect(frame.orderOptions![0]!.options).toEqual([1, 2]);
});

test('a property may be computed', () => {
  ask({ param_code: 'a', propertyA: 'exp:12345', propertyB: 'exp', propertyE: 'exp:' });
  const [option] = frame.orderOptions!;
  // What follows "exp:" goes to debug, which answers with its length, 5 for "12345". Without the
  // colon the text stays as it is, and an empty formula fails and gives an empty text.
  expect([option!.propertyA, option!.propertyB, option!.propertyE]).toEqual([5, 'exp', '']);
});

describe('casing', () => {
  const types = { param_code: 'btlx', param_list: '双包占中,无' };

  test('is offered by the options of a frame that the plan covers', () => {
    ask(types, { param_code: 'btcl', param_def: '铝' });
    expect([OrderOptionUtil.hasBordure(frame), OrderOptionUtil.retrieveBordure(frame)]).toEqual([true, false]);
    // The earlier casing hands on its width of 900, while type and profile come from the present
    // answers of the frame.
    const bordure = OrderOptionUtil.createBordure(frame, new BordureData({ id: 'old', holeWidth: 900 }))!;
    expect([bordure.holeWidth, bordure.bordureTypeOption?.value, bordure.bordureProfileOption?.value]).toEqual([
      900,
      '双包占中',
      '铝',
    ]);
    addPart({ id: 'other', code: 'frame' });
    // From here the plan covers only the other frame, so this one gets no casing although its
    // options still offer it.
    plan.hostIDs = ['other'];
    plan.hasHostIDs = true;
    expect(OrderOptionUtil.createBordure(frame)).toBeNull();
  });

  test('adds its sides to what is saved, unless there is none', () => {
    ask(types);
    frame.bom = new BomData({ id: '1' });
    frame.bordure = OrderOptionUtil.createBordure(frame);
    const saved = (): unknown[] =>
      OrderOptionUtil.exportRaws(plan, frame.orderOptions!).map(({ variable, value }) => [variable, value]);
    expect(saved()).toEqual([
      ['btlx', '双包占中'],
      ['btbs', 4],
      ['btwz', 0],
    ]);
    // The frame keeps its casing object, so it is the answer alone that drops the two added rows.
    frame.orderOptions![0]!.value = '无';
    expect(saved()).toEqual([['btlx', '无']]);
  });

  // The first plate covers 600 and each further one 580. For 1000 that takes two, and the last
  // covers 1000 − 580 = 420; for 2000 it takes four, leaving 2000 − 3 · 580 = 260. A last plate
  // that is used in full gives 0, as at 600 and 1180. The last row would need 101 plates: there
  // the count is 1 and the remainder that of a plain division, 58021 − 96 · 600 = 421.
  test.each([
    [0, 1, 0],
    [500, 1, 500],
    [600, 1, 0],
    [601, 2, 21],
    [1000, 2, 420],
    [1180, 2, 0],
    [1181, 3, 21],
    [2000, 4, 260],
    [600 + 99 * 580 + 1, 1, 421],
  ])('plates of 600 mm with 20 mm of lap over %d mm', (width, count, remainder) => {
    expect(OrderOptionUtil.getGussetNum('双包占内', 600, width, 0, 20)).toBe(count);
    expect(OrderOptionUtil.getGussetRemainder('双包占内', 600, width, 0, 20)).toBe(remainder);
    // This type is measured by the fourth argument, not the third, so the same widths give the
    // same counts from the other place.
    expect(OrderOptionUtil.getGussetNum('半包占外', 600, 0, width, 20)).toBe(count);
  });

  // With both faces the counts add up: two plates for 1000 and one for 500, while the remainder of
  // 420 is that of the 1000. A plate of 20 with a lap of 20 advances by nothing, so the answer is
  // 0 and not an endless count.
  test.each([
    ['both faces', '双包占中', 600, 20, 3, 420],
    ['no plates', '双包占中无扣板', 600, 20, 0, 0],
    ['plates that never advance', '双包占中', 20, 20, 0, 0],
  ])('%s', (_case, type, height, lap, count, remainder) => {
    expect(OrderOptionUtil.getGussetNum(type, height, 1000, 500, lap)).toBe(count);
    expect(OrderOptionUtil.getGussetRemainder(type, height, 1000, 500, lap)).toBe(remainder);
  });
});
