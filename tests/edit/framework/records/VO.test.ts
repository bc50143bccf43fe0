/*
 * Checks records whose properties are declared by kind over a raw object, and the Journal that
 * undoes changes to them. BarData covers the kinds; its link finds the next bar through the
 * collection known, so a linked bar must be in there to be found.
 */
import { expect, test } from 'vitest';
import { BaseData } from '@edit/framework/records/BaseData';
import { Journal } from '@edit/framework/records/Journal';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { flag, link, list, map, num, record, text } from '@edit/framework/records/record';

/**
 * Shared by the whole module, which is why the journal test clears it first.
 */
const known = new KeyedCollection<BarData>();

class BarData extends record(BaseData, {
  width: num('w', 60),
  label: text('label'),
  visible: flag('visible', true),
  cuts: list<number>('cuts'),
  craft: map('craft'),
  next: link('nextID', (id): BarData | null => known.get(id) ?? null),
}) {
  /**
   * With declare no field is defined here. A real one would be set to undefined after the parent
   * constructor, over any value that __initProp gave it during construction.
   */
  declare highlighted: boolean;

  protected override __initProp(): void {
    super.__initProp();
    this.highlighted = false;
  }
}

test('properties are read by kind, with their defaults', () => {
  // Values may come as text: '70.5' reads as a number, '0' as false, a lone 45 as a list of one,
  // and JSON text as a map.
  const bar = new BarData({ w: '70.5', visible: '0', cuts: 45, craft: '{"holes":2}' });
  expect([bar.width, bar.label, bar.visible, bar.cuts, bar.craft]).toEqual([70.5, '', false, [45], { holes: 2 }]);
  const empty = new BarData();
  expect([empty.id, empty.width, empty.visible, empty.cuts, empty.craft]).toEqual(['', 60, true, [], null]);
  // A number that is missing and has no default reads as NaN, not 0.
  expect(empty.getProperty('gap', 'number')).toBeNaN();
});

test('a record works on its own copy and keeps what it does not know', () => {
  const raw = { id: 7, w: 60, visible: 1, later: { version: 3 } };
  const bar = new BarData(raw);
  bar.width = 80;
  bar.width = '80' as never; // the same value as text changes nothing
  bar.visible = true; // nor does a switch that a server keeps as a number
  expect(raw.w).toBe(60);
  // visible is still the 1 it came with, because setting it to an equal value wrote nothing.
  expect(bar.toJSONObject()).toEqual({ id: 7, w: 80, visible: 1, later: { version: 3 } });

  bar.resetProperty('w');
  expect(bar.width).toBe(60);
  bar.parse({ label: '边框' }, false);
  expect([bar.width, bar.label]).toEqual([60, '边框']);
});

test('a clone is of the same class and independent', () => {
  const bar = new BarData({ w: 60, cuts: [45, 90] });
  const copy = bar.clone();
  copy.width = 90;
  expect(copy).toBeInstanceOf(BarData);
  expect([bar.width, copy.width, copy.highlighted, copy.className]).toEqual([60, 90, false, 'BarData']);
});

test('a removed key stays away, a null stays', () => {
  const bar = new BarData({ w: 1, memo: null });
  bar.delProperty('w');
  // The key holds null, and delProperty leaves it in place; only w disappears.
  bar.delProperty('memo');
  expect(bar.toJSONObject()).toEqual({ memo: null });
});

test('recorded work is undone and redone, links and order of records included', () => {
  known.clear();
  const [first, second] = ['1', '2'].map((id) => new BarData({ id }));
  known.set('2', second!);
  // Takes in the order of the keys and the resolved link, so undo has to restore both collection
  // and record.
  const state = (): unknown => [known.keys(), first!.toJSONObject(), first!.next?.id];

  const before = state();
  const work = Journal.record(() => {
    known.set('1', first!);
    first!.width = 90;
    // Stored as nextID '2'; reading next looks that id up in known.
    first!.next = second!;
  });
  const after = state();
  expect(after).toEqual([['1', '2'], { id: '1', w: 90, nextID: '2' }, '2']);
  work.undo();
  expect(state()).toEqual(before);
  work.redo();
  expect(state()).toEqual(after);
});

test('work that fails half-way leaves everything as it was', () => {
  const bar = new BarData({ w: 60 });
  const work = Journal.record(() => {
    // The inner recording takes back its own change before the error passes on, while the outer
    // one continues.
    expect(() =>
      Journal.record(() => {
        bar.width = 90;
        throw new Error('no such profile');
      }),
    ).toThrow('no such profile');
    expect(bar.width).toBe(60);
    bar.label = '中梃';
  });
  // Only the label is left to undo, and its key vanishes again instead of staying empty.
  work.undo();
  expect(bar.toJSONObject()).toEqual({ w: 60 });
});
