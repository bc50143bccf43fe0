import { amountOf, firstNumber, readDiscount, readEntry } from '@edit/dialogs/quotation/priceEntry';
import { expect, test } from 'vitest';

test.each([
  ['￥1,350.60', '1350.60'],
  ['1，234，567元', '1234567'],
  ['1350,60', '1350,60'],
  ['1,2345', '1,2345'],
  ['-50', '-50'],
  ['－50', '-50'],
  ['12.', '12.'],
  ['约.5元', '.5'],
  ['500，含税', '500'],
  ['350元/㎡', '350'],
  ['', ''],
  ...['1 350', '12万', '1350-50', '(200)', '（￥200）', '-￥200', '1.2k', '一千二'].map((text) => [text, text]),
])('the number in "%s" is "%s"', (text, number) => expect(firstNumber(text)).toBe(number));

const line = { label: ' 安装 ', univalent: '12.5', count: '2.1234', price: '26.54' };
test.each([
  [{}, { label: '安装', univalent: 12.5, count: 2.1234, price: 26.54 }],
  [
    { univalent: '', count: ' ', price: '-5' },
    { label: '安装', univalent: null, count: null, price: -5 },
  ],
  [{ label: ' ' }, '项目名称不能为空！'],
  [{ univalent: '12.345' }, '请输入有效的单价！'],
  [{ univalent: '12.' }, '请输入有效的单价！'],
  [{ count: '.5' }, '请输入有效的数量！'],
  [{ price: '1350,60' }, '请输入有效的金额！'],
  [{ price: '' }, '请输入有效的金额！'],
])('an entry with %o', (change, values) => expect(readEntry({ ...line, ...change })).toEqual(values));

test('the amount follows from unit price and quantity', () => {
  expect(['3', '', '3,5'].map((count) => amountOf({ ...line, count }))).toEqual(['37.5', '0', '']);
});

test('a discount is above 0 and at most 1', () => {
  expect(['1', '0.85', '0', '1.5', '85', '', '0.855'].map(readDiscount)).toEqual([
    1,
    0.85,
    null,
    null,
    null,
    null,
    null,
  ]);
});
