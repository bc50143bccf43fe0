import { computed, inject, type InjectionKey, onBeforeUnmount, onMounted, type Ref, watch } from 'vue';
import { type BackGuard, type OpenPage, phone } from '@phone/platform/Phone';
import { pausePresses } from '@shared/page/pausePresses';
import type { Layout } from './layout';

export const PAGE: InjectionKey<OpenPage> = Symbol('page');

/** The open page that a component belongs to. Its options are reactive. */
export function usePage(): OpenPage {
  const page = inject(PAGE);
  if (!page) throw new Error('only inside a page');
  return page;
}

/**
 * Runs when the page comes to the front: when it is opened, when those above it have closed, and when one of those asks
 * for a refresh after that.
 */
export function onPageShow(show: () => void): void {
  const page = usePage();
  const state = computed(() => phone.pages.top === page && (page.options.refresh ? 'stale' : 'fresh'));
  onMounted(() => watch(state, (is, was) => is && was !== 'stale' && show(), { immediate: true }));
}

/** Runs when the server can be reached again, to load what has failed. */
export function onReconnect(retry: () => void): void {
  onBeforeUnmount(phone.onReconnect(retry));
}

/** Runs when a detail above a list has changed something. @param renew gets the id of the record, if it is one */
export function onUpdate(renew: (id?: string) => void): void {
  onBeforeUnmount(phone.events.on('update', (news) => renew((news as { id?: string }).id)));
}

/** Runs when the user wants to leave the page; false keeps it open. */
export function onBack(guard: BackGuard): void {
  onBeforeUnmount(phone.pages.guard(usePage(), guard));
}

/** Lets the back key close something over the page, and not the page. */
export function closeOnBack(isOpen: Ref<boolean>): void {
  const page = usePage();
  let free = (): void => {};
  const close: BackGuard = (isAway) => {
    isOpen.value = false;
    return isAway;
  };
  watch(
    isOpen,
    (open, before) => {
      free();
      if (!open && before) pausePresses();
      free = open ? phone.pages.guard(page, close) : () => {};
    },
    { immediate: true },
  );
  onBeforeUnmount(() => free());
}

/** Turns the screen whenever the page comes to the front, since the page above may have turned it. */
export function keepOrientation(layout: Layout): void {
  onPageShow(() => phone.screen.lock(layout === 'portrait' ? 'portrait-primary' : 'landscape-primary'));
}
