import { expect, test } from 'vitest';
import { dropEmptyKeys } from '@edit/kit/planLists';

test('what is searched for', () => {
  expect(dropEmptyKeys({ name: '', count: 0, own: false, tel: '139', days: undefined })).toEqual({ tel: '139' });
});
