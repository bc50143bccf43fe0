import type { OpenPage } from '@phone/platform/Phone';
import type { Layout } from '../layout';

const levels = new WeakMap<OpenPage, Record<Layout, number>>();

/** The dialog shown last lies above the others of its page. */
export function nextLevel(page: OpenPage, layout: Layout): number {
  const counts = levels.get(page) ?? { landscape: 10, portrait: 10 };
  levels.set(page, counts);
  return ++counts[layout];
}
