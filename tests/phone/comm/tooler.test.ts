/*
 * Checks the helpers for stored values, screen units, dates, addresses and trees, mostly by how
 * they treat missing or broken input. Stored values and the screen belong to the test phone, which
 * is new for every test.
 */
import { beforeEach, expect, test } from 'vitest';
import {
  clear,
  dateFormatForSecond,
  getAddressFromOrder,
  getAllData,
  getDeepDataCheck,
  getMonthFinalDay,
  readData,
  readJson,
  rpx2px,
  saveData,
  shouldToLimitOrderList,
  timeFormat,
  treeFindPath,
} from '@phone/comm/tooler';
import type { TestPhone } from '@phone/platform/TestPhone';
import { startPhone } from '../startPhone';

let phone: TestPhone;
beforeEach(() => void (phone = startPhone()));

test('values are kept as text, and missing ones read back as none', () => {
  for (const [key, value] of Object.entries({ a: 1, b: true, c: '', d: undefined, e: '{"x":1}', f: '{"x"' }))
    saveData(key, value);
  // undefined is not kept as the word "undefined" but reads back like a key never saved, whereas
  // '' stays ''.
  expect(['a', 'b', 'c', 'd', 'none'].map(readData)).toEqual(['1', 'true', '', null, null]);
  expect([readJson('e'), readJson('f'), readJson('none')]).toEqual([{ x: 1 }, null, null]);
  const kept = ['versionType', 'draft intention 125 901', 'photo 7001 125 901'];
  for (const key of kept) saveData(key, 'x');
  clear();
  // Drafts, photos and the chosen version type outlive clear; the keys a to f are gone.
  expect(getAllData().map(({ key }) => key)).toEqual(kept);
});

// 100 × 375 / 750 = 50, but the wide screen doesn't follow that rule, which would give about 137.
test.each([
  [1024, 80],
  [375, 50],
])('on a screen of %i px, 100 units are %i px', (width, px) => {
  Object.assign(phone.screen.current, { width });
  expect(rpx2px(100)).toBe(px);
});

test('dates', () => {
  // Date counts months from 0, so 2 is March; getMonthFinalDay below counts from 1.
  const date = new Date(2024, 2, 5, 7, 8, 9);
  expect(timeFormat(date, 'yy/M/d')).toBe('24/3/5');
  expect([0, date.getTime()].map((time) => dateFormatForSecond(time, true))).toEqual(['', '2024-03-05 07:08:09']);
  expect([getMonthFinalDay(2024, 2), getMonthFinalDay(2023, 12)]).toEqual([29, 31]);
});

const city = [
  {
    value: '1',
    label: '东岚省',
    children: [{ value: '11', label: '岚城市', children: [{ value: '111', label: '湖东区' }] }],
  },
];

// A number matches its text. An unknown city empties the whole address, while an empty one still
// leaves the street.
test.each([
  [{ province_id: 1, city_id: '11', area_id: '111', project_address: '栎岸花园' }, '东岚省 岚城市 湖东区 栎岸花园'],
  [{ province_id: '1', city_id: '12', area_id: '111', project_address: '栎岸花园' }, ''],
  [{ province_id: '1', city_id: '', area_id: '111', project_address: '栎岸花园' }, '栎岸花园'],
  [undefined, ''],
])('the address of an order at %o', (extend_order_common, address) => {
  expect(getAddressFromOrder({ extend_order_common }, city)).toBe(address);
});

test('ways into records and trees', () => {
  // 0 is a value and must not be taken for missing.
  expect([getDeepDataCheck({ a: { b: 0 } }, 'a', 'b'), getDeepDataCheck({ a: null }, 'a', 'b')]).toEqual([0, '']);
  expect(treeFindPath(city, ({ label }) => label.endsWith('市')).map(({ value }) => value)).toEqual(['1', '11']);
  expect(treeFindPath(null, () => true)).toEqual([]);
});

test.each([
  [{ is_clerk: '2', is_storeorder: '2', clerk_id: '8' }, '8'],
  [{ is_clerk: '2', is_storeorder: '2', clerk_id: '' }, false],
  [{ is_clerk: '1', is_storeorder: '2', clerk_id: '8' }, false],
])('%o sees orders of %s only', (user, clerk) => {
  expect(shouldToLimitOrderList(user)).toBe(clerk);
});
