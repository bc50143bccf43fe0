import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { dropOldDrafts } from '@shared/drafts/dropOldDrafts';
import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => void vi.useRealTimers());

test('a draft goes a month after it was written last, and nothing else does', () => {
  vi.useFakeTimers();
  const { local } = StorageUtil;
  local.clear();
  const write = (...names: string[]): void => names.forEach((name) => local.setItem(name, '{"contents":"林晓"}'));
  write('draft order 5001', 'phone.draft customer', 'draft project 5002', 'net');
  local.setItem('phone.draft suggestion', '希望增加颜色');
  const left = (days: number): unknown => {
    vi.advanceTimersByTime(days * 24 * 3600_000);
    dropOldDrafts();
    return StorageUtil.names.sort();
  };
  expect(left(100)).toHaveLength(5); // from an earlier version
  write('draft project 5002');
  expect(left(20)).toHaveLength(5);
  expect(left(20)).toEqual(['draft project 5002', 'net', 'phone.draft suggestion']);
  expect(JSON.parse(local.getItem('draft project 5002')!)).toMatchObject({ contents: '林晓' });
});
