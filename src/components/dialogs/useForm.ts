import { computed, type Ref, ref, watch } from 'vue';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { keepDraft } from '@edit/kit/keepDraft';
import { accountOf } from '@phone/comm/account/renewSession';
import type { FormPress } from '@phone/comm/requests/press';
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
}

interface Options {
  readonly form: () => FilledForm | null | undefined;
  /** Names the form, and its record if it has one; empty when nothing is to be kept. */
  readonly draft: () => string;
}

/** A form as the device keeps it. */
interface Kept {
  readonly held: unknown;
  readonly id: string;
}

const NO_ANSWER = '没有收到服务器的回复，可能已经提交。联网后请再次点击，以确认是否成功。';

/**
 * A form over the page: it stays open, and takes no second press, until what it sends is accepted. Where no answer comes it
 * may have arrived all the same: it stays as it was sent, and the next press sends the same again, which a server does once.
 */
export function useForm(isOpen: Ref<boolean>, { draft, form }: Options) {
  const contents = (): unknown => form()?.contents;
  const isSending = ref(false);
  /** Of what has no answer so far. */
  const id = ref('');
  /** What it was closed with; null for somebody who has left it. */
  let outcome: unknown = null;
  let opening = 0;
  watch(
    isOpen,
    (open) => {
      opening++;
      isSending.value = false;
      if (open) outcome = null;
      else if (id.value) phone.events.emit('update', { msg: '' }); // the lists say whether it has arrived
      id.value = '';
    },
    { flush: 'sync' },
  );
  /** Closes it for somebody who gives up, if they are sure. */
  const leave = closeOnBack(isOpen, contents, () => id.value !== '');
  /** What the form was opened with is no draft. */
  let opened = '';
  const kept = keepDraft({
    isOpen,
    nameOf: () => draft() && `${StorageUtil.DRAFT}${draft()} ${accountOf()}`,
    begin: () => void (opened = textOf(contents())),
    typed: (): Kept | null => (textOf(contents()) === opened ? null : { held: contents(), id: id.value }),
    restore({ held, id: sent }: Kept) {
      if (!held || form()?.has?.(held)) return null;
      return () => {
        form()?.restore?.(held);
        id.value = sent;
      };
    },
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
  async function send(submit: (press: FormPress) => Promise<unknown>): Promise<void> {
    if (isSending.value || !isOpen.value) return;
    const isSame = follow();
    const isRepeat = id.value !== '';
    isSending.value = true;
    id.value ||= UUIDUtil.createUID();
    let answer: unknown = null;
    try {
      answer = await submit({ request_id: id.value, isRepeat });
    } finally {
      if (isSame()) {
        isSending.value = false;
        if (answer !== 'no answer') id.value = '';
      }
    }
    if (!answer || answer === 'no answer' || !isSame()) return;
    outcome = answer;
    if (outcome !== 'refused') kept.forget();
    isOpen.value = false;
  }

  return {
    follow,
    isSending,
    leave,
    send,
    /** What is typed after it has gone out would be lost with the form. */
    isSent: computed(() => id.value !== ''),
    notice: computed(() => (id.value && !isSending.value ? NO_ANSWER : '')),
  };
}
