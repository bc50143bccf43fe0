import { type Ref, ref, watch } from 'vue';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { keepDraft } from '@edit/kit/keepDraft';
import { accountOf } from '@phone/comm/account/renewSession';
import { phone } from '@phone/platform/Phone';
import { closeOnBack, textOf } from '../usePage';

/** What stands in a dialog. */
export interface FilledForm {
  /** All that is filled in, choices and pictures too: the user is asked before it gets lost. */
  readonly contents: unknown;
  /** Fills in what the form held when the app was ended. */
  restore?(contents: any): void;
  /** Whether the form's record has all that by now, so that nothing is to be restored. */
  has?(contents: any): boolean;
  /** What others have written into the record since, and the form would write over. */
  takeOthers?(): readonly string[];
  /** The user has left the form, or doesn't want its draft back: what comes next is something else. */
  giveUp?(): void;
}

interface Options {
  readonly form: () => FilledForm | null | undefined;
  /** Names the form, and its record if it has one; empty when nothing is to be kept. */
  readonly draft: () => string;
  /** The user reads what may have come of the last sending. */
  readonly isKnown?: () => boolean;
}

/** A form over the page: it stays open, and takes no second press, until what it sends is accepted. */
export function useForm(isOpen: Ref<boolean>, { draft, form, isKnown }: Options) {
  const contents = (): unknown => form()?.contents;
  const drop = (): void => form()?.giveUp?.();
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
    restore: (held) => (form()?.has?.(held) ? null : () => form()?.restore?.(held)),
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
