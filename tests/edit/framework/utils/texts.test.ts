/*
 * Checks the text helpers: version order, emptiness, numbers within texts, ids, Base64, dates,
 * pinyin initials and generated names. Most cases pass a literal in and compare one result, so
 * they can run in any order. The name test is different, because NameUtil remembers names between
 * calls and its expectations build on each other.
 */
import { describe, expect, test } from 'vitest';
import { Base64Util } from '@edit/framework/utils/Base64Util';
import { DateTextUtil } from '@edit/framework/utils/DateTextUtil';
import { StringUtil } from '@edit/framework/utils/StringUtil';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { CNUtil } from '@edit/spare/framework/CNUtil';
import { DateUtil } from '@edit/spare/framework/DateUtil';
import { NameUtil } from '@edit/spare/framework/NameUtil';

test.each([
  ['2.9', -1],
  ['2.11.4', -1],
  ['2.11.4.8', 0],
  ['2.11.4.10', 1],
  ['3', 1],
])('version %s against 2.11.4.8', (version, order) => {
  expect(StringUtil.compare(version, '2.11.4.8')).toBe(order);
});

// The flag only matters for the word 'undefined', which counts as empty when it is true. Blanks
// are content, and so is the word itself without the flag.
test.each([
  ['', false, true],
  [0, false, true],
  [null, false, true],
  ['  ', false, false],
  ['undefined', false, false],
  ['undefined', true, true],
])('%j counts as empty (flag %s): %s', (value, flag, empty) => {
  expect(StringUtil.empty(value, flag)).toBe(empty);
});

test('numbers are found in texts by kind', () => {
  expect(StringUtil.getNumber('宽-12.5mm', StringUtil.NUMBER_TYPE_NEGATIVE)).toBe('-12.5');
  // The integer kind drops both the sign and the decimals, and a text without digits gives an
  // empty text, not null.
  expect(StringUtil.getNumber('宽-12.5mm', StringUtil.NUMBER_TYPE_INTEGER)).toBe('12');
  expect(StringUtil.getNumber('宽', StringUtil.NUMBER_TYPE)).toBe('');
});

test('ids are version 4 UUIDs', () => {
  expect(UUIDUtil.createUID()).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
});

test('Base64 carries Chinese texts of any length', () => {
  // 100,000 characters, three UTF-8 bytes each, so a conversion that passes all bytes as call
  // arguments could overflow the stack.
  const plan = '断桥平开窗'.repeat(20_000);
  expect(Base64Util.encode('窗')).toBe('56qX');
  expect(Base64Util.decode(Base64Util.encode(plan))).toBe(plan);
});

describe('dates', () => {
  // Months count from zero, so 2 is March.
  const date = new Date(2024, 2, 5, 14, 7, 9, 7);

  test.each([
    [undefined, '2024-03-05 14:07:09:007'],
    ['YYYYMMDDHHMISSMS', '20240305140709007'],
    ['YY/MM/DD HH12', '24/03/05 02p.m.'],
  ])('written as %s', (format, text) => {
    expect(DateTextUtil.format(date, format)).toBe(text);
  });

  test('read back from the text they were written as', () => {
    expect(DateTextUtil.parse('2024-03-05 14:07:09:007')).toEqual(date);
    expect(DateTextUtil.parse('2024-03-05', 'YYYY-MM-DD')).toEqual(new Date(2024, 2, 5));
    expect(DateTextUtil.parse('null')).toBeUndefined();
    expect(() => DateTextUtil.parse('soon', 'MS')).toThrow('日期参数无效！');
  });

  test('weeks of a month begin with the given weekday', () => {
    // 1 September 2024 is a Sunday.
    expect([1, 7, 8, 30].map((day) => DateUtil.getWeekOfMonth(new Date(2024, 8, day)))).toEqual([1, 1, 2, 5]);
    // With Monday as first day, Sunday the 1st is a week of its own, 2 to 8 are week 2, and the
    // 9th opens week 3.
    expect([1, 2, 8, 9].map((day) => DateUtil.getWeekOfMonth(new Date(2024, 8, day), 1))).toEqual([1, 2, 2, 3]);
  });
});

test('names are found by the first letters of their pinyin', async () => {
  // Loading is asynchronous and has to finish before the conversion is called.
  await CNUtil.load();
  expect(CNUtil.convert('厦门a座1')).toBe('XMAZ1');
});

test('names go on after those that are known', () => {
  expect([NameUtil.createName('rail'), NameUtil.createName('rail')]).toEqual(['rail_0', 'rail_1']);
  // The highest number known counts, not the last one registered: after 7 and then 3, the next is
  // 8.
  for (const name of ['rail_7', 'rail_3', 'rail_x', 'other']) NameUtil.registName(name);
  expect([NameUtil.createName('rail'), NameUtil.createName('x')]).toEqual(['rail_8', 'x_0']);
});
