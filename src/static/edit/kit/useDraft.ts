import { CVAlert } from '@edit/framework/messages/CVAlert';
import { cloneJson } from '@edit/framework/records/cloneJson';
import { parseMap } from '@edit/framework/records/VO';
import type { Panels } from '@edit/framework/registries/Panels';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { keepDraft } from './keepDraft';
import { useRefresh } from './state/useRefresh';
import { usePop } from './state/useStore';

export interface Draft<T = object> {
  /** There is something in the form that nobody has used yet. */
  isTouched(): boolean;
  /** The program has filled this in, from a record. */
  filled(part: keyof T): void;
  /** The form closes before its answer comes. What was typed is offered again unless it arrives. */
  send(hasArrived: () => boolean): void;
}

/** What a part was, and what the user has made of it. */
type Change = readonly [before: unknown, after: unknown];

const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other);

/**
 * What the user has typed, in a form that is filled from a newer record: a new telephone there doesn't cost them the address.
 * Nothing of it goes to a record with another `label`.
 * @returns `now` where nothing has a place any more
 */
function retype([before, after]: Change, now: unknown): unknown {
  if (isSame(now, before)) return after;
  const [given, filled, present] = [before, after, now].map(parseMap);
  if (!given || !filled || !present || present.label !== given.label) return now;
  return Object.fromEntries(
    Object.entries(present).map(([key, value]) => [key, retype([given[key], filled[key]], value)]),
  );
}

const store = {
  getItem: (name: string) => StorageUtil.local.getItem(name),
  setItem: (name: string, text: string) => StorageUtil.keep(name, text),
  removeItem: (name: string) => StorageUtil.local.removeItem(name),
};

/**
 * Keeps what is typed into a dialog about the open plan, over a crash and a reload too. For forms that are a nuisance to
 * fill in twice; `PopView` takes what it gives.
 *
 *     const draft = useDraft('order', () => ({ ...order }), (kept) => assign(order, kept));
 *
 * @param contents all that can be filled in. Its parts come back one by one, where they still are as the user found them:
 * what belongs together, as a name and its address, is one part, see `retype`
 * @param restore fills in parts that were kept
 * @param drop the user doesn't want them back
 */
export function useDraft<T extends object>(
  panel: keyof Panels,
  contents: () => T,
  restore: (kept: Partial<T>) => void,
  drop?: () => void,
): Draft<T> {
  const { shown } = usePop(panel);
  /** What each part was filled with by the program. */
  let given = new Map<string, unknown>();

  function typed(): Record<string, Change> | null {
    const changes = Object.entries(contents()).filter(([part, now]) => !isSame(now, given.get(part)));
    return changes.length ? Object.fromEntries(changes.map(([part, now]) => [part, [given.get(part), now]])) : null;
  }

  let hasArrived: (() => boolean) | null = null;
  const { forget, keep } = keepDraft({
    isOpen: shown,
    nameOf() {
      const { id, localId } = DWConfig.instance.project.data ?? {};
      return id || localId ? `${StorageUtil.DRAFT}${panel} ${id || localId} ${LocalPlanUtil.owner}` : '';
    },
    begin() {
      given = new Map(Object.entries(cloneJson(contents())));
      hasArrived = null;
    },
    isSent: () => hasArrived !== null,
    typed,
    restore(kept: Record<string, Change>) {
      const now = new Map<string, unknown>(Object.entries(contents()));
      const parts = Object.entries(kept)
        .map(([part, change]) => [part, retype(change, now.get(part))] as const)
        .filter(([part, value]) => !isSame(value, now.get(part)));
      return parts.length ? () => restore(Object.fromEntries(parts) as Partial<T>) : null;
    },
    drop,
    store,
    ask: CVAlert.ask,
  });
  useRefresh(() => {
    keep();
    if (!hasArrived?.()) return;
    hasArrived = null;
    forget();
  });
  return {
    isTouched: () => typed() !== null,
    filled(part) {
      given.set(part as string, cloneJson(contents()[part]));
      keep();
    },
    send: (isThere) => void (hasArrived = isThere),
  };
}
