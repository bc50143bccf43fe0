/*
 * Computes formulas in the context of a part and checks value, error text and what is left behind
 * afterwards. Most tests go through compute, which asks VariableUtil.value with the project that
 * is open at that moment, and answer, which replaces the order options of the shared frame. The
 * design is opened once for the file, so tests that depend on options set them first, and the one
 * that opens other designs restores design and frame at its end. The last test feeds random texts
 * to the same path and checks that the plan stays as it was.
 */
import { beforeAll, expect, test } from 'vitest';
import { QuotationBudgetData } from '@edit/catalog/quotation/QuotationBudgetData';
import { QuotationUtil } from '@edit/catalog/quotation/QuotationUtil';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { PriceUtil } from '@edit/quotation/formula/PriceUtil';
import { VariableUtil } from '@edit/quotation/formula/VariableUtil';
import { planValues } from '@tests/fixtures/edits';
import { Random } from '@tests/fixtures/Random';
import { PLANS } from '../../../../backend/demo/definitions/plans';
import { buildDemoStore } from '../../../../backend/demo/DemoStore';
import { openDesign, partOf } from '../demoWindow';

const { FAN, FRAME, GLASS, SECTION_FRAME, SECTION_FAN, STICK } = PartCode;

/**
 * Belongs to the design opened last. After another openDesign it must be fetched again, or
 * formulas would be computed for a part of a closed plan.
 */
let frame: PartFrameData;
beforeAll(() => {
  openDesign();
  frame = partOf(FRAME);
});

/**
 * The default part applies when the argument is left out. An explicit null is passed on as null,
 * which the random test uses.
 */
const compute = (formula: string, part: PartData | null = frame, keepEmpty = true) =>
  VariableUtil.value(formula, part, DWConfig.instance.project.data, 0, keepEmpty);
/**
 * These statics hold the context of a running computation. They must be null again after a success
 * and after a failure, or the next formula would start with a foreign part.
 */
const current = () => [VariableUtil.curr1, VariableUtil.curr2, VariableUtil.curr3];

/** Questions of the frame and their answers. */
function answer(...options: { label: string; variable: string; value: number | string; propertyB?: string }[]): void {
  frame.orderOptions = options.map((option) =>
    Object.assign(new OrderOptionData({ ...option, templateID: '0' }), { host: frame }),
  );
}

// A value is set in place of its name: '2框宽' with 1500 reads as 21500, not as a product. Names
// inside quotes are left alone, so 'A 框宽' stays a text and the comparison falls through to '框宽'.
// The area row is 1.5 * 1.2 * 100 = 180.
test.each([
  ['kwth*2', 3000],
  ['框宽*2', 3000],
  ['2框宽', 21500],
  ['.5+框宽', 1500.5],
  ['kwth>1000?1:0', 1],
  ['框宽>1000&&kfabh=="K01"?float(karea*100,1):0', 180],
  ["kfabh=='A 框宽'||'框宽'", '框宽'],
  ["'kwth'+string(kwth)", 'kwth1500'],
  ['10-kbkw', 15],
  ['玻璃厚2+blhd', 10, FAN],
  ['swth+xclen', 1756, SECTION_FAN, 1],
  ['zswth+kwth+dkwth', 3900, GLASS, 1],
  ['kwth // the frame’s width', 1500],
  ['', null],
  ["''", ''],
])('%s gives %s', (formula, data, code: string = FRAME, place = 0) => {
  // A negative answer must survive the minus before it: 10 - (-5) = 15, where pasting the bare
  // digits would give "10--5", which does not parse.
  answer({ label: '宽', variable: 'kbkw', value: -5 });
  expect(compute(formula, partOf(code, place ? 1 : -1))).toEqual({ code: 200, data });
  expect(current()).toEqual([null, null, null]);
});

test('an empty result is the formula itself, unless it may stay empty; a switched-off formula has no result', () => {
  expect(compute('', frame, false).data).toBe('');
  // The formula computes to an empty text and so comes back itself, with its double quotes turned
  // into single ones. The 0 of the next line counts as a result and is kept.
  expect(compute('btwz+""', frame, false).data).toBe("btwz+''");
  expect(compute('0*kwth', frame, false).data).toBe(0);
  // Such a formula gives an object without a code, so callers can't take a missing error for a
  // value of 200.
  expect([compute('//kwth'), compute('*1')]).toEqual([{}, {}]);
});

