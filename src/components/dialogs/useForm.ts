import { computed, nextTick, type Ref, ref, watch } from 'vue';
import { cloneJson } from '@edit/framework/records/cloneJson';
import { parseMap } from '@edit/framework/records/VO';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { accountOf } from '@phone/comm/account/renewSession';
import type { FormPress } from '@phone/comm/requests/press';
import { phone } from '@phone/platform/Phone';
import { closeOnBack } from '../usePage';

/** What stands in a dialog. */
export interface FilledForm {
  /** All that is filled in, choices and pictures too. */
  readonly contents: unknown;
  /** Fills in what the form held before. */
  restore(contents: any): void;
}

interface Options {
  readonly form: () => FilledForm | null | undefined;
  /** Names the form, and its record if it has one; empty when nothing is to be kept. */
  readonly draft: () => string;
}

/** A form as the device keeps it. */
interface Kept {
  readonly held: unknown;
  /** Of what was sent and has no answer. */
  readonly id: string;
}

const NO_ANSWER = '没有收到服务器的回复，可能已经提交。请先查看列表；没有时再次提交，内容会保留。';
const RESTORED = '已恢复上次没有提交的内容';

/** Ids of a region, and who a name stands for: they follow what can be read, and may come later. */
const FOLLOWING: readonly string[] = ['area_arr', 'buyer_id', 'linked'];
const textOf = (contents: unknown): string =>
  JSON.stringify(contents, (key, part: unknown) => (FOLLOWING.includes(key) ? undefined : part)) ?? '';

/**
 * A form over the page: it stays open, and takes no second press, until what it sends is accepted. Where no answer comes it
 * may have arrived all the same: it stays as it was sent, and the next press sends the same again, which a server does once.
 *
 * Phones end an app that nobody sees: the camera or a look into a chat is enough. So the device keeps what an open form
 * holds, and what was sent without an answer. The same form has it again at its next opening.
 */
export function useForm(isOpen: Ref<boolean>, { draft, form }: Options) {
  const isSending = ref(false);
  /** Of what has no answer so far. */
  const id = ref('');
  const isRestored = ref(false);
  /** What it was closed with; null for somebody who has left it. */
  let outcome: unknown = null;
  let opening = 0;
  let name = '';
  /** What the user has found in it. */
  let opened: unknown;
  closeOnBack(isOpen);

  watch(
    isOpen,
    (open) => {
      opening++;
      isSending.value = isRestored.value = false;
      if (open) return void begin();
      keep();
      if (id.value) phone.events.emit('update', { msg: '' }); // the lists say whether it has arrived
      name = id.value = '';
    },
    { flush: 'sync', immediate: true },
  );

  async function begin(): Promise<void> {
    outcome = null;
    const isSame = follow();
    await nextTick(); // its fields are there, and filled in
    if (!isSame()) return;
    opened = cloneJson(form()?.contents);
    name = draft() && `${StorageUtil.DRAFT}${draft()} ${accountOf()}`;
    const kept = parseMap(name && phone.storage.getItem(name))?.contents as Kept | undefined;
    if (!kept?.held) return;
    form()?.restore(kept.held);
    id.value = kept.id;
    isRestored.value = true;
  }

  const isTouched = (): boolean => textOf(form()?.contents) !== textOf(opened);

  function keep(): void {
    if (!name) return;
    // A refusal closes some forms, and what they held has no other place.
    const isWanted = id.value || (isOpen.value ? isTouched() : outcome === 'refused');
    if (!isWanted) return phone.storage.removeItem(name);
    const kept: Kept = { held: form()?.contents, id: id.value };
    phone.storage.setItem(name, JSON.stringify({ contents: kept }));
  }
  watch(() => isOpen.value && JSON.stringify([form()?.contents, id.value]), keep);

  /** What comes after the form was closed has nothing to do with its next opening. @returns whether it is still this one */
  function follow(): () => boolean {
    const mine = opening;
    return () => mine === opening;
  }

  /**
   * While it slides away it can still be pressed.
   * @param submit closes it when it gives something true. What is "refused" then is there again at its next opening
   */
  async function send(submit: (press: FormPress) => Promise<unknown>): Promise<void> {
    if (isSending.value || !isOpen.value) return;
    const [isSame, sent] = [follow(), name];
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
    if (answer === 'no answer') return;
    if (!isSame() || (answer && answer !== 'refused')) phone.storage.removeItem(sent); // its page may have gone
    if (!answer || !isSame()) return;
    outcome = answer;
    isOpen.value = false;
  }

  return {
    follow,
    isSending,
    send,
    /** What is typed after it has gone out would be lost with the form. */
    isSent: computed(() => id.value !== ''),
    notice: computed(() => {
      if (id.value) return isSending.value ? '' : NO_ANSWER;
      return isRestored.value && isTouched() ? RESTORED : '';
    }),
    /** Empties a form that has come back filled in; null for any other. */
    clear: computed(() => {
      if (!isRestored.value || isSending.value) return null;
      return () => {
        form()?.restore(cloneJson(opened));
        id.value = '';
        isRestored.value = false;
      };
    }),
  };
}
