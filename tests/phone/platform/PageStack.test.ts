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
