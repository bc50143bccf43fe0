import { isReplaced } from '@phone/settings/newVersion';
import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => vi.unstubAllGlobals());

const pageWith = (script: string): string => `<script type="module" crossorigin src="${script}"></script>`;

test.each([
  ['the same build', pageWith('/assets/index-1.js'), false],
  ['a network that wants people to sign in', '<!doctype html><form action="/login"></form>', false],
  ['a newer build', pageWith('/assets/index-2.js'), true],
])('what has answered is %s', async (_who, page, isNewer) => {
  vi.stubGlobal('document', { querySelector: () => ({ getAttribute: () => '/assets/index-1.js' }) });
  vi.stubGlobal('window', { location: { pathname: '/' } });
  vi.stubGlobal('fetch', async () => new Response(page));
  expect(await isReplaced()).toBe(isNewer);
});
