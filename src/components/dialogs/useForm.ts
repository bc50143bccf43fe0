import { type Ref, ref, watch } from 'vue';
import { closeOnBack } from '../usePage';
import { keepDraft } from './keepDraft';

interface Form {
  /** All that is filled in, choices and pictures too: the user is asked before it gets lost. */
  readonly contents: () => unknown;
  /** Names the form, and its record if it has one; empty when nothing is to be kept. */
  readonly draft: () => string;
  /** Fills in what the form held when the app was ended. */
  readonly restore: (contents: unknown) => void;
  /** The user has left the form, or doesn't want that back: what comes next is something else. */
  readonly drop: () => void;
}

/** A form over the page: it stays open, and takes no second press, until what it sends is accepted. */
export function useForm(isOpen: Ref<boolean>, { contents, draft, drop, restore }: Form) {
  const isSending = ref(false);
  let isRefused = false;
  let isAccepted = false;
  let opening = 0;
  watch(
    isOpen,
    (open) => {
      opening++;
      isSending.value = false;
      if (open) isRefused = isAccepted = false;
      else if (!isAccepted) drop();
    },
    { flush: 'sync' },
  );
  /** Closes it for somebody who gives up, if they are sure. */
  const leave = closeOnBack(isOpen, contents, () => isSending.value);
  const forgetDraft = keepDraft(isOpen, draft, contents, restore, drop, () => isRefused);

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
      const outcome = await submit();
      if (!outcome || !isSame()) return;
      isRefused = outcome === 'refused';
      isAccepted = true;
      if (!isRefused) forgetDraft();
      isOpen.value = false;
    } finally {
      if (isSame()) isSending.value = false;
    }
  }

  return { follow, isSending, leave, send };
}
