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
  /** Id of a call without an answer; empty for none. */
  readonly id: string;
}

const NO_ANSWER = '没有收到服务器的回复，可能已经提交。请先查看列表；没有时再次提交，内容会保留。';
const RESTORED = '已恢复上次没有提交的内容';

/** Fields that follow from others, and may be filled in later: they don't count as changes by the user. */
const FOLLOWING: readonly string[] = ['area_arr', 'buyer_id', 'linked'];
const textOf = (contents: unknown): string =>
  JSON.stringify(contents, (key, part: unknown) => (FOLLOWING.includes(key) ? undefined : part)) ?? '';

/**
 * A form over the page. It stays open, and can't be sent twice, until it is accepted. Without an answer it may have
 * arrived: it stays as it was sent, and the next press sends the same again, which a server carries out only once.
 *
 * Phones end apps in the background, for which the camera is enough. So the device keeps what an open form holds, and
 * what was sent without an answer, for the next opening of the same form.
 */
export function useForm(isOpen: Ref<boolean>, { draft, form }: Options) {
  const isSending = ref(false);
  /** Id of the call that has no answer so far. */
  const id = ref('');
  const isRestored = ref(false);
  /** What it was sent with; null when the user has left it. */
  let outcome: unknown = null;
  let opening = 0;
  let name = '';
  /** The contents when it was opened. */
  let opened: unknown;
  closeOnBack(isOpen);

  watch(
    isOpen,
    (open) => {
      opening++;
      isSending.value = isRestored.value = false;
      if (open) return void begin();
      keep();
      if (id.value) phone.events.emit('update', { msg: '' }); // the lists show whether it has arrived
      name = id.value = '';
    },
    { flush: 'sync', immediate: true },
  );

  async function begin(): Promise<void> {
    outcome = null;
    const isSame = follow();
    await nextTick(); // so that its fields are there, and filled in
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
    // Some forms close after a refusal: what they held is kept for the next opening.
    const isWanted = id.value || (isOpen.value ? isTouched() : outcome === 'refused');
    if (!isWanted) return phone.storage.removeItem(name);
    const kept: Kept = { held: form()?.contents, id: id.value };
    phone.storage.setItem(name, JSON.stringify({ contents: kept }));
  }
  watch(() => isOpen.value && JSON.stringify([form()?.contents, id.value]), keep);

  /** Tells answers for this opening from later ones. @returns whether it is still the same opening */
  function follow(): () => boolean {
    const mine = opening;
    return () => mine === opening;
  }

  /**
   * Sends the form once, also if it is pressed while it slides away.
   * @param submit closes it when the result is true. If that is "refused", the contents are there again at the next
   * opening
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
    if (!isSame() || (answer && answer !== 'refused')) phone.storage.removeItem(sent); // the page may be closed
    if (!answer || !isSame()) return;
    outcome = answer;
    isOpen.value = false;
  }

  return {
    follow,
    isSending,
    send,
    /** Whether the form was sent without an answer: nothing may be typed into it then, as it would be lost. */
    isSent: computed(() => id.value !== ''),
    notice: computed(() => {
      if (id.value) return isSending.value ? '' : NO_ANSWER;
      return isRestored.value && isTouched() ? RESTORED : '';
    }),
    /** Empties a form that was restored; null for any other. */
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
