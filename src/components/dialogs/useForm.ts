import { type Ref, ref, watch } from 'vue';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { keepDraft } from '@edit/kit/keepDraft';
import { accountOf } from '@phone/comm/account/renewSession';
import { phone } from '@phone/platform/Phone';
import { closeOnBack, textOf } from '../usePage';

interface Form {
  /** All that is filled in, choices and pictures too: the user is asked before it gets lost. */
  readonly contents: () => unknown;
  /** Names the form, and its record if it has one; empty when nothing is to be kept. */
  readonly draft: () => string;
  /** Whether the form's record has all that by now, so that nothing is to be restored. */
  readonly has?: (contents: any) => boolean;
  /** Fills in what the form held when the app was ended. */
  readonly restore: (contents: unknown) => void;
  /** The user has left the form, or doesn't want that back: what comes next is something else. */
  readonly drop: () => void;
  /** The user reads what may have come of the last sending. */
  readonly isKnown?: () => boolean;
}

/** A form over the page: it stays open, and takes no second press, until what it sends is accepted. */
export function useForm(isOpen: Ref<boolean>, { contents, draft, drop, has, isKnown, restore }: Form) {
  const isSending = ref(false);
  /** What it was closed with; null for somebody who has left it. */
  let outcome: unknown = null;
  let opening = 0;
  watch(
    isOpen,
    (open) => {
      opening++;
      isSending.value = false;
      if (open) outcome = null;
      else if (!outcome) drop();
    },
    { flush: 'sync' },
  );
  /** As it was sent last, and not accepted. */
  let sent = '';
  const unsent = (): unknown => (isKnown?.() && textOf(contents()) === sent ? null : contents());
  /** Closes it for somebody who gives up, if they are sure. */
  const leave = closeOnBack(isOpen, unsent, () => isSending.value);
  /** What the form was opened with is no draft. */
  let opened = '';
  const kept = keepDraft({
    isOpen,
    nameOf: () => draft() && `${StorageUtil.DRAFT}${draft()} ${accountOf()}`,
    begin: () => void (opened = textOf(contents())),
    typed: () => (textOf(contents()) === opened ? null : contents()),
    restore: (held) => (has?.(held) ? null : () => restore(held)),
    drop,
    store: phone.storage,
    isSent: () => outcome === 'refused', // closed, but what it held has no other place
    ask: (content) => phone.ask({ title: '提示', content }),
  });

  /** What comes after the form was closed has nothing to do with its next opening. @returns whether it is still this one */
  function follow(): () => boolean {
    const mine = opening;
    return () => mine === opening;
  }

  /**
   * While it slides away it can still be pressed.
   * @param submit closes it when it gives something true. What is "refused" then is offered at its next opening
   */
  async function send(submit: () => Promise<unknown>): Promise<void> {
    if (isSending.value || !isOpen.value) return;
    const isSame = follow();
    isSending.value = true;
    try {
      const answer = await submit();
      if (!isSame()) return;
      sent = textOf(contents());
      if (!answer) return;
      outcome = answer;
      if (outcome !== 'refused') kept.forget();
      isOpen.value = false;
    } finally {
      if (isSame()) isSending.value = false;
    }
  }

  return { follow, isSending, leave, send };
}
