type Handler = (...values: never[]) => void;

/** Takes a listener off again. */
export interface Subscription {
  destory(): void;
}

/** Named events from the design to the page's panels, which know nothing of each other. */
export class EventBus {
  private static readonly listeners = new Map<string, Handler[]>();

  static on(name: string, listener: Handler): Subscription {
    const entry: Handler = (...values) => listener(...values); // the same listener may be there twice
    EventBus.listeners.set(name, [...(EventBus.listeners.get(name) ?? []), entry]);
    return {
      destory: () => {
        const rest = EventBus.listeners.get(name)?.filter((other) => other !== entry) ?? [];
        if (rest.length) EventBus.listeners.set(name, rest);
        else EventBus.listeners.delete(name);
      },
    };
  }

  static emit(name: string, ...values: unknown[]): void {
    for (const listener of EventBus.listeners.get(name) ?? []) listener(...(values as never[]));
  }

  /** Listens to an element of the page; the handler may cancel what the page would do by itself. */
  static make(element: EventTarget, type: string, handler: (event: Event) => void): Subscription {
    element.addEventListener(type, handler, { passive: false });
    return { destory: () => element.removeEventListener(type, handler) };
  }
}
