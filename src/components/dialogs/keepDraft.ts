import { onBeforeUnmount, type Ref, watch } from 'vue';
import { accountOf } from '@phone/comm/account/renewSession';
import { readJson, removeData, saveData } from '@phone/comm/tooler';
import { phone } from '@phone/platform/Phone';
import { textOf } from '../usePage';

type LetGo = () => void;

/**
 * Takes a draft, unless a form in another tab has it. It is taken until it is let go, or until the page is gone. Browsers
 * that can't tell give it to everybody.
 */
const take = (name: string): Promise<LetGo | null> =>
  new Promise((resolve) => {
    const free = (): void => resolve(() => {});
    const { locks } = navigator as { readonly locks?: LockManager };
    if (!locks) return free();
    locks
      .request(name, { ifAvailable: true }, (lock) =>
        lock ? new Promise<void>((letGo) => resolve(letGo)) : resolve(null),
      )
      .catch(free);
  });

/**
 * Phones end an app that nobody sees, and ask nobody: the camera or a look into a chat is enough. What a form holds is kept
 * until it is closed, and after such an end offered to the same account when the form is next opened.
 * @param nameOf the form; empty when nothing is to be kept
 * @param restore fills in what was kept
 */
export function keepDraft(
  isOpen: Ref<boolean>,
  nameOf: () => string,
  contents: () => unknown,
  restore: (contents: unknown) => void,
): void {
  const keyOf = (): string => `draft ${nameOf()} ${accountOf()}`;
  /** Null while the draft isn't ours. */
  let letGo: LetGo | null = null;
  onBeforeUnmount(() => letGo?.());

  async function offer(): Promise<void> {
    const taken = await take(keyOf());
    if (!isOpen.value) return taken?.();
    letGo = taken;
    const kept = letGo && readJson(keyOf());
    if (!kept) return;
    if (await phone.ask({ title: '提示', content: '上次填写的内容没有提交，是否恢复？' })) restore(kept);
    else removeData(keyOf());
  }

  watch(isOpen, (open) => {
    if (!nameOf()) return;
    if (open) return void offer();
    if (letGo) removeData(keyOf());
    letGo?.();
    letGo = null;
  });
  watch(
    () => isOpen.value && nameOf() && textOf(contents()),
    // Opening and closing it changes nothing in it.
    (now, before) => now && before && letGo && saveData(keyOf(), JSON.stringify(contents())),
  );
}
