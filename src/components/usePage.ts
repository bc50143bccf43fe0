import { computed, inject, type InjectionKey, nextTick, onBeforeUnmount, onMounted, type Ref, watch } from 'vue';
import { type BackGuard, type OpenPage, phone } from '@phone/platform/Phone';
import type { Layout } from './layout';

export const PAGE: InjectionKey<OpenPage> = Symbol('page');

/** The open page that a component belongs to. Its options are reactive. */
export function usePage(): OpenPage {
  const page = inject(PAGE);
  if (!page) throw new Error('only inside a page');
  return page;
}

/**
 * Runs whenever the page comes to the front: when it is opened, and when those above it have closed. Also when a page
 * above that is closed by now has changed what this one shows.
 */
export function onPageShow(show: () => void): void {
  const page = usePage();
  const state = computed(() => phone.pages.top === page && (page.options.refresh ? 'stale' : 'fresh'));
  onMounted(() => watch(state, (is, was) => is && was !== 'stale' && show(), { immediate: true }));
}

/** Runs whenever the server can be reached again: what didn't come may be asked for again. */
export function onReconnect(retry: () => void): void {
  onBeforeUnmount(phone.onReconnect(retry));
}

/** Runs whenever details that lie over a list have changed something. */
export function onUpdate(renew: () => void): void {
  onBeforeUnmount(phone.events.on('update', () => renew()));
}

/** Runs when the user wants to leave the page; false keeps it open. */
export function onBack(guard: BackGuard): void {
  onBeforeUnmount(phone.pages.guard(usePage(), guard));
}

/** Ids of a region, and who a name stands for: they follow what can be read, and may come later. */
const FOLLOWING: readonly string[] = ['area_arr', 'buyer_id', 'linked'];

/** What a form holds, to compare. */
export const textOf = (contents: unknown): string =>
  JSON.stringify(contents, (key, part: unknown) => (FOLLOWING.includes(key) ? undefined : part)) ?? '';

/**
 * The back key closes what lies over the page, not the page.
 * @param contents what a form holds; null where that is no loss. Where it isn't what the form was opened with the user is
 * asked, by the browser before a reload
 * @param isSending it is on its way to the server, which may take it though the form is closed
 * @returns closes it in the same way, for the form's own buttons. False when the user stays
 */
export function closeOnBack(
  isOpen: Ref<boolean>,
  contents: () => unknown = () => null,
  isSending: () => boolean = () => false,
): (isAsked?: boolean) => Promise<boolean> {
  const page = usePage();
  let opened: string | null = null;
  let end: (() => void) | undefined;
  const isTouched = (): boolean => opened !== null && contents() !== null && textOf(contents()) !== opened;
  async function leave(isAsked = isSending() || isTouched()): Promise<boolean> {
    const content = isSending() ? '内容正在提交，退出后仍可能生效，是否退出?' : '当前内容未提交，是否退出?';
    const isSure = !isAsked || (await phone.ask({ title: '提示', content }));
    if (isSure) isOpen.value = false;
    return isSure;
  }
  const unload = (event: Event): void => void (isTouched() && event.preventDefault());
  watch(
    isOpen,
    async (open) => {
      end?.();
      end = undefined;
      opened = null;
      if (!open) return;
      const free = phone.pages.guard(page, async (isAway) => (await leave()) && isAway);
      window.addEventListener('beforeunload', unload);
      end = () => {
        free();
        window.removeEventListener('beforeunload', unload);
      };
      await nextTick(); // its fields are there, and filled in
      if (isOpen.value) opened = textOf(contents());
    },
    { immediate: true },
  );
  onBeforeUnmount(() => end?.());
  return leave;
}

/** Turns the screen whenever the page comes to the front: the one above may have turned it the other way. */
export function keepOrientation(layout: Layout): void {
  onPageShow(() => phone.screen.lock(layout === 'portrait' ? 'portrait-primary' : 'landscape-primary'));
}
