import { KXObject } from '@edit/framework/core/KXObject';

/** An ordered map from names to items with a cap on its length. Nothing adds to it. */
export class MMap<T = unknown> extends KXObject {
  maxLength = 0;
  private items: Map<string, T> | null = new Map();
  private names: string[] = [];

  get length(): number {
    return this.names.length;
  }

  contains(item: T): boolean {
    return [...(this.items?.values() ?? [])].includes(item);
  }

  getItemAt(index: number): T | undefined {
    const name = this.names[index];
    return name === undefined ? undefined : this.items?.get(name);
  }

  clear(): void {
    this.items?.clear();
    this.names = [];
  }

  override destroy(): void {
    if (!this.length) this.items = null;
  }

  clone(): MMap<T> {
    const copy = new MMap<T>();
    copy.maxLength = this.maxLength;
    copy.items = new Map(this.items);
    copy.names = [...this.names];
    return copy;
  }
}
