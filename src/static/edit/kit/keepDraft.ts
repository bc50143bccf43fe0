import { nextTick, onBeforeUnmount, type Ref, watch } from 'vue';
import { parseMap } from '@edit/framework/records/VO';
import type { TextStore } from '@edit/framework/session/StorageUtil';
import { type LetGo, take } from '@edit/framework/utils/take';

interface Form {
  readonly isOpen: Readonly<Ref<boolean>>;
  /** Names the draft by its form, by what that is about, and by whose it is; empty while nothing is to be kept. */
  readonly nameOf: () => string;
  /** The fields are there, and filled in: what comes after this is the user's. */
  readonly begin: () => void;
  /** What the user has filled in; null while that is nothing. */
  readonly typed: () => unknown;
  /** @returns fills in what was kept; null when nothing of it has a place any more */
  readonly restore: (kept: any) => (() => void) | null;
  /** The user doesn't want it back. */
  readonly drop?: () => void;
  readonly store: Omit<TextStore, 'clear'>;
  readonly ask: (question: string) => Promise<boolean>;
  /** It was closed to be sent: what was typed stays until `forget` says that it has arrived. */
  readonly isSent?: () => boolean;
}

interface Keeping {
  /** For a change that the fields don't tell of. */
  keep(): void;
  /** It has arrived. The page may have gone with the answer, and the form not been closed. */
  forget(): void;
}

/**
 * Pages crash, and phones end an app that nobody sees, without a question: the camera or a look into a chat is enough. What
 * a form holds is kept until it is closed, and after such an end offered when the same one is next opened.
 */
export function keepDraft({ ask, begin, drop, isOpen, isSent, nameOf, restore, store, typed }: Form): Keeping {
  let name = '';
  /** Null while the draft isn't ours: another window has it, or the user hasn't said yet whether it is wanted. */
  let letGo: LetGo | null = null;
  /** The draft of a form that is on its way, and closed. */
  let sent = '';
  /** What comes after a form was closed has nothing to do with its next opening. */
  let opening = 0;

  function keep(): void {
    if (!letGo || !isOpen.value) return;
    const contents = typed();
    const former = name;
    name = nameOf(); // what it is about may be stored by now, and have an id
    if (former && (former !== name || contents === null)) store.removeItem(former);
    if (name && contents !== null) store.setItem(name, JSON.stringify({ contents }));
  }

  function forget(): void {
    const own = letGo ? name : sent;
    if (own) store.removeItem(own);
    release();
  }

  function release(isSent = false): void {
    sent = isSent && letGo ? name : '';
    letGo?.();
    letGo = null;
  }

  async function open(): Promise<void> {
    const mine = ++opening;
    sent = '';
    name = nameOf();
    await nextTick();
    if (mine !== opening) return;
    begin();
    const taken = name ? await take(name) : () => {};
    const fill = taken && (await offer());
    if (mine !== opening) return taken?.();
    letGo = taken;
    fill?.();
    keep();
  }

  async function offer(): Promise<(() => void) | null> {
    const kept = parseMap(name && store.getItem(name))?.contents ?? null;
    const fill = kept && restore(kept);
    if (!fill || (await ask('上次填写的内容没有提交，是否恢复？'))) return fill;
    drop?.();
    return null;
  }

  watch(
    isOpen,
    (isNow) => {
      if (isNow) return void open();
      opening++;
      if (isSent?.()) release(true);
      else forget();
    },
    { immediate: true },
  );
  watch(() => isOpen.value && JSON.stringify(typed()), keep);
  onBeforeUnmount(() => {
    opening++;
    letGo?.();
  });
  return { keep, forget };
}
