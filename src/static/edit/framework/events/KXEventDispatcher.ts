import { IDUtil } from '../core/IDUtil';
import type { KXEvent } from './KXEvent';

// A listener knows which event its type brings.
export type Listener = (event: any) => void;

interface Entry {
  callback: Listener;
  removed: boolean;
}

/** Announces typed events. Every listener has run, in the order of registration, when `dispatchEvent` returns. */
export class KXEventDispatcher {
  readonly vid = IDUtil.generateID();
  instanceName = '';
  /** Listeners by event type; made for the first of them, since most commands never have one. */
  private eventObject: Map<string, Entry[]> | undefined;

  get className(): string {
    return this.constructor.name;
  }

  addEventListener(type: string, callback: Listener): void {
    const table = (this.eventObject ??= new Map());
    const entries = table.get(type);
    if (entries) entries.push({ callback, removed: false });
    else table.set(type, [{ callback, removed: false }]);
  }

  /** Without a listener, all of the type go. */
  removeEventListener(type: string, callback?: Listener): void {
    for (const entry of this.eventObject?.get(type) ?? [])
      if (!callback || entry.callback === callback) entry.removed = true;
  }

  dispatchEvent(event: KXEvent): void {
    event.target = this;
    const entries = this.eventObject?.get(event.type);
    if (!entries?.length) return;
    // Listeners that are added meanwhile wait for the next event.
    for (let i = 0, count = entries.length; i < count; i++) {
      const entry = entries[i]!;
      if (entry.removed) continue;
      event.callback = entry.callback;
      entry.callback(event);
    }
    // The list as it is now: a listener may have dispatched the same type, or added others.
    const rest = this.eventObject!.get(event.type)!.filter((entry) => !entry.removed);
    this.eventObject!.set(event.type, rest);
  }

  destroy(): void {}
}
