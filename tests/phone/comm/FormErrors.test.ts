import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FormErrors, isFilled } from '@phone/comm/forms/FormErrors';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a message moves no row while a finger is on the next one, and a new form has none of the last', () => {
  const errors = new FormErrors<{ name: string }>({ name: [[isFilled, '必填']] });
  errors.leave({ name: '' }, 'name');
  expect(errors.texts).toEqual({});
  vi.runAllTimers();
  expect(errors.texts).toEqual({ name: '必填' });
  errors.leave({ name: '' }, 'name');
  errors.clear();
  vi.runAllTimers();
  expect(errors.texts).toEqual({});
});
