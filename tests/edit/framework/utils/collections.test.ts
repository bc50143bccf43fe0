/*
 * Checks the helpers for lists, values and records that the editor's data passes through: sorting,
 * converting, comparing, copying and collecting. Several of them change the list or object they
 * are given instead of returning a new one, and the tests check which.
 */
import { expect, test } from 'vitest';
import { KXObject } from '@edit/framework/core/KXObject';
import { BaseData } from '@edit/framework/records/BaseData';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { CommaListUtil } from '@edit/framework/utils/CommaListUtil';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { ObjectUtil } from '@edit/framework/utils/ObjectUtil';
import { ArrayUtil } from '@edit/spare/framework/ArrayUtil';

// The two methods read codes differently: 16 sorts downwards in sortOn and upwards in sortOn2, so
// a call cannot switch method and keep its code.
test.each([
  ['sortOn', 16, [3, 2, 1]],
  ['sortOn', 18, [1, 2, 3]],
  ['sortOn', -1, [3, 2, 1]],
  ['sortOn2', 16, [1, 2, 3]],
  ['sortOn2', 2, [3, 2, 1]],
] as const)('%s reads the code %d its own way', (sort, code, expected) => {
  const list = [{ a: 2 }, { a: 1 }, { a: 3 }];
  expect(ArrayUtil[sort](list, 'a', code).map(({ a }) => a)).toEqual(expected);
  // Sorting returns a new list and leaves the given one in its order.
  expect(list.map(({ a }) => a)).toEqual([2, 1, 3]);
});

test('sorting by two keys, the second falling', () => {
  const list = [
    { x: 2, y: 1 },
    { x: 1, y: 1 },
    { x: 1, y: 2 },
  ];
  // x rises and y falls within equal x. Each item is shown as x * 10 + y, so x 1, y 2 is 12.
  expect(ArrayUtil.sortOn(list, ['x', 'y'], [1, -1]).map(({ x, y }) => x * 10 + y)).toEqual([12, 11, 21]);
});

test('lists are moved, turned and thinned out in place', () => {
  // Each call starts from a fresh a, b, c, b and returns what the work made of it.
  const change = (work: (list: string[]) => void): string => {
    const list = [...'abcb'];
    work(list);
    return list.join('');
  };
  // An index past the end means the end.
  expect(change((list) => ArrayUtil.move(list, 0, 9))).toBe('bcba');
  // A negative step brings the last item to the front.
  expect(change((list) => ArrayUtil.scroll(list, -1))).toBe('babc');
  // The flag stops after the first match; without it, both b go.
  expect(change((list) => ArrayUtil.remove(list, true, 'b'))).toBe('acb');
  expect(change((list) => ArrayUtil.remove(list, false, 'b'))).toBe('ac');
  // 1 and '1' count as the same, and the first one stays.
  expect(ArrayUtil.unique([1, '1', 2])).toEqual([1, 2]);
});

test.each([
  ['1', Boolean, [], true],
  ['FALSE', Boolean, [], false],
  [' ', Boolean, [], false],
  [undefined, Number, [10], 10],
  ['12px', Number, [0], 0],
  ['undefined', String, [], 'undefined'],
  ['{"a":1}', Object, [], { a: 1 }],
  ['abc', Object, [], undefined],
])('%j converts to %o', (value, target, defaults, expected) => {
  // A text that cannot be read gives the default if there is one, or undefined, but no error:
  // '12px' becomes 0.
  expect(ObjectUtil.convert(value, target, ...defaults)).toEqual(expected);
});

test('equality looks into lists, maps and dates', () => {
  expect(ObjectUtil.compare({ a: [1, { b: 2 }] }, { a: [1, { b: 2 }] })).toBe(true);
  expect(ObjectUtil.compare({ a: 1 }, { a: 1, b: 2 })).toBe(false);
  // Dates have no fields of their own to compare, so they need a check by time.
  expect(ObjectUtil.compare(new Date(1), new Date(2))).toBe(false);
});

test('copied fields never reach a class through its prototype', () => {
  const target = {};
  // Parsed JSON really owns a __proto__ field, and assigning it would change the target's
  // prototype. Both that and constructor are skipped; kind is copied.
  ObjectUtil.mapping(JSON.parse('{"__proto__":{"evil":1},"constructor":1,"kind":"frame"}') as object, target);
  expect(Object.keys(target)).toEqual(['kind']);
  expect(new KXObject()).not.toHaveProperty('evil');
});

test('a slot holds one value as itself and two as a list', () => {
  const slot: Record<string, unknown> = {};
  ObjectUtil.push(slot, 'k', 'a');
  ObjectUtil.push(slot, 'k', 'a');
  // The same value again does not start a list; only a different one does.
  expect(slot.k).toBe('a');
  ObjectUtil.push(slot, 'k', 'b');
  expect(slot.k).toEqual(['a', 'b']);
});

test('children are written as one map or a list of maps, under their own root name', () => {
  const plan = {};
  DataUtil.mappingObj(plan, [new BaseData({ id: '1' }, 'part')]);
  // These records have no root name, so the argument supplies it. Two records give a list, the
  // single one above a plain map.
  DataUtil.mappingObj(plan, [new BaseData({ id: '2' }), new BaseData({ id: '3' })], 'edges');
  expect(plan).toEqual({ part: { id: '1' }, edges: [{ id: '2' }, { id: '3' }] });
});

test('records are read into collections under their ids', () => {
  const found = DataUtil.resolveMap(null, [{ id: 20 }, { id: 3 }], BaseData);
  expect(found?.keys()).toEqual(['3', '20']);
  // An empty list gives undefined rather than an empty collection, so callers have to expect that.
  expect(DataUtil.resolveMap(null, [], BaseData)).toBeUndefined();

  const ids = ['0', '3', '7'];
  DataUtil.filter(found!, ids);
  // The list of ids itself is thinned out: '3' is in the collection and '0' is dropped, which
  // leaves the id still to be found.
  expect(ids).toEqual(['7']);
});

test('items of a comma list; an index past the end reads the first', () => {
  expect([0, 1, 3].map((index) => CommaListUtil.getNumber('10,20,30', index))).toEqual([10, 20, 10]);
  expect(CommaListUtil.getNumber('', 0)).toBe(0);
});

test('a collection lists whole numbers first and brings a record back to its place', () => {
  const records = new KeyedCollection<string>();
  for (const key of ['20', 'b', '3', 'a']) records.set(key, key);
  expect(records.toArray()).toEqual(['3', '20', 'b', 'a']);
  // Shortening drops records from the end of the listed order, not by when they were added: b and
  // a go, though b came before 3.
  records.length = 2;
  expect(records.keys()).toEqual(['3', '20']);
});
