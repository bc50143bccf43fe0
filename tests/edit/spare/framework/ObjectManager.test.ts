import { expect, test } from 'vitest';
import { KeyboardManager } from '@edit/framework/core/KeyboardManager';
import { ObjectManager } from '@edit/spare/framework/ObjectManager';

class Marker {}

test('an object handed back is lent again, once', () => {
  const [first, second] = [ObjectManager.borrow(Marker)!, ObjectManager.borrow(Marker)!];
  expect(first).not.toBe(second);
  ObjectManager.remand(first);
  ObjectManager.remand(first);
  expect([ObjectManager.Length(Marker), ObjectManager.Length()]).toEqual([1, 2]);
  expect(ObjectManager.borrow(Marker)).toBe(first);
  expect(ObjectManager.Length(Marker)).toBe(0);
});

test('modifier keys are numbered by their bits', () => {
  expect([KeyboardManager.FUNCKEYS[0], KeyboardManager.FUNCKEYS[5]]).toEqual(['false-false-false', 'true-false-true']);
});
