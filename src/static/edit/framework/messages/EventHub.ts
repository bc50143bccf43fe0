type Callback = (...values: never[]) => void;

interface Entry {
  callback: Callback;
  content: unknown;
}

/** Signals between panels, and listeners on elements of the page. */
export class EventHub {
  static readonly map = new Map<string, readonly Entry[]>();

  /** @param content what `this` is for the callback */
  static on(name: string, callback: Callback, content?: unknown): void {
    EventHub.map.set(name, [...(EventHub.map.get(name) ?? []), { callback, content }]);
  }

  /** Without a callback, all of the name go. */
  static off(name: string, callback?: Callback): void {
    const rest = callback ? (EventHub.map.get(name) ?? []).filter((entry) => entry.callback !== callback) : [];
    if (rest.length) EventHub.map.set(name, rest);
    else EventHub.map.delete(name);
  }

  static emit(name: string, ...values: unknown[]): void {
    for (const { callback, content } of EventHub.map.get(name) ?? []) callback.apply(content, values as never[]);
  }

  /** The answer removes exactly this listener, which may cancel what the page would do by itself. */
  static createDomListenter(
    element: EventTarget,
    type: string,
    handler: (event: never) => void,
    capture = false,
    once = false,
  ): () => void {
    const listener = handler as (event: Event) => void;
    element.addEventListener(type, listener, { passive: false, capture, once });
    return () => element.removeEventListener(type, listener, capture);
  }
}