const ONLY_FANS = '只有单扇方案及其构件才能使用单扇变量';
// Of several unknown names the shortest is reported: 'nothing+ab' complains about ab. 'blhdx'
// fails as a whole although blhd is known, so a name is not matched by its beginning. An
// assignment such as kwth=1200 is a syntax error.
test.each([
  ['swth', `${ONLY_FANS} swth ！`],
  ['扇宽+扇高', `${ONLY_FANS} 扇宽 ！`],
  ['xcbh', '只有构件才能使用变量 xcbh ！'],
  ['kwth=1200', '表达式：kwth=1200 语法错误！'],
  ['宽度*2', '表达式：宽度*2 语法错误！'],
  ['nothing+ab', '表达式nothing+ab中变量“ab”不可在框使用！'],
  ['xlzk2', '表达式xlzk2中变量“xlzk2”不可在框使用！'],
  ['blhdx', '表达式blhdx中变量“blhdx”不可在框使用！'],
  ['梃方案编号', '只有梃及其构件才能使用梃变量 梃方案编号 ！'],
  ['梃方案编号', '表达式梃方案编号中变量“梃方案编号”不可在梃使用！', STICK],
  ['zzjjd(', '只有转角料方案及其构件才能使用转角料变量 zzjjd ！'],
  ['pskcnt(0,0,0)', '表达式：pskcnt(0,0,0) 语法错误！'],
])('%s fails: %s', (formula, error, code: string = FRAME) => {
  // A failure still carries the number 0 as data, so the code or the error must be read to tell it
  // from a real zero.
  expect(compute(formula, partOf(code))).toEqual({ code: 400, data: 0, error });
  expect(current()).toEqual([null, null, null]);
});

test('answers of order options are read by their label or variable, and stay texts whatever they say', () => {
  const values = { label: '门宽', variable: 'mk', value: 900 };
  // The remark holds a variable name, a quote and the start of a comment. Joined with 900 it must
  // come out letter for letter, neither computed nor closing the text around it.
  answer(
    values,
    { label: '备注(A)', variable: 'bz', value: `kwth'+1/*` },
    { label: '备注', variable: 'bz2', value: '' },
  );
  expect([compute('门宽+10').data, compute('mk*2').data, compute('2门宽').data]).toEqual([910, 1800, 2900]);
  expect(compute('bz+门宽').data).toBe(`kwth'+1/*900`);
  expect(compute("bz2==''").data).toBe(true);
  expect(compute('备注(A)').code).toBe(400);
  // Same label, another variable: the label must go on working and the old variable mk must fail,
  // so names kept from before the change may not be used.
  answer({ ...values, variable: 'dk' });
  expect(compute('门宽+10').data, 'after the question has changed').toBe(910);
  expect(compute('mk').code).toBe(400);
});

test('formulas that lead to each other end, others find their part again', () => {
  // The option's formula asks for itself twice, so without a stop each level would start two more.
  // It has to end as an ordinary failure with code 400.
  answer({ label: '圈', variable: 'q', value: 1, propertyB: "exp:propb('q')+propb('q')+1" });
  expect(compute("propb('q')")).toMatchObject({ code: 400, data: 0 });
  // Each propb computes 1500 / 2 = 750 by a formula of its own, in the middle of the outer one.
  // The kwth between them must still find the frame: 750 + 1500 + 750 = 3000.
  answer({ label: '宽', variable: 'w', value: 1, propertyB: 'exp:kwth/2' });
  expect(compute("propb('w')+kwth+propb('w')").data).toBe(3000);

  // Here the inner formula belongs to another part: xcwth / 2 = 30 is read from the bar, after
  // which kwth must come from the frame again.
  const bar = partOf<PartPositionData>(SECTION_FRAME);
  bar.temSection!.formulaOffset = 'xcwth/2';
  expect(compute(`clcd('${bar.number}')+kwth`).data).toBe(2730); // 1200 + 30
});

// Price and count may arrive as texts but are reckoned as numbers: '12.5' and '4' give 16.5, not
// '12.54'. A negative price is subtracted correctly, 100 - (-5) = 105.
test.each([
  ['univalent*count', 12.5, 4, 50],
  ['100-univalent', -5, 1, 105],
  ['univalent+count', '12.5', '4', 16.5],
  ['count>2?univalent*kwth:0', 1, 3, 1500],
])('the price %s of %s and %s is %s', (formula, univalent, count, price) =>
  expect(PriceUtil.price(formula, univalent, count, frame, null)).toEqual({ code: 200, data: price }),
);

