/** What happens on the page, with what is handed over. */
export interface PreviewEvents {
  /** Another model is to be shown. */
  changeModel: [];
  /** It stands on the stage. */
  modelLoaded: [];
  /** Its movements are known. */
  effect: [];
  /** The next step of every sash. */
  play: [];
  /** All sashes stand still again. */
  animate: [];
  /** False for a model with two colours. */
  colorMap: [isSingle: boolean];
  changeColor: [texture: string, isOtherSide: boolean];
  param: [name: string, value: number];
  setting: [];
  changeStoreState: [values: object];
  changeImgVisible: [values: object];
  changeImgList: [values: object];
}

export interface Subscription {
  destory(): void;
}

type Listener = (...values: never[]) => void;

/** Views and stage know each other through it alone. */
export class PreviewEventBus {
  private readonly listeners = new Map<string, readonly Listener[]>();

  on<K extends keyof PreviewEvents>(name: K, listener: (...values: PreviewEvents[K]) => void): Subscription {
    const entry: Listener = (...values) => listener(...(values as unknown as PreviewEvents[K]));
    this.listeners.set(name, [...(this.listeners.get(name) ?? []), entry]);
    return {
      destory: () => {
        const left = (this.listeners.get(name) ?? []).filter((other) => other !== entry);
        this.listeners.set(name, left);
      },
    };
  }

  emit<K extends keyof PreviewEvents>(name: K, ...values: PreviewEvents[K]): void {
    for (const listener of this.listeners.get(name) ?? []) listener(...(values as unknown as never[]));
  }

  /** Listens to an element and may keep it from doing what it usually does. */
  make(element: EventTarget, eventName: string, listener: (event: Event) => void): Subscription {
    element.addEventListener(eventName, listener, { passive: false });
    return { destory: () => element.removeEventListener(eventName, listener) };
  }
}

/** The one of the page. */
export const previewBus = new PreviewEventBus();
