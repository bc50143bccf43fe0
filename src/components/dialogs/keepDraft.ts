import type { Ref } from 'vue';
import { keepDraft as keep } from '@edit/kit/keepDraft';
import { accountOf } from '@phone/comm/account/renewSession';
import { phone } from '@phone/platform/Phone';
import { textOf } from '../usePage';

/**
 * Keeps what a form holds until it is closed, for the account that is signed in.
 * @param nameOf the form; empty when nothing is to be kept
 * @param restore fills in what was kept
 * @param drop the user doesn't want it back
 * @param isRefused it was closed, but what it held has no other place
 * @returns forgets it once it is sent
 */
export function keepDraft(
  isOpen: Ref<boolean>,
  nameOf: () => string,
  contents: () => unknown,
  restore: (contents: unknown) => void,
  drop: () => void,
  isRefused: () => boolean,
): () => void {
  /** What the form was opened with is no draft. */
  let opened = '';
  const { forget } = keep({
    isOpen,
    nameOf: () => nameOf() && `draft ${nameOf()} ${accountOf()}`,
    begin: () => void (opened = textOf(contents())),
    typed: () => (textOf(contents()) === opened ? null : contents()),
    restore: (kept) => () => restore(kept),
    drop,
    store: phone.storage,
    isSent: isRefused,
    ask: (content) => phone.ask({ title: '提示', content }),
  });
  return forget;
}