// The order is by length and a repeated name is listed once. round is left out as a function,
// while the a in its brackets is listed.
test('names: short ones first, without quoted ones and functions', () => {
  expect(VariableUtil.list("bbb+'cc'+round(a)+aa+bbb+_b")).toEqual(['a', 'aa', '_b', 'bbb']);
  expect(VariableUtil.replace("a+'a'+a", 'a', 'b')).toBe("b+'a'+b");
  const isIndexed = ['zsblfanum2', 'zsblfanum', 'zsblfanumx', 'zsblfanum*2'];
  // The name may be followed by digits or by nothing. A letter or an operator after it makes it
  // something else.
  expect(isIndexed.map((text) => QuotationUtil.isDynaVar(text, 'zsblfanum'))).toEqual([true, true, false, false]);
  const budgets = [{ material_formula: 'blfa2' }, { number_formula: 'swnum' }, { number_formula: 'blfa' }];
  expect(budgets.map((raw) => new QuotationBudgetData(raw).theoremFans)).toEqual([true, true, false]);
});

test('every formula of the demo store has a value for every part of its kind', () => {
  const { budgets, limits, priceItems } = buildDemoStore();
  // Maps the type written in a record to the kind of part its formulas are computed for. D and S
  // both stand for sashes here.
  const codes: Readonly<Record<string, string>> = {
    K: FRAME,
    T: STICK,
    ZS: PartCode.LEAF,
    D: FAN,
    S: FAN,
    ZHK: PartCode.TRANSFER,
    ZJL: PartCode.CORNER,
  };
  const keys = ['price', 'area', 'formula', 'material_formula', 'length_formula', 'number_formula'];
  // Notes the types that had a formula computed. The loops would pass silently if no part matched,
  // so the set is compared with all the types at the end.
  const done = new Set<string>();
  for (const id of ['5006', '5009']) {
    const { plan } = openDesign(PLANS.find((each) => each.id === id)!.design);
    for (const record of [...budgets, ...limits, ...priceItems])
      for (const part of plan.parts.find('code', codes[String(record.type)]!))
        for (const key of keys)
          if (record[key]) {
            done.add(String(record.type));
            expect(compute(String(record[key]), part), String(record[key])).not.toHaveProperty('error');
          }
  }
  expect([...done].sort()).toEqual(Object.keys(codes).sort());
  // Later tests use the shared frame, which has to belong to the default design again.
  openDesign();
  frame = partOf(FRAME);
  expect(frame.orderOptions!.map(({ variable, options }) => [variable, options?.length])).toEqual([
    ['btlx', 9],
    ['btcl', 2],
    ['btkb', 2],
    ['djgd', 3],
    ['azfs', 2],
    ['ctsm', 1],
    ['bzsm', 0],
  ]);
});

test('whatever is written as a formula ends soon, with a value or an error, and changes nothing', () => {
  // The fixed seed gives the same texts on each run, so a failure can be repeated.
  const random = new Random(7);
  // Brackets are listed twice to be drawn twice as often as the other pieces, which makes calls
  // and closed groups more likely.
  const pieces = [
    'kwth',
    '框宽',
    'swth',
    'xlzk',
    'clcd',
    'pskcnt',
    'wjprop',
    'propb',
    'blprop',
    'string',
    'float',
    'kblmj',
    'dsprop',
    '(',
    ')',
    '(',
    ')',
    ',',
    '+',
    '-',
    '*',
    '/',
    '%',
    '?',
    ':',
    '&&',
    '||',
    '==',
    '!',
    '<',
    ';',
    ' ',
    "'",
    '"',
    '.',
    '0',
    '1',
    '2',
    '1e9',
    '007',
    "'K1'",
    '//',
    '/*',
    'true',
    'NaN',
    'constructor',
    '__proto__',
    '宽',
    '\\u0000',
    '\\n',
    '=',
  ];
  const parts = [frame, partOf(FAN, 1), partOf(SECTION_FAN), partOf(STICK), partOf(GLASS), null];
  // Taken before the first formula and compared after the last, so any change a formula makes to
  // these values shows up, though not which formula made it.
  const before = planValues();
  let longest = 0;
  let values = 0;
  for (let i = 0; i < 100_000; i++) {
    const text = Array.from({ length: random.between(1, 12) }, () => random.pick(pieces)).join('');
    const part = random.pick(parts)!;
    // Processor time of this process, in microseconds, divided by 1000 to give milliseconds.
    // Waiting while other processes run is not counted, so a busy machine does not fail the limit
    // of 200.
    const start = process.cpuUsage();
    const { code, data, error } = compute(text, part);
    longest = Math.max(longest, process.cpuUsage(start).user / 1000);
    // Counted so that the test can't pass with nearly all texts being rejected: over 2000 of the
    // 100,000 must give a value.
    if (code === 200) values++;
    if (code === 400) expect([data, typeof error]).toEqual([0, 'string']);
    else expect([undefined, 200]).toContain(code);
    if (data != null) expect(['number', 'string', 'boolean']).toContain(typeof data);
  }
  expect(values).toBeGreaterThan(2_000);
  expect(longest).toBeLessThan(200);
  expect(planValues()).toEqual(before);
}, 180_000);
