/*
 * Checks that Memo repeats a lookup on each call outside Memo.within and remembers it per key
 * inside.
 */
import { Memo } from '@edit/framework/records/Memo';
import { expect, test, vi } from 'vitest';

test('a lookup is made once for as long as nothing changes, and anew afterwards', () => {
  const memo = new Memo<string, number | undefined>();
  const find = vi.fn((key: string) => (key ? key.length : undefined));
  const look = (...keys: string[]) => keys.map((key) => memo.get(key, () => find(key)));
  look('ab', 'ab');
  expect(find).toHaveBeenCalledTimes(2);

  Memo.within(() => {
    expect(look('ab', 'ab', '', '')).toEqual([2, 2, undefined, undefined]);
    Memo.within(() => look('ab')); // part of the same work
    // Two calls from before, one for 'ab' and one for ''. The undefined result is remembered too,
    // and the inner within adds none.
    expect(find).toHaveBeenCalledTimes(4);
  });
  // The parse error ends the work; what it remembered must go as well, or the next within would
  // not see 7.
  expect(() => Memo.within(() => look('ab').concat(look('').map(() => JSON.parse('?'))))).toThrow();
  find.mockReturnValue(7);
  expect(Memo.within(() => look('ab'))).toEqual([7]);
});
