import { expect, test } from 'vitest';
import { dayOf, formatDateTime, formatDay, readDay } from '@shared/page/dates';

test.each([
  ['yyyy-MM-dd', '2027-01-05'],
  ['yy M/d', '27 1/5'],
  ['h:m:s', '0:7:9'],
  ['hh:mm:ss.S', '00:07:09.30'],
  ['yyyy q', '2027 1'],
  ['dd dd', '05 dd'],
])('a date as %s', (pattern, text) => {
  expect(formatDateTime(new Date(2027, 0, 5, 0, 7, 9, 30), pattern)).toBe(text);
});

test('a day of a search, and of what a server tells', () => {
  const late = new Date(2027, 10, 30, 23, 59);
  expect(formatDay(late)).toBe('2027-11-30');
  expect([String(late.getTime() / 1000), 0, undefined].map(dayOf)).toEqual(['2027-11-30', '', '']);
});

test('a day as people write it', () => {
  const year = new Date().getFullYear();
  const days = ['2027-1-5', '2027年1月5日', '２０２７．０１．０５', '20270105'];
  expect(new Set(days.map(readDay))).toEqual(new Set(['2027-01-05']));
  expect(['1-20', '1月20日'].map(readDay)).toEqual([`${year}-01-20`, `${year}-01-20`]);
  expect(['2027-02-30', '21', '1/2/27', '下周五', ''].map(readDay)).toEqual(['', '', '', '', '']);
});
