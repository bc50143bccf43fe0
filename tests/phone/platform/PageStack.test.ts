import { expect, test } from 'vitest';
import { PageStack } from '@phone/platform/PageStack';

const routes = (pages: PageStack): string[] => pages.opened.map(({ route }) => route);

test('pages lie on each other, and those below keep what they are', () => {
  const pages = new PageStack();
  pages.open('/pages/a');
  const first = pages.top!;
  pages.open('pages/b', { id: '3' });
  pages.setOptions(first, { refresh: '1' });
  pages.back(5);
  expect(pages.top).toBe(first);
  expect(first.options).toEqual({ refresh: '1' });
  pages.back();
  expect(routes(pages)).toEqual(['pages/a']);
  pages.replace('pages/c');
  pages.open('pages/d');
  pages.relaunch('pages/e');
  expect(routes(pages)).toEqual(['pages/e']);
});

test('a page without one below leads to the entry page', () => {
  const pages = new PageStack(null, 'pages/entry');
  pages.open('pages/a');
  pages.back();
  pages.back();
  expect(routes(pages)).toEqual(['pages/entry']);
});

test('what a restart brings back leaves open pages alone', () => {
  const pages = new PageStack();
  pages.open('pages/a');
  const kept = pages.top!;
  pages.restore([
    { id: kept.id, route: 'pages/a', options: {} },
    { id: 7, route: 'pages/b', options: { id: '3' } },
  ]);
  expect(pages.opened[0]).toBe(kept);
  expect(pages.top).toMatchObject({ route: 'pages/b', options: { id: '3' } });
});

test('who wants back first closes what lies over the page, and may be asked', async () => {
  const pages = new PageStack();
  for (const route of ['pages/a', 'pages/b']) pages.open(route);
  const page = pages.top!;
  const heard: string[] = [];
  let answer = (_agrees: boolean): void => {};
  pages.guard(page, () => {
    heard.push('form');
    return new Promise((resolve) => (answer = resolve));
  });
  const end = pages.guard(page, () => {
    heard.push('picker');
    end();
    return false;
  });
  await pages.leave();
  const asked = pages.leave();
  await pages.leave(); // an impatient finger
  answer(false);
  await asked;
  expect([heard, pages.top === page]).toEqual([['picker', 'form'], true]);
  const left = pages.leave();
  answer(true);
  await left;
  expect([routes(pages), pages.isGuarded]).toEqual([['pages/a'], false]);

  // An address that came closes the pages by itself.
  pages.guard(pages.top!, (isAway) => isAway);
  expect([await pages.leave(), await pages.leave(true), routes(pages)]).toEqual([false, true, ['pages/a']]);
});
