import { type Ref, watch } from 'vue';
import { accountOf } from '@phone/comm/account/renewSession';
import { readJson, removeData, saveData } from '@phone/comm/tooler';
import { phone } from '@phone/platform/Phone';
import { textOf } from '../usePage';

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

  async function offer(): Promise<void> {
    const kept = readJson(keyOf());
    if (!kept) return;
    if (await phone.ask({ title: '提示', content: '上次填写的内容没有提交，是否恢复？' })) restore(kept);
    else removeData(keyOf());
  }

  watch(isOpen, (open) => {
    if (!nameOf()) return;
    if (open) void offer();
    else removeData(keyOf());
  });
  watch(
    () => isOpen.value && nameOf() && textOf(contents()),
    // Opening and closing it changes nothing in it.
    (now, before) => now && before && saveData(keyOf(), JSON.stringify(contents())),
  );
}
