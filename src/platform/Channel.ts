type Listener = (value: unknown) => void;

/** Events by name. */
export class Channel {
  private readonly listeners = new Map<string, Set<Listener>>();

  /** @returns takes the listener off again */
  on<T>(name: string, listener: (value: T) => void): () => void {
    const all = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, all.add(listener as Listener));
    return () => void all.delete(listener as Listener);
  }

  emit(name: string, value?: unknown): void {
    for (const listener of Array.from(this.listeners.get(name) ?? [])) listener(value);
  }
}
