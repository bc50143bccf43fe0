import { onBeforeUnmount, type Ref, watch } from 'vue';
import { accountOf } from '@phone/comm/account/renewSession';
import { type LetGo, take } from '@phone/comm/take';
import { readJson, removeData, saveData } from '@phone/comm/tooler';
import { phone } from '@phone/platform/Phone';
import { textOf } from '../usePage';

/**
 * Phones end an app that nobody sees, and ask nobody: the camera or a look into a chat is enough. What a form holds is kept
 * until it is closed, and after such an end offered to the same account when the form is next opened.
 * @param nameOf the form; empty when nothing is to be kept
 * @param restore fills in what was kept
 * @returns forgets it once it is sent: the page may have gone with the answer, and the form not been closed
 */
export function keepDraft(
  isOpen: Ref<boolean>,
  nameOf: () => string,
  contents: () => unknown,
  restore: (contents: unknown) => void,
): () => void {
  /** Of the form that is open; closing it may take away what its name is made of. */
  let key = '';
  /** Null while the draft isn't ours. */
  let letGo: LetGo | null = null;
  /** What the form was opened with is no draft. */
  let opened = '';
  onBeforeUnmount(() => letGo?.());

  function end(): void {
    if (letGo) removeData(key);
    letGo?.();
    letGo = null;
  }

  async function offer(): Promise<void> {
    const taken = await take(key);
    if (!isOpen.value) return taken?.();
    letGo = taken;
    const kept = letGo && readJson(key);
    if (!kept) return;
    if (await phone.ask({ title: '提示', content: '上次填写的内容没有提交，是否恢复？' })) restore(kept);
    else removeData(key);
  }

  watch(
    isOpen,
    (open) => {
      if (open) {
        key = nameOf() && `draft ${nameOf()} ${accountOf()}`;
        opened = textOf(contents());
        if (key) void offer();
        return;
      }
      end();
    },
    { immediate: true },
  );
  watch(
    () => isOpen.value && textOf(contents()),
    (now) => {
      if (!now || !letGo) return;
      if (now === opened) removeData(key);
      else saveData(key, JSON.stringify(contents()));
    },
  );
  return end;
}
