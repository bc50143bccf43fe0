import { KXObject } from './KXObject';

/** A keyed registry that keeps the first value of a key. */
export class Holder<T = unknown> extends KXObject {
  private entries = new Map<string, T>();

  /** False when the key is missing or taken. */
  registData(key: string, value: T): boolean {
    if (!key || this.entries.has(key)) return false;
    if (value != null) this.entries.set(key, value);
    return value != null;
  }

  removeData(key: string): boolean {
    return this.entries.delete(key);
  }

  /** The value under the key, nothing for an unknown one, false without a key. */
  retrieveData(key: string): T | undefined | false {
    return key ? this.entries.get(key) : false;
  }

  clear(): void {
    this.entries.clear();
  }

  override destroy(): void {
    this.clear();
  }

  get length(): number {
    return this.entries.size;
  }

  get keys(): string[] {
    return [...this.entries.keys()];
  }
}
