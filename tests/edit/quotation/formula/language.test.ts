import { FormulaEvalUtil } from '@edit/quotation/formula/FormulaEvalUtil';
import { expect, test } from 'vitest';

test.each([
  ['1200*2', 2400],
  ['(1200-50)/2', 575],
  ['007+7%3', 8],
  ['-7%3', -1],
  ['1/0-1', Infinity],
  ['1e-7*10', 0.000001],
  ['1200>1000?1:0', 1],
  ['1>2?1:3>2?2:0', 2],
  ['1>2?1:3>4?2:5', 5],
  ["'A01'=='A01'", true],
  ["'12'==12", true],
  ["'12'===12", false],
  ['true==1', true],
  ["true+'x'", 'truex'],
  ["'5'*2", 10],
  ["'5'+1", '51'],
  ["1+2+'x'", '3x'],
  ["'b'>'a'", true],
  ["'10'<'9'", true],
  ["10<'9'", false],
  ["0||'x'", 'x'],
  ['0&&kbgsnum(1)', 0],
  ['1||1/0&&0', 1],
  ['10-(-5)', 15],
  ['10- -5', 15],
  ['!0+!!5', 2],
  ['round(2.5)', 3],
  ['round(-2.5)', -2],
  ['float(3.14159, 2)', 3.14],
  ['float(1.005,2)+floor(-0.5)', 0],
  ["abs('-3')+ceil(1.2)", 5],
  ['', null],
  [' // nothing', null],
  ['/* a */ 5 /* b */;', 5],
])('%s gives %s', (text, value) => expect(FormulaEvalUtil.eval(text)).toBe(value));

test.each([
  ...['10--5', '10++5', '5;6', '1.', '1 2', '1=1', '1&1', '[1]', "'open", '/* open', '(1', '1)', '?1:2', '1?2'],
  ...['kwth*2', '框*2', 'floor', 'floor 1', 'floor(1', 'floor(,1)', '2floor(1)', '`1`', '1.2.3', '(1,2)'],
  ...['constructor', 'floor.call(1)', '('.repeat(100_000), '-'.repeat(99).replaceAll('-', '- ') + '('.repeat(9) + 1],
])('%.20s is no formula', (text) => expect(() => FormulaEvalUtil.eval(text)).toThrow(SyntaxError));

test('a long table of prices is no deep one', () => {
  const cases = Array.from({ length: 5_000 }, (_, i) => `7000<${i}?${i}:`).join('');
  expect(FormulaEvalUtil.eval(`${cases}${'1+'.repeat(5_000)}1`)).toBe(5_001);
});
