import { computed, inject, type InjectionKey, onMounted, watch } from 'vue';
import { type OpenPage, phone } from '@phone/platform/Phone';
import type { Layout } from './layout';

export const PAGE: InjectionKey<OpenPage> = Symbol('page');

/** The open page that a component belongs to. Its options are reactive. */
export function usePage(): OpenPage {
  const page = inject(PAGE);
  if (!page) throw new Error('only inside a page');
  return page;
}

/** Runs whenever the page comes to the front: when it is opened, and when those above it have closed. */
export function onPageShow(show: () => void): void {
  const page = usePage();
  const isFront = computed(() => phone.pages.top === page);
  onMounted(() => watch(isFront, (is) => is && show(), { immediate: true }));
}

/** Turns the screen whenever the page comes to the front: the one above may have turned it the other way. */
export function keepOrientation(layout: Layout): void {
  onPageShow(() => phone.screen.lock(layout === 'portrait' ? 'portrait-primary' : 'landscape-primary'));
}
